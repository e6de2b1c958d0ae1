#pragma once

#include "platform/base/Vector.h"

#include <array>
#include <cstdint>

namespace platform {

/// The UI vertex format.
struct QuadVertex {
    Vector3 position;
    Vector2 uv;
    uint32_t color;  ///< RGBA8, red in the lowest byte, straight alpha
};

/// Lower left, lower right, upper right, upper left.
using Quad = std::array<QuadVertex, 4>;

}  // namespace platform
