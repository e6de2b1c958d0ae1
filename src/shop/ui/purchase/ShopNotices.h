#pragma once

#include "app/dialogs/ModalDialogController.h"
#include "app/purchases/Payment.h"
#include "shop/ui/purchase/ShopPackDialogContainer.h"

namespace game {

/// Confirmation notice for a completed purchase.
class ShopResultDialogController final : public ModalDialogController {
 public:
    void Read(Fields& fields) override;
    /// An empty term gives the general text.
    void SetText(std::string_view resultTerm);

 private:
    void OnNativeReturn() override { OnBackgroundClick(); }

    Handle<LocalizedLabel> _description;
};

struct ShopPackCoinDialogContainer {
    Handle<Label> RewardAmount;
    BuyButtonContainer BuyButton;
};

/// Offers one money pack to a player who is short of silver.
class ShopPackCoinDialogController final : public ModalDialogController {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;
    void Setup(double moneyAmount, Owned<IPayment> payment);

 private:
    void OnInit() override;
    void OnNativeReturn() override { CallBackgroundButtonClick(); }
    void DrawPrice();
    void OnBuyClick();
    void ReleasePayment();

    ShopPackCoinDialogContainer _container;
    Owned<IPayment> _payment;
};

/// Base of the notices that open by themselves when a store product of their category is delivered. No
/// overlay set holds one: the shops show their own results.
class PurchaseCompleteDialog : public ModalDialogController {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;
    /// False for an offer of another category.
    virtual bool Setup(const ShopView& shopView) = 0;

 protected:
    Handle<Label> PackNameLabel;
    Handle<Image> PackIcon;

 private:
    void OnInit() override;
    void OnNativeReturn() override { OnBackgroundButtonClick(); }
    void OnReward(const std::string& productId);
};

class PurchaseMoneyCompleteDialog final : public PurchaseCompleteDialog {
 public:
    bool Setup(const ShopView& shopView) override;
};

/// For a pack (PurchasePackCompleteDialog).
class PurchasePuckCompleteDialog final : public PurchaseCompleteDialog {
 public:
    bool Setup(const ShopView& shopView) override;
};

}  // namespace game
