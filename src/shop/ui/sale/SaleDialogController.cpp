/*
 * Fills the sale pop-up from one ShopView, starts the purchase and reports the outcome when the
 * pop-up closes. Setup stores the sale that OnBuyClick later sends to checkout, so it has to run
 * before a click. The checkout callback records success in _saleResult and hides the dialog, and
 * OnHide passes that flag to the listeners of OnSalesClose.
 */
#include "shop/ui/sale/SaleDialogController.h"

#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "app/purchases/PaymentsManager.h"
#include "platform/base/Log.h"
#include "platform/scene/Fields.h"
#include "shop/model/design/ShopView.h"
#include "shop/ui/sale/SaleItemController.h"

#include <algorithm>

namespace game {

void SaleDialogController::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    fields.Need("caption", _caption);
    fields.Need("description", _description);
    fields.Need("image", _image);
    _ribbon.Read(fields);
    fields.Need("ribbonDescription", _ribbonDescription);
    _buyButton.Read(fields, "buyButton");
    fields.Need("items1", Items1);
    fields.Need("items2", Items2);
}

void SaleDialogController::OnInit() {
    _subscriptions.Add<&SaleDialogController::OnBuyClick>(_buyButton.Button->Clicked, this);
}

void SaleDialogController::Dispose() {
    // The callback bound in OnBuyClick captures this, so its scope is renewed before the dialog is
    // torn down.
    _purchase.Renew();
    _subscriptions.Clear();
    ModalDialogController::Dispose();
}

void SaleDialogController::Setup(const ShopView& sale, TooltipController* tooltip) {
    // Only the address is kept: the sale must live as long as the dialog may use it.
    _sale = &sale;
    _tooltip = tooltip;
    _caption->SetTerm(sale.Name());
    _description->SetTerm(sale.Text());
    _description->Object()->SetActive(!sale.Text().empty());
    ShowSprite(Manager(), *_image, sale.Image());
    _ribbon.Show(sale);
    _ribbonDescription->SetTerm(sale.RibonDescriptionText());
    // The text beside the ribbon needs a ribbon to belong to, so it stays hidden when either of
    // the two texts is empty.
    _ribbonDescription->Object()->SetActive(!sale.RibbonText().empty() &&
                                            !sale.RibonDescriptionText().empty());
    FillRow(*Items1, sale.Items1());
    FillRow(*Items2, sale.Items2());
    _buyButton.SetPrice(Manager(), "",
                        Manager().PaymentsManager->GetItemPriceOld(sale.GetShopId(*Manager().Player())));
    // Without this reset, closing the next offer unbought would still report the earlier purchase.
    _saleResult = false;
}

void SaleDialogController::FillRow(SceneObject& row, const std::vector<ShopViewItem>& entries) {
    // Dispose deactivates a slot, so the search has to include inactive ones or slots freed
    // earlier would never be found again.
    const auto slots = row.FindAllBelow<SaleItemController>(Inactive::Include);
    for (SaleItemController* slot : slots) slot->Dispose();
    for (const ShopViewItem& entry : entries) {
        // Takes the first unused slot of the same kind; Init then marks it as used for the next
        // entry. With two "item" slots, a third "item" entry finds none and is left out.
        const auto free = std::ranges::find_if(
            slots, [&](const auto* it) { return it->Type == entry.Kind && !it->Inited(); });
        if (free != slots.end()) (*free)->Init(Manager(), entry, _tooltip.Get());
    }
    row.SetActive(!entries.empty());
}

void SaleDialogController::OnBuyClick() {
    if (!IsReady()) return;
    PlayClick();
    const std::string& product = _sale->GetShopId(*Manager().Player());
    Log(product);
    Manager().PaymentsManager->Checkout(product, _purchase.Bind([this] {
        // Set before Hide, because OnHide reads the flag to report the result.
        _saleResult = true;
        Hide();
    }));
}

void SaleDialogController::OnHide() {
    if (_tooltip) _tooltip->Hide();
    _purchase.Renew();
    OnSalesClose.Raise(_saleResult);
}

}  // namespace game
