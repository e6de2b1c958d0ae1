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

/// Binds a skeleton to its bone objects in the scene. Owned by an Animator.
class Rig {
 public:
    /// Finds the bones by name. They must be in the rest pose.
    Rig(const Skeleton& skeleton, const SkinnedMeshRenderer& renderer);

    void Apply(const Pose& pose) const;

    // Call these after Apply. `weight` is 0 to 1.
    /// Moves the hand's grip (or the hand) to a world position.
    void SolveHandIk(Hand hand, Vector3 position, Quaternion rotation, float weight) const;
    /// Turns the head towards a world point, by at most 70 degrees.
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
