/*
 * Runs two uses that see to the character's own needs: relief, which starts at once, and a wash,
 * which asks first. Both end in Run, which queues an action and blocks further uses until
 * DetachUnlockAction hears that it completed or was cleared. For a wash, Action stores the tub and
 * opens the dialog, the answer comes back to OnCleanlinessOkClick, and StartCleanliness begins the
 * effects that OnEnded stops.
 */
#include "hud/use/NeedUseBehaviors.h"

#include "actors/CharacterModel.h"
#include "actors/CharacterModelView.h"
#include "actors/actions/movement/Steering.h"
#include "actors/actions/tasks/TimedActions.h"
#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/dialogs/confirm/ConfirmCleanlinessDialog.h"
#include "app/hud/HudHelpers.h"
#include "battle/BattleController.h"
#include "battle/animation/CharacterGenerationController.h"
#include "builder/scene/structures/FurnitureStructureControllers.h"
#include "design/References.h"
#include "inventory/progress/ActionDescription.h"
#include "platform/base/math/Heading.h"
#include "rules/resources/ResourceCollection.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {
namespace {

constexpr double LeastDirt = 10;  // of 100; a wash for less would waste a flask of water

}  // namespace

void UseNeedBehaviorBase::Run(Owned<EntityAction> action) {
    EntityAction& queued = Enqueue(std::move(action));
    _inProgress = true;
    _subscriptions.Add<&UseNeedBehaviorBase::DetachUnlockAction>(queued.Completed, this);
    _subscriptions.Add<&UseNeedBehaviorBase::DetachUnlockAction>(queued.Cleared, this);
}

void UseNeedBehaviorBase::DetachUnlockAction() {
    // The flag falls before OnComplete is raised, so a listener can start the next use. Clearing
    // both subscriptions makes this run once per action, even if both events come.
    _inProgress = false;
    _subscriptions.Clear();
    OnEnded();
    OnComplete.Raise();
}

void UseDefecateBehavior::Action() {
    FaceTarget();
    Run(MakeOwned<DefecateAction>(_characterModel));
}

Vector3 UseCleanlinessBehavior::GetSourcePosition(const IUseTargetController& currentTarget) const {
    return Flattened(
        dynamic_cast<const CleanlinessStructureController&>(currentTarget).CachedTarget()->Position());
}

void UseCleanlinessBehavior::Action() {
    _structureController = dynamic_cast<CleanlinessStructureController*>(CurrentTarget());
    ConfirmCleanlinessDialog& dialog = *_manager.ModelView.DialogsModel.OverlayDialogs()->CompleteCleanliness;
    // The cast gives null for a lost target or one of another class. A dialog already on show is
    // left alone, so no second confirm callback is added.
    if (!_structureController || dialog.IsShow()) return;

    FaceTowards(_characterModel, _structureController->Object()->Position());
    PlayClickSound(_manager);
    // The amount counts dirt, not cleanliness: 9 is refused and 10 goes on to the price.
    if (_characterModel.Stats()["cleanliness"].Amount() < LeastDirt)
        return Complain(TextHelper::Translate("ui_notify_still_clean"));
    const ActionDescription& wash = _manager.References().Actions()[UseCleanlinessAction];
    if (wash.Price().Check(_manager.Player()) && !wash.Requirement().Check(_manager.Player()))
        return Complain(TextHelper::Translate("ui_notify_inventory_is_full"));  // no room for the empty flask
    dialog.Show();
    dialog.SetAmount(_characterModel, wash, ResourceKey);
    // A missing price does not end the use: the dialog opens all the same, without its confirm
    // button.
    dialog.ShowConfirmButton(wash.Check(_manager.Player()));
    dialog.AddOnConfirm([self = Handle<UseCleanlinessBehavior>(this)](bool result) {
        if (self) self->OnCleanlinessOkClick(result);
    });
}

void UseCleanlinessBehavior::OnCleanlinessOkClick(bool result) {
    const ActionDescription& wash = _manager.References().Actions()[UseCleanlinessAction];
    // Checked again because the character or the player's goods can change while the dialog is
    // open.
    if (!result || _characterModel.IsDead() || !wash.Check(_manager.Player())) return;
    // Paid before the wash begins; OnEnded gives nothing back if the action is cleared.
    wash.Make(_manager.Player());
    StartCleanliness();
}

void UseCleanlinessBehavior::StartCleanliness() {
    FaceTarget();
    Run(MakeOwned<CleanlinessAction>(_characterModel));
    // The handle is tested because the tub may have gone while the dialog was open.
    if (_structureController) _structureController->StartFx();
    PlaySound("sounds_character_take_a_shower");
    // Bare head, chest, legs and feet; no backpack.
    _battleController.CharacterGeneration()->GenerateBody(_battleController.GetEquipRenderers(),
                                                          {0, 0, 0, 0, -1, 0}, true, true);
}

void UseCleanlinessBehavior::OnEnded() {
    if (_structureController) _structureController->StopFx();
    _battleController.CharacterModelView()->OnUpdateBodyParts();
}

}  // namespace game
