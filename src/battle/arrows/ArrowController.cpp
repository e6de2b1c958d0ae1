/*
 * Places an arrow's object by means of its FollowObject. Init ties it to the palm, Loose frees it
 * for the flight, and StickIn ties it to a bone. What it follows also tells SticksIn where it is
 * stuck.
 */
#include "battle/arrows/ArrowController.h"

#include "platform/base/Math.h"
#include "platform/scene/Fields.h"
#include "ui/follow/Followers.h"

namespace game {

void ArrowContainer::Read(Fields& fields) {
    fields.Need("object", Object);
    fields.Need("collisionDetector", CollisionDetector);
    fields.Need("followObject", FollowObject);
    fields.Get("basePalmRotation", BasePalmRotation);
    fields.Get("takeRotation", TakeRotation);
    fields.Get("takeOffset", TakeOffset);
}

void ArrowController::Init(GameManager& manager, SceneObject& palm) {
    InnerInit(manager);
    Container.Object->SetActive(false);
    Object()->SetPosition(palm.Position());
    Object()->SetEuler(Container.TakeRotation);

    FollowObject& follow = *Container.FollowObject;
    // An arrow from the pool may still follow the bone it last hit.
    follow.ResetFollow();
    follow.Offset = Container.TakeOffset;
    follow.SetRotationOffset(FromEuler(Container.BasePalmRotation));
    follow.Target = &palm;
}

void ArrowController::Loose() {
    Container.FollowObject->ResetFollow();
    Show();
}

void ArrowController::StickIn(SceneObject& bone) {
    FollowObject& follow = *Container.FollowObject;
    follow.Target = &bone;
    follow.SetRotationOffset(bone.Rotation());
    // Shifts the object back by the tip's local position, so that the tip and not the object's
    // origin lies on the bone.
    follow.Offset = -Container.CollisionDetector->LocalPosition();
}

bool ArrowController::SticksIn(const SceneObject* bone) const {
    // The test for null keeps a loose arrow, which may have no target, from counting as stuck.
    return bone && Container.FollowObject->Target == bone;
}

void ArrowController::ClearPosition() {
    Object()->SetPosition({0, 1000000, 0});
    Object()->SetRotation(NoRotation);
    Container.FollowObject->ResetFollow();
}

}  // namespace game
