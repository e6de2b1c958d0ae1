#include "dialogs/trade/InventoryTradeButtonsHandler.h"

#include "dialogs/grid/InventoryCellController.h"
#include "inventory/Inventories.h"
#include "inventory/trade/PlayerTraderModel.h"

namespace game {
namespace {

bool Accepts(const PlayerTraderItemModel* slot, const IInventoryStack* stack) {
    return !slot || !stack || stack->Id() == slot->RecipePrice().value().stackId;
}

}  // namespace

InventoryTradeButtonsHandler::InventoryTradeButtonsHandler(GameManager& manager, ISceneController& scene,
                                                           InventoryUiController& inventoryUi,
                                                           PriceCells priceStacks)
    : InventoryButtonsHandler(manager, scene, inventoryUi, nullptr, false),
      _priceStacks(std::move(priceStacks)) {}

const PlayerTraderItemModel* InventoryTradeButtonsHandler::SlotOf(const InventoryCellController* view) const {
    const auto it = view ? _priceStacks.find(&view->Cell()) : _priceStacks.end();
    return it == _priceStacks.end() ? nullptr : it->second;
}

void InventoryTradeButtonsHandler::OnDrop(InventoryCellController& source, InventoryCellController& target) {
    // A swap moves both stacks, so either end may be the price cell that receives one.
    if (!Accepts(SlotOf(&target), source.Cell().Stack()) || !Accepts(SlotOf(&source), target.Cell().Stack()))
        return;
    // A surplus must not spill into cells of the slot that the dialog does not show.
    if (CheckDrag(source, target)) DropItem(source, target, !SlotOf(&target));
}

void InventoryTradeButtonsHandler::UpdateSplitButton(const InventoryCellController* view) {
    InventoryButtonsHandler::UpdateSplitButton(SlotOf(view) ? nullptr : view);
}

bool InventoryTradeButtonsHandler::CheckUseButtonActive(const InventoryCellController* view) const {
    return !SlotOf(view) && InventoryButtonsHandler::CheckUseButtonActive(view);
}

}  // namespace game
