/*
 * Runs the automatic mode: while it is on, the character fights the enemy in view and otherwise
 * gathers the nearest resource. CallUpdate picks a job when the action queue is empty, trying
 * CreateAttackAction first and CreateGatheringAction second. Each job goes through Enqueue, which
 * records it in _currentAction so that ActionsOnChanged can tell it from a foreign action, and a
 * foreign one ends the mode. Jobs lead on to one another through their Completed events, such as a
 * follow to an attack or a walk to gathering. SetButtonActive is the one place that switches the
 * mode.
 */
#include "hud/actions/AutoUseController.h"

#include "actors/CharacterModel.h"
#include "actors/NotifyHudType.h"
#include "actors/actions/EntityActions.h"
#include "actors/actions/attacks/IWeaponAttackAction.h"
#include "actors/actions/movement/FollowActions.h"
#include "actors/actions/movement/MovePathAction.h"
#include "actors/actions/movement/Steering.h"
#include "actors/weapons/WeaponDescription.h"
#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/hud/HudHelpers.h"
#include "battle/BattleController.h"
#include "battle/BattleUiControllerBase.h"
#include "battle/BattleUiModelView.h"
#include "battle/characters/CharacterController.h"
#include "battle/targeting/TargetCheckerController.h"
#include "battle/targeting/TargetController.h"
#include "design/References.h"
#include "hud/use/UseBehaviorBase.h"
#include "hud/use/UseController.h"
#include "location/model/LocationModel.h"
#include "location/model/ObjectViews.h"
#include "location/model/ResourceObjectModel.h"
#include "location/model/actions/ToolActions.h"
#include "location/scene/LocationController.h"
#include "location/scene/objects/ITargetController.h"
#include "location/scene/objects/LocationResourceController.h"
#include "platform/base/Math.h"
#include "platform/base/math/Heading.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Image.h"
#include "rules/IRequirement.h"
#include "rules/resources/ConsumableResource.h"
#include "rules/states/States.h"
#include "ui/TextHelper.h"
#include "ui/tweens/TweenVector3Animation.h"
#include "world/player/Player.h"

#include <span>
#include <utility>

namespace game {
namespace {

// Text ids, translated in Complain, which also compares them to tell a new reason from the one
// shown last.
constexpr std::string_view NotEnoughSpaceString = "ui_notify_inventory_is_full";
constexpr std::string_view NotEnoughToolString = "ui_notify_need_to_craft_tool";
constexpr std::string_view NotEnoughResourceString = "ui_notify_no_resources";
constexpr std::string_view NoWayString = "ui_notify_no_way";

}  // namespace

void AutoUseContainer::Read(Fields& fields) {
    RootTransform = fields.Object();
    fields.Need("activeIcon", ActiveIcon);
    fields.Need("inactiveIcon", InactiveIcon);
    fields.Need("rotation", RotateAnimation);
}

void AutoUseController::Init(GameManager& manager, BattleController& battleController) {
    _manager = &manager;
    _battleController = &battleController;
    _characterModel = &battleController.Character();
    // The search takes a list of kinds, and this mode accepts every kind that has a view.
    for (const auto& [id, view] : manager.References().ResourceObjectViews()) _resourceKinds.push_back(id);

    auto& checker = battleController.PlayerView().EnemyTargetChecker();
    _subscriptions.Add<&AutoUseController::ActionsOnChanged>(_characterModel->Actions().Changed, this);
    _subscriptions.Add<&AutoUseController::OnVisionChanged>(checker.OnVisionChange, this);
    _subscriptions.Add<&AutoUseController::DefecateResourceOnChanged>(
        Need(*_characterModel, "defecate").Changed, this);
    // The scene's first selection of the main mode also clears an "auto" state that was saved.
    _subscriptions.Add<&AutoUseController::OnUiSelectionChanged>(
        battleController.BattleUiModelView.UiSelection.Selected, this);
    // The event reports changes only, so "has_target" is set here for an enemy already in view.
    OnVisionChanged(checker.CurrentTarget());
}

// With _selected down, CallUpdate returns before it reaches the emptied character handle, and
// SetButtonActive does nothing from here on.
void AutoUseController::Dispose() {
    _subscriptions.Clear();
    _characterModel = nullptr;
    _selected = false;
}

void AutoUseController::OnPointerDown(PointerEvent&) { ShowPressed(*UseContainer.RootTransform, true); }

void AutoUseController::OnPointerUp(PointerEvent&) {
    ShowPressed(*UseContainer.RootTransform, false);
    // The mode can always be ended; a running swing is finished.
    if (!_selected && !(_characterModel && AcceptsCommands(*_characterModel))) return;
    PlayClickSound(*_manager);
    SetButtonActive(!_selected);
}

void AutoUseController::SetButtonActive(bool isActive) {
    if (!_characterModel) return;
    // The state is written before the check for a change below. A saved "auto" is thus cleared
    // even when _selected is already false.
    if (isActive) {
        _characterModel->States().Activate("auto");
    } else {
        _characterModel->States().Deactivate("auto");
    }
    // Each switch forgets the resources found unreachable and the last complaint, so a new start
    // tries everything and may give the same notice again.
    _ignoreResource.clear();
    _lastComplaint = {};
    if (std::exchange(_selected, isActive) == isActive) return;

    UseContainer.ActiveIcon->SetEnabled(isActive);
    UseContainer.InactiveIcon->SetEnabled(!isActive);
    CharacterController& view = _battleController->PlayerView();
    view.UseTargetChecker().SetActiveVisual(!isActive);
    if (isActive) {
        view.SetStealthState(false);
        UseContainer.RotateAnimation->Play();
    } else {
        _battleController->UseTargetController->StopFollow();
        UseContainer.RotateAnimation->StopAndReset();
    }
}

void AutoUseController::CallUpdate() {
    if (!_selected) return;
    TargetController& marker = *_battleController->UseTargetController;
    // Both tests are needed: the handle stands for this mode's own job, and the queue may still
    // hold something else. No new job is picked until both are empty.
    if (!_currentAction && _characterModel->Actions().IsEmpty()) {
        // The marker belongs to the job that has ended; CreateGatheringAction shows it again for
        // the next resource.
        marker.Hide();
        if (!CreateAttackAction()) CreateGatheringAction();
    }
    // Hides the marker as soon as the resource can no longer be used, even while the job for it is
    // still running.
    if (_resourceController && !_resourceController->CheckUse()) marker.Hide();
}

// Returns true when an attack or a follow was queued. False lets CallUpdate go on to gathering, so
// an enemy that cannot be attacked or reached does not stop the work.
bool AutoUseController::CreateAttackAction() {
    CharacterController& view = _battleController->PlayerView();
    IEnemyTargetController* enemy = view.EnemyTargetChecker().CurrentTarget();
    if (enemy && !enemy->CheckUse()) return false;
    CharacterModel* target = enemy ? enemy->CharacterModel() : nullptr;
    _characterModel->Actions().Clear();
    if (!target) return false;

    if (Distance(_characterModel->Position(), target->Position()) <=
        _characterModel->Weapon().GetAttackRange(target->AvatarId())) {
        MakeAttackAction(target);
        return true;
    }
    // The last follow of this enemy failed, so it is not chased again and the character gathers
    // instead. It is still attacked once within range, and an attack on anyone lifts the block.
    if (_lastTarget == target) return false;
    auto follow = MakeOwned<FollowAction>(*_characterModel, *target, view.GetMaxSpeed(), true);
    follow->Init();
    _subscriptions.Add<&AutoUseController::FollowActionOnCompleted>(follow->Completed, this);
    Enqueue(std::move(follow));
    return true;
}

void AutoUseController::MakeAttackAction(CharacterModel* target) {
    _battleController->UseTargetController->Hide();
    Owned<IWeaponAttackAction> attack =
        MakeAttack(*_characterModel, *_manager->Player(), _battleController->Location(), target);
    _subscriptions.Add<&AutoUseController::AttackActionOnCompleted>(attack->Completed, this);
    Enqueue(std::move(attack));
    _lastTarget = nullptr;
}

// A follow that got to its target becomes an attack at once. One that failed remembers the enemy
// in _lastTarget and empties the handle, so that CallUpdate can pick another job.
void AutoUseController::FollowActionOnCompleted(EntityAction& action) {
    const auto& follow = static_cast<FollowAction&>(action);
    if (follow.Followed()) return MakeAttackAction(follow.Target());
    _lastTarget = follow.Target();
    _currentAction = nullptr;
}

// Finds the nearest usable resource, marks it, then gathers on the spot or walks to its use point
// first. Each way out without a queued action leads to another search in the next frame.
void AutoUseController::CreateGatheringAction() {
    const Vector3 position = _characterModel->Position();
    FindResourceResult result{};
    const auto find = [&](std::span<ResourceObjectModel* const> ignored) {
        return _battleController->LocationController->FindNearResource(result, _resourceKinds, position,
                                                                       *_characterModel, ignored);
    };
    _resourceController = find(_ignoreResource);
    if (!_resourceController) {
        // What cannot be reached may not fit into the bag either: then that is the reason.
        if (!_ignoreResource.empty() && (_lastComplaint == NoWayString || find({})))
            return Complain(NoWayString);
        if (result == FindResourceResult::NoneLeft) return Complain(NotEnoughResourceString);
        if (result == FindResourceResult::NoTool) return Complain(NotEnoughToolString);
        return Complain(NotEnoughSpaceString);
    }

    ResourceObjectModel& resource = *_resourceController->ResourceModel();
    _battleController->UseTargetController->Show(resource.Position(), Vector3(_resourceController->Radius()));
    const Vector3 usePoint = FindUsePoint(*_resourceController, position);
    if (IsAtUsePoint(position, usePoint)) return CreateActionMine(resource);

    std::vector<Vector3> path = FindPlayerPath(position, usePoint);
    // Nothing is queued, so the next frame searches without this resource. If the two nearest, A
    // and B, cannot be reached, the first frame ignores A, the second ignores B as well, and the
    // third walks to C.
    if (path.empty()) return _ignoreResource.push_back(&resource);
    auto walk = MakeOwned<MovePathAction>(*_characterModel, std::move(path),
                                          _battleController->PlayerView().GetMaxSpeed());
    walk->Init();
    _subscriptions.Add<&AutoUseController::ActionOnCompleted>(walk->Completed, this);
    Enqueue(std::move(walk));
    // A walk changes the starting point, so resources that had no path from here get another
    // chance.
    _ignoreResource.clear();
}

// Gathers from wherever the walk has ended: the path to a large object may end short of its use point, and
// another walk would lead nowhere.
void AutoUseController::ActionOnCompleted() {
    // A walk that completes after the mode has ended must not start gathering.
    if (_selected && _resourceController) CreateActionMine(*_resourceController->ResourceModel());
}

void AutoUseController::CreateActionMine(ResourceObjectModel& resource) {
    // Gathering on the spot and gathering after a walk both pass this check, so a bag that cannot
    // take the resource leads to a complaint and not to a swing.
    if (!resource.InventoryRequirement().Check(_characterModel.Get())) return Complain(NotEnoughSpaceString);
    // There is no Completed handler for gathering: ActionsOnChanged notices the end when the head
    // of the queue changes.
    auto gathering = MakeOwned<GatheringAction>(*_characterModel, *_manager->Player(), resource);
    gathering->Init();
    Enqueue(std::move(gathering));
}

void AutoUseController::Enqueue(Owned<EntityAction> action) {
    // Work has been found, so the same complaint may be shown again if the next search fails.
    _lastComplaint = {};
    _currentAction = action.get();  // before Add, so that ActionsOnChanged recognises it
    _characterModel->Actions().Add(std::move(action));
}

// The search goes on in every frame, since the player may make room or eat. The notice shows once.
void AutoUseController::Complain(std::string_view term) {
    // Only a change of reason gets through: no tool, no tool, bag full makes two notices.
    if (std::exchange(_lastComplaint, term) == term) return;
    _battleController->BattleUiController->FollowNotify(TextHelper::Translate(term), NotifyHudType::Bad,
                                                        true);
}

void AutoUseController::ActionsOnChanged(EntityActions&, EntityAction& head) {
    // The mode's own action at the head changes nothing. An idle head means that the job is over,
    // so just the handle is emptied and the mode goes on; any other head ends the mode.
    if (_currentAction == &head) return;
    _currentAction = nullptr;
    if (head.Type() != "idle") SetButtonActive(false);
}

void AutoUseController::OnVisionChanged(IEnemyTargetController* target) {
    // AttackController writes the same state from the same event, so the two must agree on its
    // meaning.
    SetState(*_characterModel, "has_target", target != nullptr);
}

void AutoUseController::OnUiSelectionChanged() {
    // Unlike a press on the button, a change of the HUD's mode also cuts off the running action.
    _characterModel->Actions().Clear();
    SetButtonActive(false);
}

void AutoUseController::DefecateResourceOnChanged() {
    // A full "defecate" resource ends the mode; smaller changes are ignored.
    if (IsFull(Need(*_characterModel, "defecate"))) SetButtonActive(false);
}

}  // namespace game
