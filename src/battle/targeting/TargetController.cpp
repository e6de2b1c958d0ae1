/*
 * Shows one marker object either at a fixed point or under a moving target, which OnLateFrame
 * tracks through Place. _targetTransform decides between the two: while it is null, the marker
 * stays where it was put.
 */
#include "battle/targeting/TargetController.h"

#include "platform/scene/Fields.h"

namespace game {

namespace {
constexpr float FollowHeight = 0.21f;  // just above a floor
}

void TargetController::Read(Fields& fields) {
    fields.Need("transform", Transform);
    fields.Get("enemyRing", EnemyRing);
    fields.Get("friendRing", FriendRing);
}

void TargetController::Show(Vector3 position) {
    // Otherwise the next late frame would pull the marker back to the old target.
    StopFollow();
    Transform->SetPosition(position);
    Transform->SetActive(true);
}

void TargetController::Show(Vector3 position, Vector3 scale) {
    Transform->SetLocalScale(scale);
    Show(position);
}

void TargetController::Show(SceneObject& target, Vector3 scale) {
    _targetTransform = &target;
    Transform->SetLocalScale(scale);
    Transform->SetActive(true);
    // Moves the marker at once instead of waiting for the late frame.
    Place();
}

void TargetController::Hide() {
    StopFollow();
    Transform->SetActive(false);
}

void TargetController::SetFriend(bool isFriend) {
    if (EnemyRing) EnemyRing->SetActive(!isFriend);
    if (FriendRing) FriendRing->SetActive(isFriend);
}

void TargetController::Place() {
    if (!_targetTransform) return;
    const Vector3 target = _targetTransform->Position();
    // The height is fixed, so a target at (3, 1.3, 2) puts the marker at (3, 0.21, 2).
    Transform->SetPosition({target.x, FollowHeight, target.z});
}

}  // namespace game
