/*
 * Drives the visible side of a bow shot through its action's events. The start plays the swing and
 * takes an arrow from the pool, updates reveal it, and the launch event turns it into a flight
 * view owned by the location controller. _arrowController is the shared state: it is set while the
 * arrow belongs to this view and emptied at the launch, which tells OnDispose whether an arrow is
 * left to give back. _isCompleted likewise tells a cancel before the release from one after it.
 */
#include "battle/actions/BowAttackActionView.h"

#include "actors/CharacterModel.h"
#include "actors/actions/attacks/ArrowLocationAction.h"
#include "actors/actions/attacks/BowAttackAction.h"
#include "actors/avatars/AvatarViewDescription.h"
#include "actors/weapons/WeaponAttackActionDescription.h"
#include "actors/weapons/WeaponViews.h"
#include "app/GameManager.h"
#include "app/pools/ObjectsCacheManager.h"
#include "battle/BattleController.h"
#include "battle/animation/CharacterAnimatorController.h"
#include "battle/arrows/ArrowController.h"
#include "battle/arrows/ArrowLocationActionView.h"
#include "battle/characters/CharacterController.h"
#include "battle/characters/DrawnBody.h"
#include "design/References.h"
#include "location/scene/LocationController.h"
#include "platform/base/random/Random.h"
#include "rules/resources/ResourceCollection.h"

namespace game {

namespace {
constexpr float ArrowTakeTime = 0.3f;  // seconds into the draw
// Indices into the bow's "hit_empty_sounds".
constexpr int DrawSound = 0, ReleaseSound = 1;
}  // namespace

BowAttackActionView::BowAttackActionView(GameManager& manager, BattleController& battleController,
                                         CharacterController& character, EntityAction& action)
    : CharacterActionViewBase<BowAttackAction, AttackActionView>(manager, battleController, character,
                                                                 action),
      _hitState(Action().HitState()) {
    // Subscribed on construction rather than in OnStart, because the launch can come before the
    // view has started.
    _subscriptions.Add<&BowAttackActionView::OnArrowLaunched>(Action().OnArrowLaunched, this);
    _subscriptions.Add<&BowAttackActionView::OnOverchargeStarted>(Action().OnOverchargeStarted, this);
    _subscriptions.Add<&BowAttackActionView::OnCleared>(action.Cleared, this);
    _subscriptions.Add<&BowAttackActionView::OnCanceled>(action.OnCanceled, this);
}

// Replaces the base start without calling it, so the speed, the weapon, the swing and the sound
// all have to be handled here.
void BowAttackActionView::OnStart() {
    Animator().FullStopRangeAttackAnimation(_hitState);
    UpdateAttackSpeed();
    _character.UpdateCurrentWeapon(false);
    Swing();
    TakeArrow();
    PlaySoundAt(_weaponViewDescription.HitEmptySounds(), DrawSound);
}

void BowAttackActionView::TakeArrow() {
    _arrowController =
        _manager.CacheManager->Take<ArrowController>(CacheType::Object, ArrowController::PoolKey);
    if (_arrowController) _arrowController->Init(_manager, *Animator().RightPalmTransform);
}

void BowAttackActionView::OnUpdate() {
    AttackActionView::OnUpdate();
    // Runs on every update from 0.3 seconds until the release, so Show has to bear repeated calls.
    // At 0.25 seconds the arrow is not yet shown.
    if (_arrowController && Action().ElapsedTime() >= ArrowTakeTime) _arrowController->Show();
}

void BowAttackActionView::OnOverchargeStarted() { Animator().StartOverchargeAnimation(_hitState); }

/// A lethal shot always aims at the first part.
int BowAttackActionView::PickBodyPart(const ArrowLocationAction& arrow) const {
    // The result is an entry of the target's part list, not a position in that list; 0 stands in
    // when there is no target or no parts.
    if (arrow.Miss || !arrow.TargetModel) return 0;
    const auto& parts = _manager.References().AvatarsView()[arrow.TargetModel->AvatarId()].TargetBodyParts();
    if (parts.size() < 2) return parts.empty() ? 0 : parts[0];
    Random& random = Random::Shared();
    const bool lethal = arrow.Damage >= arrow.TargetModel->Stats()["health"].Amount();
    // With a probability of 0.2, a roll of 0.5 gives the first part and a roll of 0.1 goes on to
    // the others.
    if (lethal || random.Float(0, 1) > Action().AttackActionDescription().HeadshotProbability())
        return parts[0];
    // With three parts this picks index 1 or 2, which relies on Int leaving out its upper bound.
    return parts[static_cast<size_t>(random.Int(1, static_cast<int>(parts.size())))];
}

void BowAttackActionView::OnArrowLaunched(const std::shared_ptr<ArrowLocationAction>& arrow) {
    // Keeps a later OnCanceled from playing the release animation a second time.
    _isCompleted = true;
    // One long tick can finish the draw before this view has started.
    if (!_arrowController) TakeArrow();
    // Emptying the handle passes the arrow on to the flight; otherwise OnDispose would return it
    // to the pool in mid-air.
    if (ArrowController* object = std::exchange(_arrowController, nullptr).Get()) {
        object->Loose();
        arrow->TargetPartIndex = PickBodyPart(*arrow);
        // The flight starts where the arrow is drawn, converted from scene to model coordinates.
        arrow->Position = _character.CharacterContainer->DrawnBody->ToModel(object->Object()->Position());

        CharacterController* target =
            arrow->Miss ? nullptr : _battleController.FindView(arrow->TargetModel.Get());
        // The view is built first because Prepare needs its scene, and initialised before the move
        // below gives it away.
        auto view = MakeOwned<ArrowLocationActionView>(*object, _character, target, _weaponViewDescription);
        arrow->Prepare(_character.Model(), Action().Weapon(), view->Scene());
        view->Init(*arrow, _battleController);
        _battleController.LocationController->AddLocationAction(arrow);
        _battleController.LocationController->AttachLocationActionView(*arrow, std::move(view));
    }
    Animator().FireRangeAttackAnimation(_hitState);
    Animator().StopOverchargedRangeAttackAnimation();
    PlaySoundAt(_weaponViewDescription.HitEmptySounds(), ReleaseSound);
}

void BowAttackActionView::OnCanceled() {
    // A draw broken off before the release still plays the release animation.
    if (!_isCompleted) Animator().FireRangeAttackAnimation(_hitState);
}

void BowAttackActionView::OnDispose() {
    AttackActionView::OnDispose();
    // An arrow is still held here only if the attack ended without a launch.
    if (ArrowController* abandoned = std::exchange(_arrowController, nullptr).Get()) {
        abandoned->ClearPosition();
        abandoned->Dispose();
    }
    Animator().StopBowAttackAnimation(_hitState);
    Animator().UpdateMovementMode();
    Animator().StopOverchargedRangeAttackAnimation();
}

}  // namespace game
