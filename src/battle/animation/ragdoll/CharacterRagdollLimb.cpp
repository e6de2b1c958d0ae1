/*
 * Cuts a limb off a ragdoll and puts it back. Init records the joint's connected body, the bone's
 * parent and its local pose, and CutLimb(false) restores them, so Init has to run while the limb
 * is whole.
 */
#include "battle/animation/ragdoll/CharacterRagdollLimb.h"

#include "platform/physics/bodies/Joint.h"
#include "platform/scene/Fields.h"
#include "ui/effects/SfxControllers.h"

#include <stdexcept>

namespace game {

void CharacterRagdollLimb::Read(Fields& fields) {
    fields.Need("bone", CutLimbTransform);
    fields.Get("blood", LimbBloodSfx);
}

void CharacterRagdollLimb::Init(SceneObject& cutLimbsContainer) {
    MainLimbJoint = CutLimbTransform->Find<Joint>();
    if (!MainLimbJoint)
        throw std::runtime_error("the limb " + CutLimbTransform->Path() + " has no ragdoll joint");
    CutLimbRigidbody = CutLimbTransform->Find<RigidBody>();
    _characterTransform = &cutLimbsContainer;
    _mainLimbConnectedBody = MainLimbJoint->Connected();
    _cutLimbParentTransform = CutLimbTransform->Parent();
    _cutLimbLocalPosition = CutLimbTransform->LocalPosition();
    _cutLimbLocalRotation = CutLimbTransform->LocalRotation();
    _cutLimbLocalScale = CutLimbTransform->LocalScale();
    for (const Handle<SfxInstanceController>& blood : LimbBloodSfx) blood->Stop();
}

void CharacterRagdollLimb::CutLimb(bool cut) {
    if (cut) {
        // Connected to the limb's own body, the joint no longer ties it to the rest of the
        // ragdoll. The changed connection also marks the limb as cut for the test below.
        MainLimbJoint->SetConnected(CutLimbRigidbody.Get());
        CutLimbTransform->SetParent(_characterTransform.Get());
        for (const Handle<SfxInstanceController>& blood : LimbBloodSfx) blood->Play();
    } else if (MainLimbJoint->Connected() != _mainLimbConnectedBody.Get()) {  // others keep their pose
        MainLimbJoint->SetConnected(_mainLimbConnectedBody.Get());
        CutLimbTransform->SetParent(_cutLimbParentTransform.Get());
        // The saved pose is relative to the original parent, so it is applied after SetParent.
        CutLimbTransform->SetLocalPosition(_cutLimbLocalPosition);
        CutLimbTransform->SetLocalRotation(_cutLimbLocalRotation);
        CutLimbTransform->SetLocalScale(_cutLimbLocalScale);
    }
}

}  // namespace game
