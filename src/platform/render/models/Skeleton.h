#pragma once

#include "platform/base/Life.h"
#include "platform/base/Vector.h"

#include <string>
#include <string_view>
#include <vector>

namespace platform {

class SceneObject;

/// At rest no bone is turned: the axes of all are those of the model. So a turn about x always nods, one
/// about y looks aside and one about z leans, whichever bone it is.
struct Bone {
    std::string name;
    int parent = -1;            ///< stands before its children; -1 for the first one
    Vector3 position{0, 0, 0};  ///< of its joint, in the model at rest
    // Of a foot: between which points it touches the ground, counted forward from its joint.
    float heel = 0;
    float toe = 0;

    bool IsFoot() const { return heel != 0 || toe != 0; }
};

struct Skeleton {
    std::vector<Bone> bones;

    /// -1 when there is none of that name.
    int Find(std::string_view name) const;
    /// How the bone stands on its parent.
    Vector3 LocalPosition(int bone) const;
    /// From the model at rest into the space of each bone.
    std::vector<Matrix> BindPoses() const;
};

/// Makes a scene object for each bone below `parent`, in the order of the skeleton.
std::vector<Handle<SceneObject>> MakeBones(const Skeleton& skeleton, SceneObject& parent);

}  // namespace platform
