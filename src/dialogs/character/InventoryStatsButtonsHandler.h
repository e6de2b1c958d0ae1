#pragma once

#include "dialogs/grid/InventoryButtonsHandler.h"

namespace game {

/// In the character dialog a double tap, or a drop on the preview, puts an item on; a double tap on an
/// equipment cell takes it off.
class InventoryStatsButtonsHandler final : public InventoryButtonsHandler {
 public:
    using InventoryButtonsHandler::InventoryButtonsHandler;

 private:
    void OnDoubleClick(InventoryCellController& view) override;
    void OnDragEnd(InventoryCellController& view) override;
};

}  // namespace game
