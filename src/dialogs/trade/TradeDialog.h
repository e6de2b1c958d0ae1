#pragma once

#include "dialogs/frame/InventoryDialog.h"
#include "dialogs/trade/TradeItemController.h"

namespace game {

/// The dialog "trade": a row for each offer of the visiting trader. The player drags goods into the price
/// cells; one button makes every trade that is ready, once each. Goods left in a cell stay there.
class TradeDialog final : public InventoryDialog {
 private:
    void OnInit() override;
    SceneObject& Panel() const override { return *Ui().TradeContainer->Root; }
    void OnOpen() override;
    void OnClose() override;
    Owned<InventoryButtonsHandler> CreateButtonsHandler() override;

    void Refresh();
    void OnDragBegin();
    void OnTradeClick();
    void OnTraderLeft();

    std::vector<TradeItemController> _items;  // of the slots with an offer
    std::string_view _greeting;
};

}  // namespace game
