#pragma once

#include "design/Namespace.h"
#include "platform/base/Owned.h"
#include "platform/json/Json.h"

#include <string>

namespace game {

class IEntity;
class IInventoryStack;
class IRequirement;
class IReward;
class TransportModel;

/// What the item in a vehicle's fuel cell does to the tank. The vehicle builds one for each stack put there.
class IFuelBehaviour {
 public:
    /// Owned, because using up the stack makes the vehicle drop the behaviour while it still runs.
    using Creation = Owned<IFuelBehaviour>(const NodePtr& node, IInventoryStack& stack);

    virtual ~IFuelBehaviour() = default;
    virtual bool Check(const IEntity& player, const TransportModel& vehicle) const = 0;
    /// This part of Check: the tank has room for one unit, or holds enough to draw one off.
    virtual bool CheckTank(const TransportModel& vehicle) const = 0;
    /// Does nothing if Check fails.
    virtual void Use(IEntity& player, TransportModel& vehicle) const = 0;
};

/// The behaviour that the node's "type" names.
Owned<IFuelBehaviour> BuildFuelBehaviour(const NodePtr& node, IInventoryStack& stack);

class FuelBehaviour : public IFuelBehaviour {
 protected:
    explicit FuelBehaviour(IInventoryStack& stack) : _stack(stack) {}

    IInventoryStack& _stack;
};

/// Trades one unit of the stack for a reward to the vehicle, and optionally for another item. It fills the
/// tank (fuel in, empty bottle out) as well as it drains it (empty bottle in, fuel out).
class AddFuelBehaviour : public FuelBehaviour {
 public:
    AddFuelBehaviour(const NodePtr& node, IInventoryStack& stack);
    ~AddFuelBehaviour() override;

    bool Check(const IEntity& player, const TransportModel& vehicle) const override;
    bool CheckTank(const TransportModel& vehicle) const override;
    void Use(IEntity& player, TransportModel& vehicle) const override;

 private:
    Owned<IInventoryStack> BuildOutStack() const;

    std::string _outStack;
    bool _ignoreEmptySpace;
    std::unique_ptr<const IRequirement> _requirement;
    std::unique_ptr<const IReward> _reward;
};

}  // namespace game
