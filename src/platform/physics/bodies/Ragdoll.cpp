/*
 * Turns a list of limbs into kinematic rigid bodies with capsules, joined to their parents. Limbs
 * from a model are first mapped to the renderer's bones and then take the same path. Switching the
 * result on or off relies on each body having a capsule beside it.
 */
#include "platform/physics/bodies/Ragdoll.h"

#include "platform/base/Math.h"
#include "platform/physics/bodies/Joint.h"
#include "platform/physics/bodies/RigidBody.h"
#include "platform/physics/colliders/CapsuleCollider.h"
#include "platform/render/models/Model.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/scene/SceneObject.h"

#include <cmath>

namespace platform {
namespace {

// Signs don't matter: (0, -0.45, 0) gives Y. X must beat both others; a zero vector ends as Y.
Axis LongestAxis(Vector3 motion) {
    const Vector3 size(std::abs(motion.x), std::abs(motion.y), std::abs(motion.z));
    if (size.x > size.y && size.x > size.z) return Axis::X;
    return size.z > size.y ? Axis::Z : Axis::Y;
}

}  // namespace

std::vector<RigidBody*> MakeRagdoll(const std::vector<RagdollBone>& bones) {
    std::vector<RigidBody*> bodies;
    for (const RagdollBone& it : bones) {
        auto* body = it.bone->Add<RigidBody>();
        body->SetKinematic(true);
        body->SetMass(it.mass);
        it.bone->Add<CapsuleCollider>()->SetCapsule(it.end * 0.5f, it.radius, Length(it.end),
                                                    LongestAxis(it.end));
        bodies.push_back(body);
    }
    // Joints wait until all bodies exist, so a parent may stand later in the list than its child.
    for (size_t i = 0; i < bones.size(); ++i) {
        if (bones[i].parent < 0) continue;
        auto* joint = bones[i].bone->Add<Joint>();
        joint->SetConnected(bodies.at(bones[i].parent));
        joint->SetLimits(bones[i].minAngles, bones[i].maxAngles);
    }
    return bodies;
}

std::vector<RigidBody*> MakeRagdoll(const Model& model, const SkinnedMeshRenderer& renderer) {
    std::vector<int> limbOf(model.skeleton.bones.size(), -1);
    std::vector<RagdollBone> bones;
    for (const RagdollLimb& limb : model.ragdoll) {
        // Climbs past bones without a limb. If bone 3 hangs on 2 and 2 on 0, and 0 and 3 have
        // limbs, limb 3 gets the limb of 0 as its parent. An upper limb must come earlier in the
        // model's list to be found.
        int above = model.skeleton.bones[size_t(limb.bone)].parent;
        while (above >= 0 && limbOf[size_t(above)] < 0) above = model.skeleton.bones[size_t(above)].parent;
        limbOf[size_t(limb.bone)] = int(bones.size());
        bones.push_back({renderer.Bones()[size_t(limb.bone)].Get(), above < 0 ? -1 : limbOf[size_t(above)],
                         limb.end, limb.radius, limb.mass, limb.minAngles, limb.maxAngles});
    }
    return MakeRagdoll(bones);
}

void SetRagdollEnabled(const std::vector<RigidBody*>& bodies, bool on) {
    for (RigidBody* body : bodies) {
        body->Object()->Find<CapsuleCollider>()->SetEnabled(on);
        body->SetEnabled(on);
    }
    // A root limb has no joint.
    for (RigidBody* body : bodies) {
        if (auto* joint = body->Object()->Find<Joint>()) joint->SetEnabled(on);
    }
}

}  // namespace platform
