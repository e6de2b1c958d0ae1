/*
 * Takes a store purchase from the order to the delivered goods, with the game server verifying it
 * in between. BuyItem queues an order without a number; the store's Bought event supplies the
 * number and starts Verify, and the request is repeated until the server accepts or rejects the
 * order. Deliver then hands over the goods and confirms the purchase to the store. Orders outlive
 * the player they began with: Dispose drops their callbacks and has the numbered ones verified
 * again when the next player is there.
 */
#include "app/purchases/PaymentsManager.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/ModalDialogsManager.h"
#include "app/dialogs/notices/ActionInProgressDialog.h"
#include "app/network/Reply.h"
#include "app/network/RequestManager.h"
#include "app/purchases/TransactionManager.h"
#include "app/save/CryptoManager.h"
#include "app/services/AnalyticsManager.h"
#include "platform/base/Log.h"
#include "platform/base/Math.h"
#include "platform/base/text/FillText.h"
#include "platform/resources/Resources.h"
#include "platform/scene/World.h"
#include "world/player/Player.h"

#include <algorithm>
#include <cctype>

namespace game {

namespace {

constexpr float ResendDelay = 1;  // seconds

std::string ToLower(std::string text) {
    // The parameter is unsigned because std::tolower is undefined for the negative values a plain
    // char can hold.
    std::ranges::transform(text, text.begin(), [](unsigned char c) { return std::tolower(c); });
    return text;
}

}  // namespace

void PaymentsManager::InitializeInApp() {
    _device = GetWorld().Single<GameServices>().device;
    Store& store = *_device->store;
    // The handlers are in place before Start, so nothing the store reports from then on is missed.
    store.Ready.Add(this, [this] {
        _isInitialized = true;
        OnInitializedComplete.Raise();
    });
    store.NotReady.Add(
        this, [](const std::string& reason) { LogWarning("the store is not available: " + reason); });
    store.Bought.Add<&PaymentsManager::ProcessPurchase>(this);
    store.Refused.Add<&PaymentsManager::OnPurchaseFailed>(this);
    if (const auto products = Resources::Text("payments/transactions_list.json"))
        store.Start(ParseJson(*products).AsNode());
}

// A purchase under way goes on with the next player: the store keeps it, but hands it over only at a start.
void PaymentsManager::Dispose() {
    if (!_manager) return;
    // This and hiding the overlay still need _manager, which is therefore cleared further down.
    _manager->TransactionManager->OnUseComplete.Remove<&PaymentsManager::OnCheckoutDelivered>(this);
    HideBusyOverlay();
    _requests.Renew();
    // Has to come before the loop below, or it would stop the routines started there as well.
    StopRoutines();
    _delivered = nullptr;
    _manager = nullptr;
    for (Order& order : _orders) {
        order.complete = order.fail = nullptr;
        // An order without a number is still with the store, and ProcessPurchase will start its
        // check. Verify waits for a frame before it does anything, so it cannot disturb this loop.
        if (!order.purchase.order.empty()) StartRoutine(Verify(order.purchase));
    }
}

const Store::Product* PaymentsManager::FindProduct(std::string_view id) const {
    return _isInitialized ? _device->store->Find(id) : nullptr;
}

double PaymentsManager::GetItemPrice(std::string_view id) const {
    const Store::Product* product = FindProduct(id);
    return product ? product->price : 0;
}

std::string PaymentsManager::GetItemPriceCurrencyCode(std::string_view id) const {
    const Store::Product* product = FindProduct(id);
    return product ? product->currency : "";
}

std::string PaymentsManager::GetItemPriceOld(std::string_view id) const {
    const Store::Product* product = FindProduct(id);
    // The store's own text, such as "$4.99", where GetItemPrice gives the number 4.99.
    return product ? product->priceText : "";
}

void PaymentsManager::BuyItem(const std::string& id, Callback complete, Callback fail) {
    if (!_manager) return;
    // These refusals call fail before BuyItem returns and without testing it, so it must be
    // callable. When there is no manager, neither callback runs.
    if (IsPaying()) return fail("error_already_paying");
    if (!_isInitialized) return fail("not_initialized");
    if (!FindProduct(id)) return fail("not_found_player");
    // Queued before Buy, so that a store answering within the call finds the order. The empty
    // number marks it as not yet handed over.
    _orders.push_back({{id, "", ""}, std::move(complete), std::move(fail)});
    _device->store->Buy(id, _manager->Player()->Uid());
}

PaymentsManager::Order PaymentsManager::TakeOrder(std::string_view product, std::string_view id) {
    const auto order = std::ranges::find_if(
        _orders, [&](const Order& it) { return it.purchase.product == product && it.purchase.order == id; });
    if (order == _orders.end()) return {};
    // The order leaves the list before its callback runs, so the callback is free to change the
    // list. An unknown order gives an empty one, whose callbacks the callers test for.
    Order taken = std::move(*order);
    _orders.erase(order);
    return taken;
}

void PaymentsManager::Fail(std::string_view product, std::string_view id, const std::string& error) {
    if (const Order order = TakeOrder(product, id); order.fail) order.fail(error);
}

void PaymentsManager::OnPurchaseFailed(const std::string& product, const std::string& reason) {
    Log(FillText("the purchase of {0} failed: {1}", product, reason));
    // A refused purchase has no number yet, hence the empty one. The store's reason goes to the
    // log only.
    Fail(product, "", "cancel_purchase");
}

void PaymentsManager::ProcessPurchase(const Store::Purchase& purchase) {
    // The order {"test_silver", ""} becomes {"test_silver", "order-1"} and keeps its callbacks. A
    // purchase left from an earlier run has no order waiting and gets one without callbacks.
    Order order = TakeOrder(purchase.product, "");
    order.purchase = purchase;
    _orders.push_back(std::move(order));
    StartRoutine(Verify(purchase));
}

Routine PaymentsManager::Verify(Store::Purchase purchase) {
    // The purchase is passed by value because the routine outlives the caller's reference. The
    // wait may span a change of player, when _manager is null for a while.
    do {
        co_await EndOfFrame{};
    } while (!_manager || !_manager->Player() || _manager->UrlServer().empty());
    // Never log the receipt: it is the proof of purchase.
    Log(FillText("verifying the purchase of {0}, order {1}", purchase.product, purchase.order));
    Send(purchase);
}

void PaymentsManager::Send(const Store::Purchase& purchase) {
    // The first attempt and repeats after a missing reply do not queue behind a save upload;
    // SendAfterUploads alone does.
    _manager->RequestManager->ClearSaveRequest();
    SendAfterUploads(purchase);
}

void PaymentsManager::SendAfterUploads(const Store::Purchase& purchase) {
    // The reply is bound to _requests, so Dispose cuts it off and it cannot reach the next player.
    _manager->RequestManager->SendPostRequest(
        ResendDelay, _manager->UrlServer(), "/transaction_pay",
        {{"payload", Reply(purchase.receipt).Text("Payload")},
         {"item", purchase.product},
         {"order", purchase.order}},
        _requests.Bind([this, purchase](const std::string& text) { OnReply(purchase, text); }), nullptr,
        true);
}

// Resends have no limit: the player has paid.
void PaymentsManager::OnReply(const Store::Purchase& purchase, const std::string& text) {
    // The goods would be lost with the progress that is being replaced. Dispose asks again for the next
    // player.
    if (_manager->CryptoManager->IsRestoring()) return;
    const Reply reply(text);
    // No readable reply, or a "missing" error, says nothing about the order, so the same request
    // goes out again.
    if (!reply.Node() || reply.Text("error") == "missing") return Send(purchase);

    const std::string result = ToLower(reply.Text("result"));
    const bool isVerified = result == "ok" || result == "already_exists";  // the first reply may be lost
    // Reporting comes before Deliver because ReportConversion recognises a first purchase by a
    // transaction count of 0. It is guarded so that a failed report does not hold up the goods.
    if (isVerified) Guarded("reporting a payment", [&] { ReportPayment(purchase); });
    // Only the first acceptance counts as a conversion; a repeated request gets "already_exists"
    // and reports the payment alone.
    if (result == "ok") Guarded("reporting a conversion", [&] { ReportConversion(purchase); });
    if (isVerified) return Deliver(purchase);
    // An error of the server's own may last for hours: the player's progress has to reach it all the same.
    if (result != "bad_order") return SendAfterUploads(purchase);
    // The rejection is final. Confirming the order keeps the store from handing it over again at
    // the next start.
    _device->store->Confirm(purchase.order);
    Fail(purchase.product, purchase.order, result);
}

void PaymentsManager::Deliver(const Store::Purchase& purchase) {
    // The callback runs before the transaction is used, because Checkout subscribes to
    // OnUseComplete in it and would otherwise miss the event.
    if (const Order order = TakeOrder(purchase.product, purchase.order); order.complete)
        Guarded("a purchase callback", [&] { order.complete(purchase.order); });
    _manager->TransactionManager->AddTransaction(purchase.product, purchase.order,
                                                 TruncateToInt(_manager->TsNow().Now()));
    // On false the purchase stays unconfirmed, so the store still has it to hand over at a later
    // start.
    if (_manager->TransactionManager->UseAllUnusedTransaction()) _device->store->Confirm(purchase.order);
}

void PaymentsManager::ReportPayment(const Store::Purchase& purchase) const {
    const NodePtr payment = JsonNode::Make();
    payment->Set("order", purchase.order);
    payment->Set("price", GetItemPrice(purchase.product));
    payment->Set("product", purchase.product);
    payment->Set("currency", GetItemPriceCurrencyCode(purchase.product));
    _device->analytics->Send("real_payment", payment);
}

void PaymentsManager::ReportConversion(const Store::Purchase& purchase) const {
    const double price = GetItemPrice(purchase.product);
    const std::string currency = GetItemPriceCurrencyCode(purchase.product);
    const NodePtr event = JsonNode::Make();
    event->Set("currency", currency);
    event->Set("revenue", ToText(price));
    event->Set("quantity", "1");
    _device->attribution->Send("purchase", event);
    if (_manager->Player()->TransactionsCount() == 0) _manager->AnalyticsManager->SendPayingConversionEvent();
    _manager->AnalyticsManager->SendFacebookLogPurchase(static_cast<float>(price), currency, nullptr);
}

void PaymentsManager::Checkout(const std::string& id, std::function<void()> delivered) {
    if (!_manager) return;
    // Shown before BuyItem, which may refuse at once and hide the overlay again through
    // OnCheckoutFailed.
    _manager->ModalDialogsManager->ActionInProgressDialog->Show();
    const auto onBought = [this, delivered = std::move(delivered)](const std::string&) {
        // Verified is not yet delivered: the caller hears of it only when OnUseComplete is raised.
        _delivered = delivered;
        _manager->TransactionManager->OnUseComplete.Add<&PaymentsManager::OnCheckoutDelivered>(this);
    };
    BuyItem(id, onBought, [this](const std::string&) { OnCheckoutFailed(); });
}

void PaymentsManager::OnCheckoutDelivered() {
    _manager->TransactionManager->OnUseComplete.Remove<&PaymentsManager::OnCheckoutDelivered>(this);
    HideBusyOverlay();
    // The member is emptied before the call, so the callback can begin another checkout without
    // its own being overwritten.
    if (const auto delivered = std::exchange(_delivered, nullptr)) delivered();
}

void PaymentsManager::OnCheckoutFailed() {
    HideBusyOverlay();
    _manager->ModalDialogsManager->Tell("ui_purchase_failed_title", "ui_purchase_failed_text");
}

void PaymentsManager::HideBusyOverlay() {
    ActionInProgressDialog& overlay = *_manager->ModalDialogsManager->ActionInProgressDialog;
    // Dispose gets here without a checkout under way too, when there is nothing to hide.
    if (overlay.IsShow()) overlay.Hide();
}

}  // namespace game
