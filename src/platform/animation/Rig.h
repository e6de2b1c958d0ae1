#pragma once

#include "platform/base/Life.h"
#include "platform/render/models/Pose.h"

#include <array>
#include <vector>

namespace platform {

class SceneObject;
class SkinnedMeshRenderer;
struct Skeleton;

enum class Hand { Left, Right };

/// The bones of a figure in the scene, as its Animator moves them.
class Rig {
 public:
    /// Finds the bones of `skeleton` by name; the figure stands at rest.
    Rig(const Skeleton& skeleton, const SkinnedMeshRenderer& renderer);

    void Apply(const Pose& pose) const;

    // Once the pose is shown. A weight of 0 changes nothing, 1 gets there.
    /// Brings what the hand holds, or the hand itself, to a place of the world.
    void SolveHandIk(Hand hand, Vector3 position, Quaternion rotation, float weight) const;
    /// Turns the head towards a point of the world, as far as a neck can.
    void LookAt(Vector3 point, float weight) const;

 private:
    struct Bone {
        Handle<SceneObject> object;
        Vector3 rest;
    };
    struct Arm {
        Handle<SceneObject> upper, lower, hand, grip;
    };

    std::vector<Bone> _bones;
    std::array<Arm, 2> _arms;
    Handle<SceneObject> _head;
};

}  // namespace platform
