#pragma once

#include "app/dialogs/ModalDialogController.h"
#include "app/network/BoundCallback.h"
#include "shop/ui/purchase/ShopPackDialogContainer.h"

namespace game {

/// The pop-up of a sale offer, opened by the HUD's sale buttons. It closes when the purchase is delivered.
class SaleDialogController final : public ModalDialogController {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;
    /// Before each Show.
    void Setup(const ShopView& sale, TooltipController* tooltip);

    /// True when the offer was bought.
    Event<bool> OnSalesClose;

 private:
    void OnInit() override;
    void OnHide() override;
    void OnNativeReturn() override { OnBackgroundClick(); }
    void FillRow(SceneObject& row, const std::vector<ShopViewItem>& entries);
    void OnBuyClick();

    Handle<LocalizedLabel> _caption, _description, _ribbonDescription;
    Handle<Image> _image;
    RibbonContainer _ribbon;
    BuyButtonContainer _buyButton;
    Handle<SceneObject> Items1, Items2;  // parents of the slots

    const ShopView* _sale = nullptr;
    Handle<TooltipController> _tooltip;
    bool _saleResult = false;
    CallbackScope _purchase;
};

}  // namespace game
