#pragma once

#include "app/dialogs/ModalDialogController.h"
#include "app/purchases/Payment.h"
#include "shop/model/logics/ShopPacksLogicSupervisor.h"
#include "shop/ui/purchase/ShopPackDialogContainer.h"
#include "shop/ui/rewards/ShopPackDialogItemController.h"

namespace game {

class IPrice;
class MoneyPacks;
class ShopPackViewDescription;

/// Base of the overlays that describe a pack and buy it. A player who is short of silver is offered the
/// smallest money pack that would be enough.
class ShopPackDialogController : public ModalDialogController {
 public:
    void InitInScene(GameManager& manager, ISceneController* scene) override;
    void Dispose() override;
    void OnFrame() override;

    /// Called by the pack's card before each Show. The card keeps owning the payment.
    void Setup(const std::vector<SingleRewardInfo>& rewardInfo, IPayment& payment, bool isMarked,
               const ShopPackViewDescription& pack, const MoneyPacks& moneyPacks);

 protected:
    virtual ShopPackDialogContainer& Container() = 0;
    virtual void DrawContents(const std::vector<SingleRewardInfo>& rewardInfo);
    /// Also enables the buttons of what can be bought now.
    virtual void DrawPrice();
    virtual void SetLocked(bool) {}
    const std::string& LockTerm() const;
    void OnInit() override;
    /// Runs `pay` when the player can afford the action.
    void Buy(const ActionDescription& action, const std::function<void()>& pay);

    const ShopPackViewDescription* _pack = nullptr;
    Handle<IPayment> _payment;
    ShopPackDialogItemController::Cells _cells;
    Handle<TooltipController> _tooltip;

 private:
    void OnHide() override;
    void OnHidden() override { OnHide(); }
    void OnNativeReturn() override { OnBackgroundClick(); }

    void InitContent();
    void ReleaseSupervisor();
    void OnStateChanged();
    void OnBuyClick();
    void ShowSuitableMoneyTransaction(const IPrice& price);
    void OnComplete();

    const MoneyPacks* _moneyPacks = nullptr;
    Owned<ShopPacksLogicSupervisor> _supervisor;
    bool _isUnlocked = false;
    Subscriptions _completion;
};

class ShopPackSmallDialogController final : public ShopPackDialogController {
 public:
    void Read(Fields& fields) override;

 private:
    ShopPackDialogContainer& Container() override { return _container; }

    ShopPackSmallDialogContainer _container;
};

class ShopPackStandardDialogController final : public ShopPackDialogController {
 public:
    void Read(Fields& fields) override;

 private:
    ShopPackDialogContainer& Container() override { return _container; }
    void DrawContents(const std::vector<SingleRewardInfo>& rewardInfo) override;
    void SetLocked(bool locked) override { _container.SetLocked(locked, LockTerm()); }

    ShopPackStandardDialogContainer _container;
};

/// Sells one box or several, so its payment is a "multiple" one. The pack's "dialog_description_args" are
/// the term above the prizes and the captions of the two buttons.
class ShopPackGachaDialogController final : public ShopPackDialogController {
 public:
    void Read(Fields& fields) override;

 private:
    ShopPackDialogContainer& Container() override { return _container; }
    void OnInit() override;
    void DrawContents(const std::vector<SingleRewardInfo>& rewardInfo) override;
    void DrawPrice() override;
    void SetLocked(bool locked) override { _container.SetLocked(locked, LockTerm()); }
    IMultiplePayment& MultiplePayment() const { return dynamic_cast<IMultiplePayment&>(*_payment); }
    void OnMultiplyBuyClick();

    ShopPackGachaDialogContainer _container;
};

}  // namespace game
