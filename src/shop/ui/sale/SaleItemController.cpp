/*
 * Shows one content entry in a slot of the sale pop-up. Init sets _item and Dispose clears it, and
 * this pointer alone decides whether the slot counts as taken and whether a press opens a tooltip.
 */
#include "shop/ui/sale/SaleItemController.h"

#include "app/dialogs/DialogHelpers.h"
#include "platform/scene/Fields.h"
#include "shop/model/design/ShopView.h"

namespace game {

void SaleItemController::Read(Fields& fields) {
    fields.Get("type", Type);
    fields.Need("icon", _container.Icon);
    fields.Get("count", _container.Count);
}

void SaleItemController::Init(GameManager& manager, const ShopViewItem& item, TooltipController* tooltip) {
    // Points into the caller's entry, which must outlive its use here.
    _item = &item;
    _tooltip = tooltip;
    if (_container.Count) _container.Count->SetText(item.Count);
    if (item.Kind == "item") ShowSprite(manager, *_container.Icon, item.Sprite);
    Object()->SetActive(true);
}

void SaleItemController::Dispose() {
    // Makes Inited() false, so that SaleDialogController::FillRow can hand the slot out again.
    _item = nullptr;
    Object()->SetActive(false);
}

void SaleItemController::OnPointerDown(PointerEvent&) {
    if (_item)
        ShowTooltip(_tooltip.Get(), *Object(), {0.5f, 0}, *_item,
                    {"mony", "food", "spears", "resources", "energy"});
}

void SaleItemController::OnPointerUp(PointerEvent&) {
    if (_tooltip) _tooltip->HideOnceRead();
}

}  // namespace game
