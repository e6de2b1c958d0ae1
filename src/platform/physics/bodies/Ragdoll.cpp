#include "platform/physics/bodies/Ragdoll.h"

#include "platform/base/Space.h"
#include "platform/physics/bodies/Joint.h"
#include "platform/physics/bodies/RigidBody.h"
#include "platform/physics/colliders/CapsuleCollider.h"
#include "platform/scene/SceneObject.h"

#include <cmath>

namespace platform {
namespace {

Axis LongestAxis(Vector3 way) {
    const Vector3 size(std::abs(way.x), std::abs(way.y), std::abs(way.z));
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
    for (size_t i = 0; i < bones.size(); ++i) {
        if (bones[i].parent < 0) continue;
        auto* joint = bones[i].bone->Add<Joint>();
        joint->SetConnected(bodies.at(bones[i].parent));
        joint->SetLimits(bones[i].lowest, bones[i].highest);
    }
    return bodies;
}

}  // namespace platform
