/*
 * Turns a payment description into a price to show and a purchase to make. A payment looks up its
 * action for the current player and hands it to IconOf, AmountOf or PayFor. One kind pays in game
 * currency on the spot, the other goes through PaymentsManager and the store. MultiplePayment
 * sends a second action through the same three functions.
 */
#include "app/purchases/Payment.h"

#include "app/GameManager.h"
#include "app/purchases/PaymentsManager.h"
#include "app/services/AnalyticsManager.h"
#include "design/Factory.h"
#include "inventory/progress/ActionDescription.h"
#include "platform/base/Math.h"
#include "platform/base/text/FillText.h"
#include "platform/base/text/NumberFormat.h"
#include "shop/model/PriceInfo.h"
#include "shop/model/design/PaymentDescription.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {

Owned<IPayment> IPayment::Build(GameManager& manager, const PaymentDescription& description) {
    // Payment keeps references to both arguments, so the description has to outlive it.
    return FactoryManager::Factory().Build<IPayment>(description.Type(), manager, description);
}

const ActionDescription& Payment::Action() const {
    return _description.ActionDescription(*_manager.Player());
}

std::string ActionPayment::IconOf(const ActionDescription& action) const {
    return IPriceInfo::Build(action.Price())->SpriteId();
}

double ActionPayment::AmountOf(const ActionDescription& action) const {
    return IPriceInfo::Build(action.Price())->Amount();
}

std::string ActionPayment::FormatPrice(double amount) const {
    if (PriceAmount() <= 0) return TextHelper::Translate("free");
    const std::string text = FormatFixed(amount, 0);
    // An amount that rounds to zero, such as 0.3, gives an empty text.
    return text == "0" ? "" : text;
}

void ActionPayment::PayFor(const ActionDescription& action) {
    Player& player = *_manager.Player();
    // A failed check ends the payment without Complete.
    if (!action.Check(&player)) return;
    action.Make(&player);
    _manager.AnalyticsManager->ActionRefill(action.Id(), TruncateToInt(AmountOf(action)));
    Complete.Raise();
}

double TransactionPayment::AmountOf(const ActionDescription& action) const {
    return _manager.PaymentsManager->GetItemPrice(action.Id());
}

std::string TransactionPayment::WithCurrency(const std::string& amount) const {
    return amount + " " + _manager.PaymentsManager->GetItemPriceCurrencyCode(Action().Id());
}

std::string TransactionPayment::FormatPrice() const { return WithCurrency(ToText(PriceAmount())); }

std::string TransactionPayment::FormatPrice(double amount) const {
    std::string text = FormatTrimmed(amount, 2);
    if (text.back() != '0') text.back() = '9';
    return WithCurrency(text);
}

void TransactionPayment::PayFor(const ActionDescription& action) {
    // Dispose renews _purchases, which cuts off this callback while the purchase itself goes on in
    // PaymentsManager.
    _manager.PaymentsManager->Checkout(action.Id(), _purchases.Bind([this] { Complete.Raise(); }));
}

template <class Single>
const IMultiplePaymentDescription& MultiplePayment<Single>::MultiplePaymentDescription() const {
    // Throws std::bad_cast when the description has no second action.
    return dynamic_cast<const IMultiplePaymentDescription&>(this->Description());
}

template <class Single>
const ActionDescription& MultiplePayment<Single>::OtherAction() const {
    return MultiplePaymentDescription().OtherActionDescription(*this->_manager.Player());
}

// The template bodies are visible in this file only, so another kind of payment needs a line here
// and an extern one in the header.
template class MultiplePayment<ActionPayment>;
template class MultiplePayment<TransactionPayment>;

}  // namespace game
