#include "app/purchases/PaymentsManager.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/ModalDialogsManager.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/dialogs/notices/ActionInProgressDialog.h"
#include "app/dialogs/notices/ShowMessageNotifyDialog.h"
#include "app/network/Reply.h"
#include "app/network/RequestManager.h"
#include "app/purchases/TransactionManager.h"
#include "app/services/AnalyticsManager.h"
#include "platform/base/Log.h"
#include "platform/base/Math.h"
#include "platform/base/text/FillText.h"
#include "platform/resources/Resources.h"
#include "platform/scene/World.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

#include <algorithm>
#include <cctype>

namespace game {

namespace {

constexpr float ResendDelay = 1;  // seconds

std::string ToLower(std::string text) {
    std::ranges::transform(text, text.begin(), [](unsigned char c) { return std::tolower(c); });
    return text;
}

}  // namespace

void PaymentsManager::InitializeInApp() {
    _device = GetWorld().Single<GameServices>().device;
    Store& store = *_device->store;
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

// A purchase under way stays unconfirmed, so the store hands it over again at the next start.
void PaymentsManager::Dispose() {
    if (!_manager) return;
    _manager->TransactionManager->OnUseComplete.Remove<&PaymentsManager::OnCheckoutDelivered>(this);
    HideBusyOverlay();
    _requests.Renew();
    _isPaying = false;
    _complete = _fail = nullptr;
    _delivered = nullptr;
    _manager = nullptr;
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
    return product ? product->priceText : "";
}

void PaymentsManager::BuyItem(const std::string& id, Callback complete, Callback fail) {
    if (!_manager) return;
    if (_isPaying) return fail("error_already_paying");
    _isPaying = true;
    _complete = std::move(complete);
    _fail = std::move(fail);
    if (!_isInitialized) return Fail("not_initialized");
    if (!FindProduct(id)) return Fail("not_found_player");
    _device->store->Buy(id, Player::Current().Uid());
}

void PaymentsManager::Fail(const std::string& error) {
    _isPaying = false;
    _complete = nullptr;
    if (const Callback fail = std::exchange(_fail, nullptr)) fail(error);
}

void PaymentsManager::OnPurchaseFailed(const std::string& product, const std::string& reason) {
    Log(FillText("the purchase of {0} failed: {1}", product, reason));
    if (_manager) Fail("cancel_purchase");
}

void PaymentsManager::ProcessPurchase(const Store::Purchase& purchase) {
    _isPaying = true;
    StartRoutine(Verify(purchase));
}

Routine PaymentsManager::Verify(Store::Purchase purchase) {
    do {
        co_await EndOfFrame{};
    } while (!_manager || !_manager->Player() || _manager->UrlServer().empty());
    // Never log the receipt: it is the proof of purchase.
    Log(FillText("verifying the purchase of {0}, order {1}", purchase.product, purchase.order));
    Send(purchase);
}

void PaymentsManager::Send(const Store::Purchase& purchase) {
    RequestManager& requests = *_manager->RequestManager;
    requests.ClearSaveRequest();
    requests.SendPostRequest(
        ResendDelay, _manager->UrlServer(), "/transaction_pay",
        {{"payload", Reply(purchase.receipt).Text("Payload")},
         {"item", purchase.product},
         {"order", purchase.order}},
        _requests.Bind([this, purchase](const std::string& text) { OnReply(purchase, text); }), nullptr,
        true);
}

// Resends have no limit: the player has paid.
void PaymentsManager::OnReply(const Store::Purchase& purchase, const std::string& text) {
    const Reply reply(text);
    if (!reply.Node() || reply.Text("error") == "missing") return Send(purchase);

    const std::string result = ToLower(reply.Text("result"));
    if (result == "ok") return Deliver(purchase);
    if (result == "already_exists") Guarded("reporting a payment", [&] { ReportPayment(purchase); });
    const bool isFinal = result == "already_exists" || result == "bad_order";
    if (isFinal) _device->store->Confirm(purchase.order);
    Fail(isFinal ? result : "unknown_result");
}

void PaymentsManager::Deliver(const Store::Purchase& purchase) {
    Guarded("reporting a payment", [&] {
        ReportPayment(purchase);
        ReportConversion(purchase);
    });
    _device->store->Confirm(purchase.order);
    _isPaying = false;
    _fail = nullptr;
    if (const Callback complete = std::exchange(_complete, nullptr)) {
        Guarded("a purchase callback", [&] { complete(purchase.order); });
    }
    _manager->TransactionManager->AddTransaction(purchase.product, purchase.order,
                                                 TruncateToInt(_manager->TsNow().Now()));
    _manager->TransactionManager->UseAllUnusedTransaction();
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
    if (Player::Current().TransactionsCount() == 0) _manager->AnalyticsManager->SendPayingConversionEvent();
    _manager->AnalyticsManager->SendFacebookLogPurchase(static_cast<float>(price), currency, nullptr);
}

void PaymentsManager::Checkout(const std::string& id, std::function<void()> delivered) {
    if (!_manager) return;
    _manager->ModalDialogsManager->ActionInProgressDialog->Show();
    const auto onBought = [this, delivered = std::move(delivered)](const std::string&) {
        _delivered = delivered;
        _manager->TransactionManager->OnUseComplete.Add<&PaymentsManager::OnCheckoutDelivered>(this);
    };
    BuyItem(id, onBought, [this](const std::string&) { OnCheckoutFailed(); });
}

void PaymentsManager::OnCheckoutDelivered() {
    _manager->TransactionManager->OnUseComplete.Remove<&PaymentsManager::OnCheckoutDelivered>(this);
    HideBusyOverlay();
    if (const auto delivered = std::exchange(_delivered, nullptr)) delivered();
}

void PaymentsManager::OnCheckoutFailed() {
    HideBusyOverlay();
    const OverlayDialogsController* overlays = _manager->ModelView.DialogsModel.OverlayDialogs();
    if (!overlays || !overlays->ShowMessageNotifyDialog) return;  // between scenes
    overlays->ShowMessageNotifyDialog->SetText(TextHelper::Translate("ui_purchase_failed_title"),
                                               TextHelper::Translate("ui_purchase_failed_text"));
    overlays->ShowMessageNotifyDialog->Show();
}

void PaymentsManager::HideBusyOverlay() {
    ActionInProgressDialog& overlay = *_manager->ModalDialogsManager->ActionInProgressDialog;
    if (overlay.IsShow()) overlay.Hide();
}

}  // namespace game
