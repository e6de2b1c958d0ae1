#pragma once

#include "design/Model.h"
#include "rules/IRequirement.h"

#include <string>
#include <vector>

namespace game {

class ActionDescription;
class Player;

/// How a pack is paid: with the price of a design action, or through the store product of the same id.
class PaymentDescription : public ITyped {
 public:
    using Creation = std::unique_ptr<PaymentDescription>(const NodePtr& node);

    explicit PaymentDescription(const NodePtr& node);

    const std::string& Type() const override { return _type; }
    /// The action of the player's A/B group.
    const game::ActionDescription& ActionDescription(const Player& player) const;
    /// The pack can be bought while it passes. Screens test it; payments do not.
    virtual const IRequirement& Requirement(const Player& player) const = 0;
    bool IsAvailable(const Player& player) const;

 private:
    std::string _type;
    std::vector<std::string> _actionsId;
};

/// A second way to buy the same pack: five boxes instead of one.
class IMultiplePaymentDescription {
 public:
    virtual ~IMultiplePaymentDescription() = default;
    virtual const ActionDescription& OtherActionDescription(const Player& player) const = 0;
    virtual const IRequirement& OtherRequirement(const Player& player) const = 0;
};

}  // namespace game
