#pragma once

#include "app/ManagerBase.h"
#include "app/network/BoundCallback.h"
#include "platform/services/Device.h"

#include <functional>
#include <string>
#include <vector>

namespace game {

/// Sells store products. The store takes the money, the game server verifies the purchase
/// ("/transaction_pay"), and the TransactionManager delivers it. It is confirmed to the store once its goods
/// are saved; until then the store hands it over again at every start.
class PaymentsManager : public ManagerBase {
 public:
    using Callback = std::function<void(const std::string&)>;

    void OnAwake() override { InitializeInApp(); }
    void Init(GameManager& manager) override { _manager = &manager; }
    void Dispose() override;

    /// The store is ready.
    bool IsInitialized() const { return _isInitialized; }
    bool IsPaying() const { return !_orders.empty(); }
    Event<> OnInitializedComplete;

    // 0 or empty for an unknown product and until the store is ready.
    double GetItemPrice(std::string_view id) const;
    std::string GetItemPriceCurrencyCode(std::string_view id) const;
    /// The store's own price text.
    std::string GetItemPriceOld(std::string_view id) const;

    /// Calls `complete` with the order id once the server has verified it, or `fail` with the reason. One
    /// purchase at a time.
    void BuyItem(const std::string& id, Callback complete, Callback fail);
    /// BuyItem as the screens use it: the busy overlay is up until the goods are delivered, or gives way to
    /// the failure notice. That does not depend on the caller, whose scene may be gone by then: bind
    /// `delivered` to its lifetime.
    void Checkout(const std::string& id, std::function<void()> delivered);

 private:
    /// A purchase under way. One of an earlier start, or from before a restore, has no callbacks.
    struct Order {
        Store::Purchase purchase;  ///< only the product until the store has sold it
        Callback complete, fail;
    };

    void InitializeInApp();
    const Store::Product* FindProduct(std::string_view id) const;
    void OnPurchaseFailed(const std::string& product, const std::string& reason);
    void ProcessPurchase(const Store::Purchase& purchase);
    Routine Verify(Store::Purchase purchase);
    void Send(const Store::Purchase& purchase);
    void SendAfterUploads(const Store::Purchase& purchase);
    void OnReply(const Store::Purchase& purchase, const std::string& text);
    void Deliver(const Store::Purchase& purchase);
    /// Removes it, so that its callbacks run once.
    Order TakeOrder(std::string_view product, std::string_view id);
    void ReportPayment(const Store::Purchase& purchase) const;
    void ReportConversion(const Store::Purchase& purchase) const;
    void Fail(std::string_view product, std::string_view id, const std::string& error);
    void OnCheckoutDelivered();
    void OnCheckoutFailed();
    void HideBusyOverlay();

    GameManager* _manager = nullptr;  // from Init to Dispose
    Device* _device = nullptr;
    bool _isInitialized = false;
    std::vector<Order> _orders;
    std::function<void()> _delivered;
    CallbackScope _requests;
};

}  // namespace game
