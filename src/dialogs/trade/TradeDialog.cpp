/*
 * Runs the trade screen. OnOpen builds a TradeItemController for each trader slot with a valid
 * offer, and CreateButtonsHandler maps their price cells to slots for the drop rules, so it has to
 * run after _items is filled. Refresh recomputes the row marks, the trade button and the message;
 * inventory changes, the end of a drag and a click on the trade button all lead to it. OnClose
 * releases the rows and leaves _items empty.
 */
#include "dialogs/trade/TradeDialog.h"

#include "actors/CharacterModel.h"
#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "app/dialogs/DialogsController.h"
#include "app/services/AnalyticsManager.h"
#include "dialogs/common/Repeater.h"
#include "dialogs/grid/InventoryViewModel.h"
#include "dialogs/trade/InventoryTradeButtonsHandler.h"
#include "inventory/Inventories.h"
#include "inventory/trade/PlayerTraderModel.h"
#include "platform/base/random/Random.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {
namespace {

constexpr std::string_view MessageList[] = {"ui_inventory_trader_message_1"};
constexpr std::string_view TradeNothingKey = "ui_inventory_trader_message_no";
constexpr std::string_view BagFullKey = "ui_notify_inventory_is_full";

}  // namespace

void TradeDialog::OnInit() {
    SetDialogId("trade");
    _whileAlive.Add<&TradeDialog::OnTradeClick>(Ui().TradeContainer->TradeButton->Clicked, this);
}

void TradeDialog::OnOpen() {
    const auto& slots = Manager().Player()->PlayerTraderModel().Items();
    const auto rows = ViewsBelow<TradeRowContainer>(Panel());
    const size_t count = ClampToViews(slots.size(), rows.size(), "trader slots");
    for (size_t i = 0; i < rows.size(); ++i) {
        // The index test comes first because slots[i] may not exist past count: with 2 slots and 3
        // rows, row 2 is hidden without reading a slot. A slot without an offer hides its own row,
        // and later slots keep theirs.
        const bool hasOffer = i < count && !slots[i]->RecipeId().empty() && slots[i]->CheckTraderInfo();
        rows[i]->Object()->SetActive(hasOffer);
        if (!hasOffer) continue;
        // Passes the slot's own index, not its place in _items, because the index also selects the
        // price cell. If slot 0 has no offer, slot 1 becomes _items[0] but still gets index 1.
        _items.emplace_back(Manager(), ViewModel(), *slots[i], static_cast<int>(i), *rows[i]);
        _whileShown.Add<&TradeDialog::Refresh>(slots[i]->Inventories()->InventoryChanged, this);
        _whileShown.Add<&TradeDialog::OnTraderLeft>(slots[i]->TraderChanged, this);
    }
    _whileShown.Add<&TradeDialog::Refresh>(Character().Inventories().InventoryChanged, this);
    _whileShown.Add<&TradeDialog::OnDragBegin>(ViewModel().CurrentDragBegin.Selected, this);
    _whileShown.Add<&TradeDialog::Refresh>(ViewModel().CurrentDragEnd.Selected, this);

    // Picked once for each opening, so that a Refresh does not swap the greeting. The view stays
    // valid because it points into a constant list.
    _greeting = Random::Shared().Pick(MessageList);
    Refresh();
}

void TradeDialog::OnClose() {
    // The exchange empties _items before the first Dispose, so code that a Dispose sets off finds
    // no half-released rows. The loop keeps the old vector alive until it ends.
    for (TradeItemController& item : std::exchange(_items, {})) item.Dispose();
}

Owned<InventoryButtonsHandler> TradeDialog::CreateButtonsHandler() {
    InventoryTradeButtonsHandler::PriceCells priceCells;
    for (const TradeItemController& item : _items) priceCells[&item.PriceCell()] = &item.Slot();
    return MakeOwned<InventoryTradeButtonsHandler>(Manager(), Scene(), *InventoryUiController,
                                                   std::move(priceCells));
}

void TradeDialog::Refresh() {
    if (!IsShow()) return;  // the slots may be empty by now
    bool anyLeft = false, anyPaid = false, anyReady = false;
    for (const TradeItemController& item : _items) {
        item.UpdateInfo();
        const bool isLeft = item.Slot().CheckTradeCount();
        const bool isReady = item.Slot().CheckTrade(Manager().Player());
        item.Row().EnableArrow->SetEnabled(isReady);
        item.Row().SoldImage->SetEnabled(!isLeft);
        anyLeft |= isLeft;
        // A sold-out slot does not count as paid, even if goods that match its price still lie in
        // the cell.
        anyPaid |= isLeft && item.Slot().CheckPrice();
        anyReady |= isReady;
    }
    Ui().TradeContainer->TradeButton->SetInteractable(anyReady);
    // With one slot sold out and another paid but not tradable, anyLeft and anyPaid are true and
    // anyReady is false, so the full bag is named. Once one trade is ready the greeting returns.
    // With no rows at all, anyLeft stays false and the first message is shown.
    Ui().TradeContainer->TraderMessageLabel->SetText(TextHelper::Translate(!anyLeft ? TradeNothingKey
                                                                           : anyPaid && !anyReady
                                                                               ? BagFullKey
                                                                               : _greeting));
}

/// The picture of the wanted item covers its price cell and would take the drop.
void TradeDialog::OnDragBegin() {
    // The block lasts for one drag: CurrentDragEnd runs Refresh, where UpdateInfo sets hit testing
    // again according to whether the cell is empty.
    for (const TradeItemController& item : _items)
        item.Row().PriceInfoController->Container.CanvasGroup->SetHitTestable(false);
}

void TradeDialog::OnTradeClick() {
    for (const TradeItemController& item : _items) {
        // Asked anew for each slot right before its trade, because the trades before it may have
        // changed what the player can take.
        if (!item.Slot().CheckTrade(Manager().Player())) continue;
        item.Slot().Trade(Manager().Player());
        Manager().AnalyticsManager->SendTraderBuy();
    }
    Refresh();
}

/// The map event can end while the dialog is open, and takes the price cells along.
void TradeDialog::OnTraderLeft() { Dialogs().HideDialog(); }

}  // namespace game
