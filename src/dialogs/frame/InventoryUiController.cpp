/*
 * Sets up what the inventory dialogs of a scene have in common and shows the item tooltips. Init
 * creates one view model and hands it to the bag, the equipment and the item details, which makes
 * their cells part of the same selection. Cells put tooltip requests into that view model, and the
 * two handlers here turn them into calls on the scene's tooltip. Init has to run before anything
 * asks for the view model.
 */
#include "dialogs/frame/InventoryUiController.h"

#include "actors/CharacterModel.h"
#include "actors/CharacterModelView.h"
#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "app/hud/CurrencyController.h"
#include "app/hud/bars/ExperienceController.h"
#include "app/scenes/ISceneController.h"
#include "app/scenes/IUiController.h"
#include "dialogs/character/StatsContainer.h"
#include "dialogs/collection/CollectionDialogs.h"
#include "dialogs/common/LabelNotifyController.h"
#include "dialogs/frame/ItemDetailsController.h"
#include "dialogs/grid/InventoryCellController.h"
#include "dialogs/grid/InventorySlotsController.h"
#include "dialogs/grid/InventoryViewModel.h"
#include "dialogs/trade/TradeItemController.h"
#include "dialogs/vehicle/TransportDialog.h"
#include "dialogs/workbench/ConversionContainer.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/elements/ScrollList.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {

void InventoryUiContainer::Read(Fields& fields) {
    fields.Need("root", InventoryUiGo);
    fields.Need("backpackSlots", BackpackSlotsController);
    fields.Need("equipSlots", EquipSlotsController);
    fields.Need("stats", StatsContainer);
    fields.Need("closeButton", CloseButton);
    fields.Need("deleteButton", DeleteButton);
    fields.Need("splitButton", SplitButton);
    fields.Need("useButton", UseButton);
    fields.Need("notify", LabelNotifyController);
    fields.Need("itemDetails", ItemDetails);
    fields.Need("dragIcon", DragAndDropCellController);
    fields.Need("currency", CurrencyController);
    fields.Need("experience", ExperienceController);

    // Read with Get instead of Need, as a scene may lack these elements. Code that is used in
    // every scene has to test such a handle before it follows it.
    fields.Get("lootSlots", LootSlotsController);
    fields.Get("lootScroll", LootScroll);
    fields.Get("lootTitleIcon", LootTitleIcon);
    fields.Get("lootTitleLabel", LootTitleLabel);
    fields.Get("takeAllButton", TakeAllButton);
    fields.Get("chestPaintButton", ChestPaintButton);
    fields.Get("conversion", ConversionContainer);
    fields.Get("collection", CollectionContainer);
    fields.Get("incubator", DinoIncubatorContainer);
    fields.Get("trade", TradeContainer);
    fields.Get("transport", TransportContainer);
}

// Constructor and destructor are defined here because the header only declares InventoryViewModel,
// while the unique_ptr needs the complete type to delete it.
InventoryUiController::InventoryUiController() = default;
InventoryUiController::~InventoryUiController() = default;

void InventoryUiController::Init(GameManager& manager, ISceneController& sceneController) {
    _manager = &manager;
    _sceneController = &sceneController;
    _tooltip = sceneController.UiController()->Tooltip();
    // Created before the panels are initialised, since they receive a reference to it.
    _viewModel = std::make_unique<game::InventoryViewModel>();

    const CharacterModel& character = manager.Player()->Character();
    Container.BackpackSlotsController->Init(manager, character.Inventories(), *_viewModel);
    Container.EquipSlotsController->Init(manager, character.Equip(), *_viewModel);
    Container.ItemDetails->Init(manager, *_viewModel);
    Container.CurrencyController->Init(manager);
    Container.ExperienceController->Init(manager);
    _subscriptions.Add<&InventoryUiController::OnShowInventoryCellTooltip>(
        _viewModel->ShowInventoryCellTooltip.Selected, this);
    _subscriptions.Add<&InventoryUiController::OnShowTooltip>(_viewModel->ShowTooltip.Selected, this);
}

// The view model is not released here, so references to it stay valid after a dispose, until the
// controller is destroyed or initialised again.
void InventoryUiController::Dispose() {
    HideTooltip();
    _subscriptions.Clear();
    Container.BackpackSlotsController->Dispose();
    Container.EquipSlotsController->Dispose();
    Container.ItemDetails->Dispose();
    Container.CurrencyController->Dispose();
    Container.ExperienceController->Dispose();
}

TagInventoryCell& InventoryUiController::GetWeaponCell() const {
    return _sceneController->CharacterModelView()->GetEquipCell("weapon");
}

void InventoryUiController::HideTooltip() {
    // A scene may come without a tooltip, and Dispose calls this in any case.
    if (_tooltip) _tooltip->Hide();
}

void InventoryUiController::OnShowInventoryCellTooltip() {
    const InventoryCellController* view =
        _viewModel->FindView(_viewModel->ShowInventoryCellTooltip.Item().Get());
    // Without a view or an item there is nothing to describe, and the text of the previous cell
    // must not stay on the screen.
    if (!view || view->Cell().IsEmpty()) return HideTooltip();

    const IInventoryStack& stack = *view->Cell().Stack();
    const InventoryStackView& item = ItemView(*_manager, stack.Id());
    // The stats begin with a line break of their own, so they can be appended to the description
    // directly.
    const std::string text = TextHelper::Translate(item.Description()) + FormatItemStats(item, stack);
    // Half the height of the cell, for example 50 for a cell 100 high, passed along with the
    // cell's position to place the tooltip.
    const Vector3 upperEdge(0, view->Container.Transform->Size().y * 0.5f, 0);
    _tooltip->Show(view->Object()->Position(), upperEdge, TextHelper::Translate(item.Name()), text);
}

void InventoryUiController::OnShowTooltip() {
    // An empty request means that the tooltip is no longer wanted. It ends through HideOnceRead
    // here, whereas an empty cell ends it through Hide.
    if (const auto& request = _viewModel->ShowTooltip.Item()) {
        _tooltip->Show(*request);
    } else {
        _tooltip->HideOnceRead();
    }
}

}  // namespace game
