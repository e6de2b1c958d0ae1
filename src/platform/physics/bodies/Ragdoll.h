#pragma once

#include "platform/base/Vector.h"

#include <vector>

namespace platform {

class RigidBody;
class SceneObject;
class SkinnedMeshRenderer;
struct Model;

/// One ragdoll limb: a capsule from the bone to `end`, along one of the bone's local axes.
struct RagdollBone {
    SceneObject* bone = nullptr;
    int parent = -1;  // index in the list; -1 for the pelvis
    Vector3 end{0, 0.3f, 0};
    float radius = 0.08f;
    float mass = 5;
    // Joint limits in degrees from the current pose; y must stay within 90.
    Vector3 minAngles{-30, -30, -30};
    Vector3 maxAngles{30, 30, 30};
};

/// Adds rigid bodies, capsules and joints to bones. Call it once, in the rest pose. The bodies are kinematic,
/// so animation keeps driving them until each gets `SetKinematic(false)`.
std::vector<RigidBody*> MakeRagdoll(const std::vector<RagdollBone>& bones);
/// The same from a model's ragdoll limbs; returns one body per limb, in order.
std::vector<RigidBody*> MakeRagdoll(const Model& model, const SkinnedMeshRenderer& renderer);

/// Toggles the bodies with their capsules and joints. Disabled they cost nothing; enabled they start from the
/// current pose.
void SetRagdollEnabled(const std::vector<RigidBody*>& bodies, bool on);

}  // namespace platform
