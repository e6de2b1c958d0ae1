#pragma once

#include "platform/base/Vector.h"

#include <array>
#include <cstdint>

namespace platform {

/// A corner of what canvases paint, as the graphics card gets it.
struct QuadVertex {
    Vector3 position;
    Vector2 uv;
    uint32_t color;  ///< red in the lowest byte, not multiplied by its opacity
};

/// Lower left, lower right, upper right, upper left.
using Quad = std::array<QuadVertex, 4>;

}  // namespace platform
