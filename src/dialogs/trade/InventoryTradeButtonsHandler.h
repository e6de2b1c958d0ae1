#pragma once

#include "dialogs/grid/InventoryButtonsHandler.h"

#include <map>

namespace game {

class PlayerTraderItemModel;

/// In the trade dialog a price cell takes only the item that its slot asks for, and what lies there cannot be
/// split or used.
class InventoryTradeButtonsHandler final : public InventoryButtonsHandler {
 public:
    using PriceCells = std::map<const IInventoryCell*, const PlayerTraderItemModel*>;

    InventoryTradeButtonsHandler(GameManager& manager, ISceneController& scene,
                                 InventoryUiController& inventoryUi, PriceCells priceStacks);

 private:
    void OnDrop(InventoryCellController& source, InventoryCellController& target) override;
    void UpdateSplitButton(const InventoryCellController* view) override;
    bool CheckUseButtonActive(const InventoryCellController* view) const override;

    /// Null unless the view shows a price cell.
    const PlayerTraderItemModel* SlotOf(const InventoryCellController* view) const;

    PriceCells _priceStacks;
};

}  // namespace game
