/*
 * Takes a use from the button press to its effect. CreateAction stores the target and either calls
 * Action at once or queues a walk whose completion calls it. Structure uses go on to OpenDialog,
 * which disables the battle UI until the dialog's hide callback enables it again.
 * UseProcessBehaviour puts an unlock action before its result and ties listeners and progress bar
 * together, so that DetachUnlockAction drops both. A target can vanish during a walk or an unlock,
 * so the completion handlers ask CurrentTarget again.
 */
#include "hud/use/UseBehaviorBase.h"

#include "actors/CharacterModel.h"
#include "actors/NotifyHudType.h"
#include "actors/actions/EntityActions.h"
#include "actors/actions/movement/MovePathAction.h"
#include "actors/actions/movement/Steering.h"
#include "actors/actions/tasks/TimedActions.h"
#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "app/dialogs/DialogController.h"
#include "app/dialogs/DialogsController.h"
#include "app/pools/ObjectsCacheManager.h"
#include "app/pools/PoolItemController.h"
#include "battle/BattleController.h"
#include "battle/BattleUiControllerBase.h"
#include "battle/characters/CharacterController.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "inventory/Inventories.h"
#include "inventory/progress/UnlockModel.h"
#include "inventory/views/InventoryStackViews.h"
#include "location/model/LootObjectModel.h"
#include "location/model/ObjectViews.h"
#include "location/scene/objects/ITargetController.h"
#include "location/scene/objects/LocationChestController.h"
#include "location/scene/objects/LootChestProgressBarController.h"
#include "platform/base/Math.h"
#include "platform/base/Selection.h"
#include "platform/base/math/Heading.h"
#include "platform/base/text/FillText.h"
#include "platform/physics/SceneQueries.h"
#include "platform/physics/colliders/Collider.h"
#include "platform/render/scene/Camera.h"
#include "platform/ui/Canvas.h"
#include "rules/Arguments.h"
#include "ui/TextHelper.h"

namespace game {
namespace {

/// The path to the target's use point. Where that lies in a gap too narrow to enter, such as between a chest
/// and the wall behind it, the path leads to the nearest free side of the target.
std::vector<Vector3> FindUsePath(const IUseTargetController& target, Vector3 from, Vector3 usePoint) {
    std::vector<Vector3> path = FindPlayerPath(from, usePoint);
    if (!path.empty()) return path;
    const Vector3 center = Flattened(target.Transform()->Position());
    // Aims at the centre to learn from which side the target can be reached: the end of that path,
    // not the character, then gives the use point. The walk itself is planned afresh from the
    // start.
    path = GameContext::Current().Scene().FindPath(from, center, true);
    return path.empty() ? path : FindPlayerPath(from, FindUsePoint(target, Flattened(path.back())));
}

}  // namespace

// The point depends on where the character comes from. With the box hit 4 units away it lies at
// 3.6, which leaves 0.4 to the box.
Vector3 FindUsePoint(const IUseTargetController& target, Vector3 characterPosition) {
    const Vector3 center = Flattened(target.Transform()->Position());
    const Ray ray{characterPosition, Normalized(center - characterPosition)};
    float distance = 0;
    // The ray aims at the centre of the box, so it misses only when the character stands right there.
    if (!Box::Around(center, target.Collider()->Bounds().Size()).RaycastSigned(ray, distance))
        return characterPosition;
    return ray.At(distance * 0.9f);
}

bool IsAtUsePoint(Vector3 characterPosition, Vector3 usePoint) {
    // The limit is squared, so it allows about 0.32 units. A character 0.3 from the box is 0.27
    // from its use point (0.073 squared) and acts; at 0.4 it is 0.36 away (0.13) and walks.
    return SqrDistance(characterPosition, usePoint) <= 0.1f;
}

Vector3 UseBehaviorBase::GetSourcePosition(const IUseTargetController& currentTarget) const {
    return FindUsePoint(currentTarget, _characterModel.Position());
}

void UseBehaviorBase::CreateAction(IUseTargetController* currentTarget) {
    _currentTarget = currentTarget;
    // Forgets an earlier walk, whose completion would otherwise call Action for the new target.
    DropWalk();
    if (!currentTarget) return Action();
    const Vector3 usePoint = GetSourcePosition(*currentTarget);
    if (IsAtUsePoint(_characterModel.Position(), usePoint)) return Action();

    std::vector<Vector3> path = FindUsePath(*currentTarget, _characterModel.Position(), usePoint);
    if (path.empty()) return;
    auto walk = MakeOwned<MovePathAction>(_characterModel, std::move(path),
                                          _battleController.PlayerView().GetMaxSpeed());
    walk->Init();
    _walkSubscriptions.Add<&UseBehaviorBase::OnActionComplete>(walk->Completed, this);
    _walkSubscriptions.Add<&UseBehaviorBase::DropWalk>(walk->OnCanceled, this);  // Completed follows a cancel
    // Raised while `walk` still owns the action; after the move below it could not be
    // dereferenced.
    OnSetCurrentAction.Raise(*walk);
    _characterModel.Actions().Add(std::move(walk));
}

void UseBehaviorBase::OnActionComplete() {
    DropWalk();
    // The target may have been destroyed during the walk; then the use ends here.
    if (CurrentTarget()) Action();
}

void UseBehaviorBase::FaceTarget() {
    if (CurrentTarget()) FaceTowards(_characterModel, CurrentTarget()->Transform()->Position());
}

EntityAction& UseBehaviorBase::Enqueue(Owned<EntityAction> action) {
    // The reference is taken before the move, because the queue owns the action afterwards.
    EntityAction& queued = *action;
    queued.Init();
    _characterModel.Actions().Add(std::move(action));
    OnSetCurrentAction.Raise(queued);
    return queued;
}

void UseBehaviorBase::Complain(const std::string& text) {
    _battleController.BattleUiController->FollowNotify(text, NotifyHudType::Bad, true);
}

void UseBehaviorBase::ComplainOfMissingTool(const std::string& itemId) {
    const InventoryStackView& tool = _manager.References().InventoryStackViews()[itemId];
    Complain(FillText(TextHelper::Translate("ui_notify_required_tool"), TextHelper::Translate(tool.Name())));
}

void UseBehaviorBase::PlaySound(const std::string& name) {
    if (!name.empty()) _manager.SoundManager->PlaySound(name);
}

void UseStructureBehaviorBase::OpenDialog(std::string id, DialogParams::Arguments arguments) {
    // Selecting the item is what opens the dialog. InnerAction looks for the result straight
    // after, so it must follow this.
    _manager.ModelView.DialogsModel.Selection.SetItem(DialogParams{std::move(id), std::move(arguments)});
    InnerAction();
}

void UseStructureBehaviorBase::InnerAction() {
    DialogsController* dialogs = _manager.ModelView.DialogsModel.Dialogs();
    // Leaving here keeps the UI enabled: without a dialog, no hide callback would come to enable
    // it again.
    if (!dialogs || !dialogs->CurrentDialog()) return;  // it failed to open
    _battleController.BattleUiController->EnableUi(false);
    dialogs->AddOnHideCurrent([self = Handle<UseStructureBehaviorBase>(this)](DialogController&) {
        if (self) self->OnInventoryHide();
    });
    OnDialogOpened.Raise(true);
}

// Undoes InnerAction. An override has to call this or enable the UI itself, or the HUD stays off
// after the dialog.
void UseStructureBehaviorBase::OnInventoryHide() {
    _battleController.BattleUiController->EnableUi(true);
    OnDialogOpened.Raise(false);
}

void UseStructureBehaviorBase::OpenLoot(Inventories& inventories, const std::string& icon,
                                        const std::string& title, const std::string& source,
                                        DialogParams::Arguments arguments) {
    arguments.insert({{"inventories", &inventories},
                      {"title_icon", icon},
                      {"title_label", title},
                      {"loot_source", source}});
    OpenDialog("loot", std::move(arguments));
}

void UseStructureBehaviorBase::OpenLootObject(LocationChestController& chest) {
    LootObjectModel& loot = *chest.LootModel();
    const LootObjectView& view = _manager.References().LootObjectViews()[loot.Id()];
    chest.SetOpen();
    OpenLoot(loot.Inventories(), view.LootTitleSprite(), TextHelper::Translate(view.Name()), "loot");
    // The prefab's index picks the sound, so the view needs a sound for each prefab in use.
    PlaySound(view.LootSounds().at(chest.PrefabIndex()));
}

void UseProcessBehaviour::Dispose() {
    // Drops the unlock's listeners and bar before the base clears its own; the queued action is
    // not cancelled here.
    DetachUnlockAction();
    UseStructureBehaviorBase::Dispose();
}

void UseProcessBehaviour::Action() {
    // A repeated use first drops the listeners and bar of the last attempt, so an old completion
    // cannot answer for the new one.
    DetachUnlockAction();
    const Process process = InnerInit();
    _unlockModel = process.Entity.Get<UnlockModel>("unlock");
    if (CheckComplete(*_unlockModel)) return OnUnlockComplete();

    EntityAction& unlocking =
        Enqueue(MakeOwned<UnlockLootObjectAction>(_characterModel, process.LootEntity, *_unlockModel));
    PlaySound(process.UnlockSound);
    // The action leaves the queue by completing, cancelled or not, or by being cleared.
    _unlockSubscriptions.Add<&UseProcessBehaviour::OnUnlockingActionComplete>(unlocking.Completed, this);
    // A cleared unlock just lets go of the listeners and the bar; it does not reach
    // OnUnlockComplete.
    _unlockSubscriptions.Add<&UseProcessBehaviour::DetachUnlockAction>(unlocking.Cleared, this);
    ProgressBarAttach(process);
    OnStartUnlock();
}

bool UseProcessBehaviour::CheckComplete(const UnlockModel& unlockModel) const {
    // A duration of 0 or less opens at once, whatever the state; with 3 seconds and a false state
    // the unlock action runs.
    return unlockModel.State() || unlockModel.Description().UnlockDuration() <= 0;
}

void UseProcessBehaviour::OnUnlockingActionComplete() {
    // The bar goes before OnUnlockComplete, which may open a dialog.
    DetachUnlockAction();
    // A cancelled unlock completes too, and so does one whose requirement failed.
    if (_unlockModel && _unlockModel->State() && CurrentTarget()) OnUnlockComplete();
}

void UseProcessBehaviour::DetachUnlockAction() {
    _unlockSubscriptions.Clear();
    ProgressBarDetach();
}

void UseProcessBehaviour::ProgressBarAttach(const Process& process) {
    _progressBar =
        _manager.CacheManager->Take<LootChestProgressBarController>(CacheType::Object, "loot_progress_bar");
    // When the cache gives no bar, the unlock still runs, just without one.
    if (!_progressBar) return;
    const BattleUiContainer& ui = _battleController.BattleUiController->Container;
    _progressBar->Init(_manager, *ui.MainCanvas, *ui.MainCamera);
    _progressBar->Show(CurrentTarget()->Transform(), _unlockModel->Description().UnlockDuration(),
                       process.LootProgressBarScale, process.LootProgressBarOffset);
}

void UseProcessBehaviour::ProgressBarDetach() {
    // A bar that has stopped playing is just let go. Clearing the handle makes a second call do
    // nothing, which Action and Dispose need, as they detach without asking whether a bar is
    // there.
    if (_progressBar && _progressBar->IsPlaing()) _progressBar->Dispose();
    _progressBar = nullptr;
}

}  // namespace game
