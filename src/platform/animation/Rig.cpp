/*
 * Moves the bone objects of a character. The constructor matches skeleton bones to scene objects
 * by name and notes their rest positions; Apply then writes a whole pose, and the hand and head
 * corrections start from the world transforms that it left. Bones that were not found stay null
 * and are skipped.
 */
#include "platform/animation/Rig.h"

#include "platform/base/Math.h"
#include "platform/base/math/TwoBoneIk.h"
#include "platform/render/models/Skeleton.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/scene/SceneObject.h"

#include <algorithm>

#include <glm/geometric.hpp>

namespace platform {

Rig::Rig(const Skeleton& skeleton, const SkinnedMeshRenderer& renderer) {
    const auto find = [&](const std::string& name) -> SceneObject* {
        for (const Handle<SceneObject>& bone : renderer.Bones()) {
            if (bone && bone->Name() == name) return bone.Get();
        }
        return nullptr;
    };
    for (const platform::Bone& bone : skeleton.bones) {
        SceneObject* object = find(bone.name);
        // A bone without an object still gets an entry, so that index i here stays index i in the
        // pose's arrays.
        _bones.push_back({object, object ? object->LocalPosition() : Vector3(0)});
    }
    for (const std::string side : {"Left", "Right"}) {
        _arms[side == "Left" ? 0 : 1] = {find(side + "Arm"), find(side + "Forearm"), find(side + "Hand"),
                                         find(side + "Grip")};
    }
    _head = find("Head");
}

void Rig::Apply(const Pose& pose) const {
    for (size_t i = 0; i < _bones.size(); ++i) {
        SceneObject* bone = _bones[i].object.Get();
        if (!bone) continue;
        // Pose translations are offsets from rest: zero leaves the bone at its rest position.
        bone->SetLocalPosition(_bones[i].rest + pose.translations[i]);
        bone->SetLocalRotation(pose.rotations[i]);
    }
}

void Rig::SolveHandIk(Hand side, Vector3 position, Quaternion rotation, float weight) const {
    const Arm& arm = _arms[size_t(side)];
    if (weight <= 0 || !arm.upper || !arm.lower || !arm.hand) return;
    const Vector3 root = arm.upper->Position();
    const Vector3 middle = arm.lower->Position();
    const Vector3 end = arm.hand->Position();
    const Quaternion upper = arm.upper->Rotation();
    const Quaternion lower = arm.lower->Rotation();
    const Quaternion hand = arm.hand->Rotation();

    // The grip's offset in the hand's own space. Turned by the wanted rotation and subtracted, it
    // gives the place for the wrist that brings the grip to the position.
    const Vector3 grip = arm.grip ? Inverse(hand) * (arm.grip->Position() - end) : Vector3(0);
    const Vector3 target = Lerp(end, position - rotation * grip, weight);

    const Vector3 straight = Normalized(end - root);
    Vector3 pole = middle - root - straight * glm::dot(middle - root, straight);
    // A straight arm gives no pole vector: point the elbow down and slightly outwards.
    if (Length(pole) < Distance(root, middle) * 0.05f)
        pole = arm.upper->Parent()->Rotation() * Vector3(side == Hand::Left ? -0.4f : 0.4f, -1, -0.3f);

    const TwoBoneRotations turn = SolveTwoBoneIk(root, middle, end, target, pole);
    // The old rotations were read before this first write, as turning the upper arm moves the
    // bones below it. The hand comes last for the same reason.
    arm.upper->SetRotation(turn.upper * upper);
    arm.lower->SetRotation(turn.lower * lower);
    arm.hand->SetRotation(NormalizedLerp(hand, rotation, weight));
}

void Rig::LookAt(Vector3 point, float weight) const {
    if (weight <= 0 || !_head) return;
    constexpr float MaxAngle = 70;  // degrees
    const Quaternion turn = FromToRotation(_head->Forward(), point - _head->Position());
    // Limits the turn before weighting it: 120 degrees become 70, and a weight below 1 then takes
    // part of those 70.
    const Quaternion possible = RotateTowards(NoRotation, turn, MaxAngle);
    _head->SetRotation(NormalizedLerp(NoRotation, possible, weight) * _head->Rotation());
}

}  // namespace platform
