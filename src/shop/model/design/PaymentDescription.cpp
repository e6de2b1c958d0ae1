/*
 * Reads how a pack is paid and answers, for a given player, which action applies and whether the
 * pack can be bought. The factory builds one of four variants by name. The action variants take
 * their requirement from the action chosen for the player's A/B group, while the transaction
 * variants own a requirement read from the node. The two "multiple" variants add a second way to
 * buy through a separate interface. Only ids are kept for actions, so they are looked up on every
 * call.
 */
#include "shop/model/design/PaymentDescription.h"

#include "design/Factory.h"
#include "design/References.h"
#include "inventory/progress/ActionDescription.h"
#include "rules/Rule.h"
#include "shop/model/design/AbEntry.h"

namespace game {
namespace {

// Throws for an empty id list, but only when an action is asked for, not when the design data is
// loaded. With ids {a, b}, group 1 gets b and group 2 falls back to a.
const ActionDescription& ChooseAction(const std::vector<std::string>& ids, const Player& player) {
    return References::Instance().Actions()[AbEntry(ids, player)];
}

class ActionPaymentDescription : public PaymentDescription {
 public:
    using PaymentDescription::PaymentDescription;
    const IRequirement& Requirement(const Player& player) const override {
        // This calls the inherited method and constructs nothing: inside the class, its name hides
        // the type of the same name.
        return ActionDescription(player).Requirement();
    }
};

class TransactionPaymentDescription : public PaymentDescription {
 public:
    // Without a "requirement" the rule is "true", so the pack is then always available.
    explicit TransactionPaymentDescription(const NodePtr& node)
        : PaymentDescription(node), _requirement(BuildRuleOr<IRequirement>(node, "requirement", "true")) {}
    const IRequirement& Requirement(const Player&) const override { return *_requirement; }

 private:
    std::unique_ptr<const IRequirement> _requirement;
};

// The interface does not derive from PaymentDescription, so code that holds a PaymentDescription
// has to cast dynamically to reach the second way to buy.
class MultipleActionsPaymentDescription : public ActionPaymentDescription,
                                          public IMultiplePaymentDescription {
 public:
    explicit MultipleActionsPaymentDescription(const NodePtr& node)
        : ActionPaymentDescription(node),
          _otherActionsId(Raw::GetIdList(node, "other_actions_id", "actions")) {}
    const game::ActionDescription& OtherActionDescription(const Player& player) const override {
        return ChooseAction(_otherActionsId, player);
    }
    const IRequirement& OtherRequirement(const Player& player) const override {
        return OtherActionDescription(player).Requirement();
    }

 private:
    std::vector<std::string> _otherActionsId;
};

class MultipleTransactionsPaymentDescription : public TransactionPaymentDescription,
                                               public IMultiplePaymentDescription {
 public:
    // The second way still takes its action from the A/B list, but its requirement comes from the
    // node, not from that action.
    explicit MultipleTransactionsPaymentDescription(const NodePtr& node)
        : TransactionPaymentDescription(node),
          _otherActionsId(Raw::GetIdList(node, "other_actions_id", "actions")),
          _otherRequirement(BuildRuleOr<IRequirement>(node, "other_requirement", "true")) {}
    const game::ActionDescription& OtherActionDescription(const Player& player) const override {
        return ChooseAction(_otherActionsId, player);
    }
    const IRequirement& OtherRequirement(const Player&) const override { return *_otherRequirement; }

 private:
    std::vector<std::string> _otherActionsId;
    std::unique_ptr<const IRequirement> _otherRequirement;
};

}  // namespace

PaymentDescription::PaymentDescription(const NodePtr& node)
    : _type(Raw::GetString(node, "type", "")), _actionsId(Raw::GetIdList(node, "actions_id", "actions")) {}

const ActionDescription& PaymentDescription::ActionDescription(const Player& player) const {
    return ChooseAction(_actionsId, player);
}

// Covers the first way to buy only; OtherRequirement() has to be checked separately.
bool PaymentDescription::IsAvailable(const Player& player) const {
    return Requirement(player).Check(&player);
}

void RegisterPaymentDescription(FactoryBuilder& factory) {
    factory.AddVariant<PaymentDescription, ActionPaymentDescription>("action");
    factory.AddVariant<PaymentDescription, TransactionPaymentDescription>("transaction");
    factory.AddVariant<PaymentDescription, MultipleActionsPaymentDescription>("multiple_action");
    factory.AddVariant<PaymentDescription, MultipleTransactionsPaymentDescription>("multiple_transaction");
}

}  // namespace game
