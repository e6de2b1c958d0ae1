#pragma once

#include "app/network/BoundCallback.h"
#include "platform/base/Event.h"
#include "platform/base/Owned.h"

#include <string>

namespace game {

class IArguments;
class ActionDescription;
class GameManager;
class IMultiplePaymentDescription;
class PaymentDescription;

/// Prices and buys one pack. Owned by its card, or by the dialog that offers a money pack.
class IPayment : public Tracked {
 public:
    using Creation = Owned<IPayment>(GameManager& manager, const PaymentDescription& description);

    static Owned<IPayment> Build(GameManager& manager, const PaymentDescription& description);
    virtual ~IPayment() = default;

    virtual const PaymentDescription& Description() const = 0;
    /// A sprite path; empty for a free pack and for real money.
    virtual std::string PriceIcon() const = 0;
    virtual double PriceAmount() const = 0;
    virtual std::string FormatPrice() const = 0;
    /// Another amount in the same currency, such as a former price.
    virtual std::string FormatPrice(double amount) const = 0;
    /// Success is reported through Complete only. The description's requirement is for the caller to test.
    /// No payment reads the arguments.
    virtual void Pay(const IArguments* arguments = nullptr) = 0;
    /// Complete is not raised for a purchase that is still under way.
    virtual void Dispose() = 0;

    Event<> Complete;
};

/// The second price of a "multiple" payment. It raises the same Complete.
class IMultiplePayment {
 public:
    virtual ~IMultiplePayment() = default;
    virtual double OtherPriceAmount() const = 0;
    virtual std::string OtherPriceIcon() const = 0;
    virtual void OtherPay() = 0;
    virtual const IMultiplePaymentDescription& MultiplePaymentDescription() const = 0;
};

class Payment : public IPayment {
 public:
    Payment(GameManager& manager, const PaymentDescription& description)
        : _manager(manager), _description(description) {}

    const PaymentDescription& Description() const final { return _description; }
    std::string PriceIcon() const final { return IconOf(Action()); }
    double PriceAmount() const final { return AmountOf(Action()); }
    void Pay(const IArguments*) final { PayFor(Action()); }
    void Dispose() override {}

 protected:
    const ActionDescription& Action() const;
    virtual std::string IconOf(const ActionDescription& action) const = 0;
    virtual double AmountOf(const ActionDescription& action) const = 0;
    virtual void PayFor(const ActionDescription& action) = 0;

    GameManager& _manager;

 private:
    const PaymentDescription& _description;
};

/// Makes the action, for its price in game currency.
class ActionPayment : public Payment {
 public:
    using Payment::Payment;

    std::string FormatPrice() const override { return FormatPrice(PriceAmount()); }
    std::string FormatPrice(double amount) const override;

 protected:
    std::string IconOf(const ActionDescription& action) const override;
    double AmountOf(const ActionDescription& action) const override;
    void PayFor(const ActionDescription& action) override;
};

/// Buys the store product that has the action's id; its delivery makes the action.
class TransactionPayment : public Payment {
 public:
    using Payment::Payment;

    std::string FormatPrice() const override;
    /// Ends in 9, as shop prices do: 9.98 gives 9.99.
    std::string FormatPrice(double amount) const override;
    void Dispose() override { _purchases.Renew(); }

 protected:
    std::string IconOf(const ActionDescription&) const override { return ""; }
    double AmountOf(const ActionDescription& action) const override;
    void PayFor(const ActionDescription& action) override;

 private:
    std::string WithCurrency(const std::string& amount) const;

    CallbackScope _purchases;
};

/// Adds the second price to either kind of payment.
template <class Single>
class MultiplePayment final : public Single, public IMultiplePayment {
 public:
    using Single::Single;

    double OtherPriceAmount() const override { return this->AmountOf(OtherAction()); }
    std::string OtherPriceIcon() const override { return this->IconOf(OtherAction()); }
    void OtherPay() override { this->PayFor(OtherAction()); }
    const IMultiplePaymentDescription& MultiplePaymentDescription() const override;

 private:
    const ActionDescription& OtherAction() const;
};

extern template class MultiplePayment<ActionPayment>;
extern template class MultiplePayment<TransactionPayment>;
using MultipleActionPayment = MultiplePayment<ActionPayment>;
using MultipleTransactionPayment = MultiplePayment<TransactionPayment>;

}  // namespace game
