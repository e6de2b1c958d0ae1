#pragma once

#include "platform/base/Life.h"
#include "platform/base/Vector.h"

#include <string>
#include <string_view>
#include <vector>

namespace platform {

class SceneObject;

/// In the rest pose every bone has the model's axes, so x is always pitch, y yaw and z roll.
struct Bone {
    std::string name;
    int parent = -1;            ///< parents come first; -1 for the root
    Vector3 position{0, 0, 0};  ///< model space, rest pose
    // Ground contact points of a foot, along z from its joint.
    float heel = 0;
    float toe = 0;

    bool IsFoot() const { return heel != 0 || toe != 0; }
};

struct Skeleton {
    std::vector<Bone> bones;

    /// -1 when there is none of that name.
    int Find(std::string_view name) const;
    /// Rest position relative to the parent.
    Vector3 LocalPosition(int bone) const;
    /// Inverse bind matrices.
    std::vector<Matrix> BindPoses() const;
};

/// Makes a scene object for each bone below `parent`, in the order of the skeleton.
std::vector<Handle<SceneObject>> MakeBones(const Skeleton& skeleton, SceneObject& parent);

}  // namespace platform
