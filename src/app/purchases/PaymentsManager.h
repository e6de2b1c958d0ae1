#pragma once

#include "app/ManagerBase.h"
#include "app/network/BoundCallback.h"
#include "platform/services/Device.h"

#include <functional>
#include <string>

namespace game {

/// Sells store products. The store takes the money, the game server verifies the purchase
/// ("/transaction_pay"), and only then is it confirmed to the store and handed to the TransactionManager,
/// which delivers it. An unconfirmed purchase comes back from the store at the next start.
class PaymentsManager : public ManagerBase {
 public:
    using Callback = std::function<void(const std::string&)>;

    void OnAwake() override { InitializeInApp(); }
    void Init(GameManager& manager) override { _manager = &manager; }
    void Dispose() override;

    /// The store is ready.
    bool IsInitialized() const { return _isInitialized; }
    bool IsPaying() const { return _isPaying; }
    Event<> OnInitializedComplete;

    // 0 or empty for an unknown product and until the store is ready.
    double GetItemPrice(std::string_view id) const;
    std::string GetItemPriceCurrencyCode(std::string_view id) const;
    /// The store's own price text.
    std::string GetItemPriceOld(std::string_view id) const;

    /// Calls `complete` with the order id once the server has verified it, or `fail` with the reason.
    void BuyItem(const std::string& id, Callback complete, Callback fail);
    /// BuyItem as the screens use it: the busy overlay is up until the goods are delivered, or gives way to
    /// the failure notice. That does not depend on the caller, whose scene may be gone by then: bind
    /// `delivered` to its lifetime.
    void Checkout(const std::string& id, std::function<void()> delivered);

 private:
    void InitializeInApp();
    const Store::Product* FindProduct(std::string_view id) const;
    void OnPurchaseFailed(const std::string& product, const std::string& reason);
    void ProcessPurchase(const Store::Purchase& purchase);
    Routine Verify(Store::Purchase purchase);
    void Send(const Store::Purchase& purchase);
    void OnReply(const Store::Purchase& purchase, const std::string& text);
    void Deliver(const Store::Purchase& purchase);
    void ReportPayment(const Store::Purchase& purchase) const;
    void ReportConversion(const Store::Purchase& purchase) const;
    void Fail(const std::string& error);
    void OnCheckoutDelivered();
    void OnCheckoutFailed();
    void HideBusyOverlay();

    GameManager* _manager = nullptr;  // from Init to Dispose
    Device* _device = nullptr;
    bool _isInitialized = false;
    bool _isPaying = false;
    Callback _complete, _fail;
    std::function<void()> _delivered;
    CallbackScope _requests;
};

}  // namespace game
