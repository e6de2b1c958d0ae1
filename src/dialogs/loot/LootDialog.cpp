/*
 * Shows the contents of a body, crate or chest next to the bag, filling the dialog from its
 * parameters at each opening. OnOpen binds the loot slots and OnClose releases them.
 * CreateButtonsHandler passes _inventories on, so it has to run after OnOpen has read them. The
 * handler's take-all event leads back here, where an emptied character closes the dialog.
 */
#include "dialogs/loot/LootDialog.h"

#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "battle/BattleController.h"
#include "builder/scene/structures/FurnitureStructureControllers.h"
#include "dialogs/character/StatsContainer.h"
#include "dialogs/grid/InventorySlotsController.h"
#include "dialogs/loot/ChestRecoloringDialogController.h"
#include "inventory/Inventories.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/elements/ScrollList.h"

namespace game {

void LootDialog::OnInit() {
    SetDialogId("loot");
    Ui().StatsContainer->AttachNeeds(Character());
}

void LootDialog::Dispose() {
    InventoryDialog::Dispose();
    Ui().StatsContainer->DetachNeeds();
}

SceneObject& LootDialog::Panel() const { return *Ui().LootSlotsController->Container.Root; }

void LootDialog::OnOpen() {
    Ui().StatsContainer->ResetNeeds();
    _lootSource = GetParam<std::string>("loot_source", "");
    _inventories = GetParam<Inventories*>("inventories", nullptr);
    // Thrown before the slots are bound. The texts have defaults, but nothing can be shown without
    // inventories.
    if (!_inventories) throw std::invalid_argument("the loot dialog needs \"inventories\"");
    Ui().LootSlotsController->Init(Manager(), *_inventories, ViewModel());

    Ui().LootTitleLabel->SetText(GetParam<std::string>("title_label", ""));
    if (Ui().LootTitleIcon)
        ShowSprite(Manager(), *Ui().LootTitleIcon, GetParam<std::string>("title_icon", ""));
    Ui().LootScroll->SetNormalizedPosition({0, 1});

    _chestController = GetParam<BuilderChestController*>("builder_chest_controller", nullptr);
    _whileShown.Add<&LootDialog::OnPaintClick>(Ui().ChestPaintButton.Button->Clicked, this);
    // The button is active only with a chest controller and at home, which lets OnPaintClick use
    // _chestController without a null check. The cast is tried only when a controller was given.
    Ui().ChestPaintButton.Root->SetActive(_chestController &&
                                          dynamic_cast<BattleController&>(Scene()).IsHome());
}

void LootDialog::OnClose() { Ui().LootSlotsController->Dispose(); }

Owned<InventoryButtonsHandler> LootDialog::CreateButtonsHandler() {
    auto handler =
        MakeOwned<InventoryButtonsHandler>(Manager(), Scene(), *InventoryUiController, _inventories, true);
    _whileShown.Add<&LootDialog::OnTakeAll>(handler->OnTakeAll, this);
    return handler;
}

void LootDialog::OnTakeAll() {
    // Both conditions count: a body with items left over keeps the dialog open, and so does an
    // emptied crate.
    if (_lootSource == "character" && _inventories->IsEmpty()) StartRoutine(CloseAfterDelay());
}

Routine LootDialog::CloseAfterDelay() {
    co_await Seconds{0.2};
    OnCloseClick();
}

void LootDialog::OnPaintClick() {
    auto& dialog = *Manager().ModelView.DialogsModel.OverlayDialogs()->ChestRecoloringDialog;
    // Running Setup again under an open dialog would reset the colour already chosen there.
    if (dialog.IsShow()) return;
    dialog.Setup(*_chestController->Chest());
    dialog.Show();
}

}  // namespace game
