/*
 * Ties one trader slot to one row of the dialog: a working price cell, a picture of the wanted
 * item over it and a picture of the product. The constructor binds the three widgets and Dispose
 * releases them. The controller keeps references to the slot and the row, so both must outlive it.
 * UpdateInfo derives the price text from what lies in the cell at that moment, so it has to be
 * called after each change; TradeDialog does so from Refresh.
 */
#include "dialogs/trade/TradeItemController.h"

#include "app/dialogs/DialogHelpers.h"
#include "dialogs/grid/InventoryCellController.h"
#include "dialogs/grid/InventoryViewModel.h"
#include "inventory/trade/PlayerTraderModel.h"
#include "inventory/trade/TraderDescriptions.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/base/text/FillText.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "ui/TextHelper.h"

namespace game {

void TraderInfoController::Read(Fields& fields) {
    fields.Need("icon", Container.SlotIcon);
    fields.Need("amountLabel", Container.Amountlabel);
    fields.Need("group", Container.CanvasGroup);
}

void TraderInfoController::Init(GameManager& manager, InventoryViewModel& viewModel,
                                const InventoryStackView& itemView, std::string_view amountText) {
    InitTooltip(viewModel.ShowTooltip, 60);
    SetTooltipItem(&itemView);
    ShowSprite(manager, *Container.SlotIcon, itemView.Sprite());
    SetAmount(amountText);
}

void TraderInfoController::SetAmount(std::string_view text) { Container.Amountlabel->SetText(text); }

void TraderInfoController::SetActive(bool state) {
    // Icon and hit testing change together, since a hidden picture that still took the pointer
    // would block the cell beneath it. The amount label is left alone, so the price stays readable
    // over a filled cell.
    Container.SlotIcon->SetEnabled(state);
    Container.CanvasGroup->SetHitTestable(state);
}

void TradeRowContainer::Read(Fields& fields) {
    fields.Need("priceCell", PriceCell);
    fields.Need("priceInfo", PriceInfoController);
    fields.Need("productInfo", ProductInfoController);
    fields.Need("arrow", EnableArrow);
    fields.Need("sold", SoldImage);
}

void TradeContainer::Read(Fields& fields) {
    Root = Object();
    fields.Need("messageLabel", TraderMessageLabel);
    fields.Need("tradeButton", TradeButton);
}

TradeItemController::TradeItemController(GameManager& manager, InventoryViewModel& viewModel,
                                         PlayerTraderItemModel& slot, int index, TradeRowContainer& row)
    : _slot(slot), _row(row) {
    // Price and reward must both be present here. TradeDialog builds a row only for a slot that
    // has a recipe id and passes CheckTraderInfo.
    const TradeGoods& price = slot.RecipePrice().value();
    const TradeGoods& product = slot.RecipeReward().value();
    // Slot i pays through cell i of its own inventory; a smaller inventory uses its last cell.
    const int cell = std::min(index, static_cast<int>(slot.InventoryCells()->size()) - 1);
    // With 2 cells, slots 0 and 1 use cells 0 and 1, and slot 2 uses cell 1 of its own inventory.
    row.PriceCell->Bind(manager, viewModel, *slot.Inventories(), slot.TraderItem()->InventoryIndex(), cell);
    row.PriceCell->SetWantedItem(price.stackId);
    row.PriceInfoController->Init(manager, viewModel, ItemView(manager, price.stackId),
                                  std::to_string(price.amount));
    row.ProductInfoController->Init(manager, viewModel, ItemView(manager, product.stackId),
                                    std::to_string(product.amount));
}

void TradeItemController::Dispose() {
    _row.PriceInfoController->Dispose();
    _row.ProductInfoController->Dispose();
    _row.PriceCell->Dispose();
}

IInventoryCell& TradeItemController::PriceCell() const { return _row.PriceCell->Cell(); }

void TradeItemController::UpdateInfo() const {
    const TradeGoods& price = _slot.RecipePrice().value();
    const IInventoryStack* stack = PriceCell().Stack();
    // A stack of another item counts as nothing paid, however large it is.
    const bool isMatch = stack && stack->Id() == price.stackId;
    const int have = isMatch ? stack->GetAmount() : 0;
    // The match is tested as well as the amount, so the price reads as short whenever the wanted
    // item is absent.
    const bool isShort = !isMatch || have < price.amount;
    // For a price of 5, a matching stack of 3 fills NotEnoughStr with 3 and 5, and a stack of 5
    // fills EnoughStr with 5 and 5. A sold-out slot shows the sold text whatever lies in the cell.
    _row.PriceInfoController->SetAmount(_slot.CheckTradeCount()
                                            ? FillText(isShort ? NotEnoughStr : EnoughStr, have, price.amount)
                                            : TextHelper::Translate("shop_sold"));
    // Any stack hides the picture, even one of the wrong item, because the picture would cover it.
    // For an empty cell this also turns hit testing back on after a drag.
    _row.PriceInfoController->SetActive(!stack);
}

}  // namespace game
