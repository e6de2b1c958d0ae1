#pragma once

#include "platform/base/Vector.h"

#include <vector>

namespace platform {

class RigidBody;
class SceneObject;
class SkinnedMeshRenderer;
struct Model;

/// One limb of a figure that may fall: a capsule from the bone to `end`, along one of the bone's own axes.
struct RagdollBone {
    SceneObject* bone = nullptr;
    int parent = -1;  // which one of the list holds it; none holds the pelvis
    Vector3 end{0, 0.3f, 0};
    float radius = 0.08f;
    float mass = 5;
    // How far it turns from its present pose, in degrees about its own axes (about y within 90).
    Vector3 minAngles{-30, -30, -30};
    Vector3 maxAngles{30, 30, 30};
};

/// Gives bones what they need to fall: bodies, capsules and limited joints. To be called once, while the
/// figure stands in its rest pose. The bodies are kinematic, so animation goes on moving them; the figure
/// falls when it stops and `SetKinematic(false)` lets each of them go.
std::vector<RigidBody*> MakeRagdoll(const std::vector<RagdollBone>& bones);
/// The same for a figure that shows a model, from the limbs that the model tells. One body for each, in
/// order.
std::vector<RigidBody*> MakeRagdoll(const Model& model, const SkinnedMeshRenderer& renderer);

/// Switches the bodies with their capsules and joints. Off, they cost a living figure nothing; switched on,
/// they take the pose in which it is.
void SetRagdollEnabled(const std::vector<RigidBody*>& bodies, bool on);

}  // namespace platform
