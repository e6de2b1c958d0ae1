#pragma once

#include "platform/base/Vector.h"

#include <vector>

namespace platform {

/// Local bone transforms relative to the rest pose, in skeleton order.
struct Pose {
    std::vector<Quaternion> rotations;
    std::vector<Vector3> translations;

    Pose() = default;
    explicit Pose(size_t bones) : rotations(bones, NoRotation), translations(bones, Vector3(0)) {}
};

}  // namespace platform
