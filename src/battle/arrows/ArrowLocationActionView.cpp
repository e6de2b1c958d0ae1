/*
 * Draws an arrow whose flight is computed by an ArrowLocationAction. The action reports positions,
 * and the view adds a shift that leads from the place of launch to the drawn body part. When the
 * action fixes the arrow, the object is tied to that part. ArrowScene answers the action's
 * questions in the action's own coordinates and carries out its requests, including the return of
 * the object to its pool, which _released limits to one time.
 */
#include "battle/arrows/ArrowLocationActionView.h"

#include "actors/weapons/WeaponViews.h"
#include "battle/animation/CharacterAnimatorController.h"
#include "battle/arrows/ArrowController.h"
#include "battle/characters/CharacterController.h"
#include "battle/characters/DrawnBody.h"
#include "platform/base/math/Heading.h"
#include "platform/physics/bodies/RigidBody.h"
#include "ui/effects/SfxControllers.h"

#include <algorithm>

namespace game {

namespace {

// An index outside the list, such as -1 or any index while the ragdoll is empty, falls back to the
// target's DeathTransfrom.
SceneObject* FindBodyPart(const CharacterController& target, int index) {
    const auto& bodies = target.AnimatorController().Ragdoll;
    if (index < 0 || index >= std::ssize(bodies)) return target.CharacterContainer->DeathTransfrom.Get();
    return bodies[static_cast<size_t>(index)]->Object();
}

}  // namespace

ArrowLocationActionView::ArrowLocationActionView(ArrowController& arrow, CharacterController& archer,
                                                 CharacterController* target, const WeaponView& weapon)
    : _object(&arrow), _character(&archer), _target(target), _weapon(weapon) {}

void ArrowLocationActionView::Init(LocationActionBase& action, BattleController&) {
    _arrow = &dynamic_cast<ArrowLocationAction&>(action);
    _subscriptions.Add<&ArrowLocationActionView::OnArrowFixed>(_arrow->OnArrowFixed, this);
    _subscriptions.Add<&ArrowLocationActionView::OnArrowPositionChanged>(_arrow->OnArrowPositionChanged,
                                                                         this);
    _object->Object()->SetRotation(_character->CharacterContainer->BodyTransform().Rotation());
    // The gap between the arrow as drawn in the hand and the action's starting position. Adding it
    // to the first positions avoids a jump at launch.
    _shift = _launchShift = _object->Object()->Position() - _arrow->Position;
    if (!_target) return;

    _targetTransform = FindBodyPart(*_target, _arrow->TargetPartIndex);
    _subscriptions.Add<&ArrowLocationActionView::OnTargetRagdolled>(
        _target->AnimatorController().OnRagdollFreezed, this);
    _subscriptions.Add<&ArrowLocationActionView::OnTargetLeft>(_target->OnLeaveLocation, this);
}

void ArrowLocationActionView::OnArrowPositionChanged(Vector3 position) {
    SceneObject& object = *_object->Object();
    const float left = Distance(position, _arrow->TargetPosition);
    // Keeps the largest distance so far, so that left / _range stays within 0 and 1 even if the
    // target moves away.
    _range = std::max(_range, left);
    const Vector3 body = _targetTransform ? _targetTransform->Position() - _scene.TargetPoint() : Vector3(0);
    // With a range of 10, the launch shift counts in full at 10 left, by half at 5 and not at all
    // at 0, where the arrow meets the drawn part. A range of 0 would divide by zero, so it takes
    // the body shift directly.
    _shift = _range > 0 ? Lerp(body, _launchShift, left / _range) : body;
    object.SetPosition(position + _shift);
    const Vector3 direction = Flattened(_arrow->TargetPosition - position);
    // A zero direction has no heading, so the arrow keeps its last rotation right at the target. A
    // miss keeps the rotation from Init.
    if (!_arrow->Miss && direction != Vector3(0)) object.SetEuler({0, Heading(direction), 0});
}

void ArrowLocationActionView::OnArrowFixed() {
    if (_targetTransform) _object->StickIn(*_targetTransform);
}

Vector3 ArrowLocationActionView::ArrowScene::CollisionPoint() const {
    // Takes the shift off the drawn tip again, as the action knows nothing of it.
    return view._object->Container.CollisionDetector->Position() - view._shift;
}

Vector3 ArrowLocationActionView::ArrowScene::TargetPoint() const {
    if (!view._targetTransform) return view._arrow->TargetPosition;
    // Converts the drawn part's position to model coordinates, to match the positions that the
    // action works with.
    return view._target->CharacterContainer->DrawnBody->ToModel(view._targetTransform->Position());
}

void ArrowLocationActionView::ArrowScene::PlayHit() {
    if (!view._target) return;
    if (!view._weapon.HitSounds().empty()) view._target->PlaySound(view._weapon.HitSounds().front());
    const CharacterContainer& target = *view._target->CharacterContainer;
    if (target.BloodSfx && view._character) {
        target.BloodSfx->Play(target.HitTransfrom->Position(),
                              view._character->CharacterContainer->HitTransfrom->Position());
    }
}

void ArrowLocationActionView::ArrowScene::ReleaseArrow() {
    if (!std::exchange(view._released, true)) view._object->Dispose();
}

void ArrowLocationActionView::ArrowScene::ClearPosition() {
    // Once released, the object may already serve another shot. It is then parked only if it still
    // sticks in this target's body part.
    if (!view._released || view._object->SticksIn(view._targetTransform.Get())) view._object->ClearPosition();
}

void ArrowLocationActionView::Dispose() {
    // Cut first, so that no event of the action or the target reaches the view while it lets go of
    // the arrow.
    _subscriptions.Clear();
    if (_released || !_object) return;
    // An arrow whose target fell or left before it arrived must not hang in the air.
    if (!_object->SticksIn(_targetTransform.Get()) && !(_arrow && _arrow->Miss)) _object->ClearPosition();
    _scene.ReleaseArrow();
}

}  // namespace game
