/*
 * Mirrors one equipment cell as a button and acts on its stack when the button is released.
 * Changes of the cell redraw the whole button and move the amount listener to the current stack,
 * while changes of the amount rewrite only the label. A release first tries to equip the item if
 * its view says so, then uses what the cell holds unless something refuses it. Init must run
 * before a redraw, since the cell, manager and character come from there.
 */
#include "hud/actions/QuickButtonController.h"

#include "actors/CharacterModel.h"
#include "actors/CharacterModelView.h"
#include "actors/actions/EntityActions.h"
#include "actors/actions/attacks/IWeaponAttackAction.h"
#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "app/hud/HudHelpers.h"
#include "app/loading/LoadManager.h"
#include "battle/BattleController.h"
#include "battle/BattleUiControllerBase.h"
#include "design/References.h"
#include "inventory/IInventoryItemBehaviour.h"
#include "inventory/IInventoryStack.h"
#include "inventory/Inventories.h"
#include "inventory/Inventory.h"
#include "inventory/cells/InventoryCell.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/sprites/Sprite.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {

void QuickButtonContainer::Read(Fields& fields) {
    RootTransform = fields.Object();
    fields.Need("icon", Icon);
    fields.Need("count", CountLabel);
    fields.Need("defaultIcon", DefaultIcon);
    fields.Need("filled", ActiveGo);
    fields.Need("empty", InactiveGo);
}

void QuickButtonController::Init(GameManager& manager, BattleController& battleController) {
    _manager = &manager;
    _battleController = &battleController;
    _characterModel = &battleController.Character();
    _equipInventoryCell = &battleController.CharacterModelView()->GetEquipCell("quick");
    _subscriptions.Add<&QuickButtonController::UpdateButton>(_equipInventoryCell->StackAdded, this);
    _subscriptions.Add<&QuickButtonController::UpdateButton>(_equipInventoryCell->StackRemoved, this);
    // The events report only later changes, so the present content is drawn once by hand.
    UpdateButton();
}

void QuickButtonController::Dispose() {
    _subscriptions.Clear();
    _stackSubscriptions.Clear();
    _equipInventoryCell = nullptr;
}

void QuickButtonController::UpdateButton() {
    // Dropped before the cell is read, or a stack that has left it would go on writing its amount
    // into the label.
    _stackSubscriptions.Clear();
    IInventoryStack* stack = _equipInventoryCell->Stack();
    Container.ActiveGo->SetActive(stack != nullptr);
    Container.InactiveGo->SetActive(stack == nullptr);
    // Items that don't stack show no number: 5 of at most 20 reads "5", while a single item with a
    // maximum of 1 leaves the label blank.
    Container.CountLabel->SetText(stack && stack->MaxAmount() != 1 ? std::to_string(stack->GetAmount()) : "");
    if (!stack) return Container.Icon->SetSprite(Container.DefaultIcon);

    const InventoryStackView& view = _manager->References().InventoryStackViews()[stack->Id()];
    Container.Icon->SetSprite(_manager->LoadManager->GetSprite(view.Sprite()));
    _stackSubscriptions.Add<&QuickButtonController::StackOnAmountChanged>(stack->AmountChanged, this);
}

void QuickButtonController::StackOnAmountChanged(IInventoryStack& stack, int, int) {
    Container.CountLabel->SetText(std::to_string(stack.GetAmount()));
}

void QuickButtonController::OnPointerDown(PointerEvent&) { ShowPressed(*Container.RootTransform, true); }

void QuickButtonController::OnPointerUp(PointerEvent&) {
    ShowPressed(*Container.RootTransform, false);
    // The cell handle is empty after Dispose, so a late release only restores the look of the
    // button.
    if (!_equipInventoryCell || _equipInventoryCell->IsEmpty()) return;

    // Looked up before Equip, which can change the content of the cell.
    const InventoryStackView& view =
        _manager->References().InventoryStackViews()[_equipInventoryCell->Stack()->Id()];
    if (view.UseBehaviour() == "equip") {
        auto* attack = dynamic_cast<IWeaponAttackAction*>(&_characterModel->Actions().Peek());
        // A breakable attack at the head of the queue is cancelled before the equipment changes
        // under it; an unbroken one is left to run.
        if (attack && !attack->Unbroken()) attack->Cancel();
        Equip();
    }

    // Fetched again, because Equip may have moved the stack away; an empty cell ends the release
    // here.
    IInventoryStack* stack = _equipInventoryCell->Stack();
    // A full "defecate" resource blocks using an item but not equipping one, which has already
    // happened above.
    if (!stack || IsFull(Need(*_characterModel, "defecate"))) return;
    // The refusal is a translation key, and an empty one means that the item may be used.
    const std::string_view refusal = UseRefusal(*_manager, *stack, _characterModel->Equip());
    if (!refusal.empty()) {
        return _battleController->BattleUiController->FollowNotify(TextHelper::Translate(refusal),
                                                                   NotifyHudType::Bad, true);
    }
    stack->UseBehaviour().Use(*_manager->Player(), *_characterModel, _characterModel->Equip());
    // The sound is read from the view and not from the stack, which Use may have consumed.
    if (!view.SoundUse().empty()) _manager->SoundManager->PlaySound(view.SoundUse());
}

// Moves the stack to the cell the character offers for it; with no stack or no such cell, nothing
// moves and no sound plays.
void QuickButtonController::Equip() {
    const IInventoryStack* stack = _equipInventoryCell->Stack();
    const TagInventoryCell* target = stack ? _characterModel->FindEquipInventoryCell(*stack) : nullptr;
    if (!target) return;
    // The quick cell lies in the first part, and a cell's id is its index there.
    Inventories& equip = _characterModel->Equip();
    // Both ids must be numeric text, "3" becoming index 3, since std::stoi throws on anything
    // else.
    equip.DragItemTo(0, std::stoi(_equipInventoryCell->Id()), equip, target->InventoryIndex(),
                     std::stoi(target->Id()), true);
    _manager->SoundManager->PlaySound("sounds_other_take_loot");
}

}  // namespace game
