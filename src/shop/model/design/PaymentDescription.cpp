#include "shop/model/design/PaymentDescription.h"

#include "design/Factory.h"
#include "design/References.h"
#include "inventory/progress/ActionDescription.h"
#include "rules/Rule.h"
#include "shop/model/design/AbEntry.h"

namespace game {

namespace {

const ActionDescription& ChooseAction(const std::vector<std::string>& ids, const Player& player) {
    return References::Instance().Actions()[AbEntry(ids, player)];
}

}  // namespace

PaymentDescription::PaymentDescription(const NodePtr& node)
    : _type(Raw::GetString(node, "type", "")), _actionsId(Raw::GetIdList(node, "actions_id", "actions")) {}

const ActionDescription& PaymentDescription::ActionDescription(const Player& player) const {
    return ChooseAction(_actionsId, player);
}

bool PaymentDescription::IsAvailable(const Player& player) const {
    return Requirement(player).Check(&player);
}

const IRequirement& ActionPaymentDescription::Requirement(const Player& player) const {
    return ActionDescription(player).Requirement();
}

TransactionPaymentDescription::TransactionPaymentDescription(const NodePtr& node)
    : PaymentDescription(node), _requirement(BuildRuleOr<IRequirement>(node, "requirement", "true")) {}

MultipleActionsPaymentDescription::MultipleActionsPaymentDescription(const NodePtr& node)
    : ActionPaymentDescription(node), _otherActionsId(Raw::GetIdList(node, "other_actions_id", "actions")) {}

const ActionDescription& MultipleActionsPaymentDescription::OtherActionDescription(
    const Player& player) const {
    return ChooseAction(_otherActionsId, player);
}

const IRequirement& MultipleActionsPaymentDescription::OtherRequirement(const Player& player) const {
    return OtherActionDescription(player).Requirement();
}

MultipleTransactionsPaymentDescription::MultipleTransactionsPaymentDescription(const NodePtr& node)
    : TransactionPaymentDescription(node),
      _otherActionsId(Raw::GetIdList(node, "other_actions_id", "actions")),
      _otherRequirement(BuildRuleOr<IRequirement>(node, "other_requirement", "true")) {}

const ActionDescription& MultipleTransactionsPaymentDescription::OtherActionDescription(
    const Player& player) const {
    return ChooseAction(_otherActionsId, player);
}

void RegisterPaymentDescription(FactoryBuilder& factory) {
    factory.AddVariant<PaymentDescription, ActionPaymentDescription>("action");
    factory.AddVariant<PaymentDescription, TransactionPaymentDescription>("transaction");
    factory.AddVariant<PaymentDescription, MultipleActionsPaymentDescription>("multiple_action");
    factory.AddVariant<PaymentDescription, MultipleTransactionsPaymentDescription>("multiple_transaction");
}

}  // namespace game
