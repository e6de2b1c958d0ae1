#pragma once

#include "platform/base/Vector.h"

#include <vector>

namespace platform {

/// How the bones of a skeleton stand, told from their rest, in the order of the skeleton.
struct Pose {
    std::vector<Quaternion> rotations;
    std::vector<Vector3> translations;

    Pose() = default;
    explicit Pose(size_t bones) : rotations(bones, NoRotation), translations(bones, Vector3(0)) {}
};

}  // namespace platform
