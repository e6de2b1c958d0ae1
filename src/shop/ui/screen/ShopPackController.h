#pragma once

#include "app/purchases/Payment.h"
#include "rules/IRequirementObserver.h"
#include "shop/model/logics/ShopPacksLogicSupervisor.h"
#include "shop/ui/rewards/RewardInfo.h"
#include "shop/ui/screen/ShopPackContainer.h"

namespace game {

class ShopDialogController;
class ShopPackViewDescription;

/// A card on a tab of the shop. Its object is named after its pack.
class ShopPackController : public ControllerBase {
 public:
    virtual void Init(GameManager& manager, ShopDialogController& shop,
                      const ShopPackViewDescription& pack) = 0;
    virtual void Mark(bool) {}
    /// Ticks the pack's timers; called by the tab while it is open.
    virtual void OnUpdate() {}
    /// Opens the purchase dialog, even when the pack cannot be bought.
    virtual void ExternalOpenDialog() {}

    const ShopPackViewDescription& ViewDescription() const { return *_pack; }
    bool IsMarked() const { return _isMarked; }

 protected:
    const ShopPackViewDescription* _pack = nullptr;
    bool _isMarked = false;
};

/// Fills a row, or carries a notice.
class ShopPackEmptyController final : public ShopPackController {
 public:
    void Init(GameManager&, ShopDialogController&, const ShopPackViewDescription& pack) override {
        _pack = &pack;
    }
    void Dispose() override {}
};

/// Base of the cards with a price. It owns the pack's payment and logics.
class ShopPackPricedController : public ShopPackController {
 public:
    void Init(GameManager& manager, ShopDialogController& shop, const ShopPackViewDescription& pack) override;
    void Dispose() override;
    void Mark(bool marked) override;
    void OnUpdate() override;
    void ExternalOpenDialog() override;

 protected:
    virtual ShopPackContainer& Container() = 0;
    /// Starts the logics of an unlocked pack.
    void InitContent();
    virtual void LockContent() {}

    /// What the pack gives now: the prizes of a box change with the player's level.
    std::vector<SingleRewardInfo> Contents() const;

    GameManager* _manager = nullptr;

 private:
    bool IsAvailable() const;
    void DrawPrice();
    void ActionMaked();
    void OnClick();

    ShopDialogController* _shop = nullptr;
    Owned<IPayment> _payment;
    Owned<ShopPacksLogicSupervisor> _supervisor;
};

/// Shows the first thing that the pack gives. Once locked, it stays without logics for the scene.
class ShopPackSmallController final : public ShopPackPricedController {
 public:
    void Read(Fields& fields) override { _container.Read(fields); }
    void Init(GameManager& manager, ShopDialogController& shop, const ShopPackViewDescription& pack) override;

 private:
    ShopPackContainer& Container() override { return _container; }

    ShopPackSmallContainer _container;
};

/// Shows the pack's own picture and description, and unlocks as soon as its requirement passes.
class ShopPackStandardController final : public ShopPackPricedController {
 public:
    void Read(Fields& fields) override { _container.Read(fields); }
    void Init(GameManager& manager, ShopDialogController& shop, const ShopPackViewDescription& pack) override;
    void Dispose() override;

 private:
    ShopPackContainer& Container() override { return _container; }
    void LockContent() override;
    void OnUnlocked(IRequirementObserver&);
    void DetachObserver();

    ShopPackStandardContainer _container;
    Owned<IRequirementObserver> _observer;
};

}  // namespace game
