#pragma once

#include "platform/base/Vector.h"

#include <cstdint>

namespace platform {

class Collider;

/// One bit for each layer: `1u << LayerByName("Ground")`.
using LayerMask = uint32_t;
inline constexpr LayerMask AllLayers = ~0u;

/// Whether a query also reports triggers.
enum class Triggers { Skip, Include };

struct RaycastHit {
    Collider* collider = nullptr;
    Vector3 point{0, 0, 0};
    Vector3 normal{0, 1, 0};
    float distance = 0;
};

}  // namespace platform
