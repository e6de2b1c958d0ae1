#pragma once

#include "platform/base/Vector.h"

namespace platform {

// How a widget asks the Painter to draw it.

/// A four-corner gradient.
struct CornerColors {
    Color topLeft, topRight, bottomLeft, bottomRight;
    friend bool operator==(const CornerColors&, const CornerColors&) = default;
};

/// Sliced keeps the borders of the sprite in their size, tiled repeats it.
enum class SpriteMode { Simple, Sliced, Tiled };

/// A partial fill: from the left, from the bottom, or clockwise from the top.
struct Fill {
    enum class Method { None, Horizontal, Vertical, Radial };
    Method method = Method::None;
    float amount = 1;       ///< 0 to 1
    bool reversed = false;  ///< from the right, from the top, or anticlockwise
};

}  // namespace platform
