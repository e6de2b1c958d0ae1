/*
 * Trades one unit of a fuel item for a reward to the vehicle, with an optional item given back.
 * The factory picks the class by the node's type; Check then tests the tank and the room for the
 * returned item, and Use repeats Check before it changes anything.
 */
#include "transport/FuelBehaviour.h"

#include "inventory/behaviours/InventoryItemBehaviour.h"
#include "inventory/rules/InventoryRules.h"
#include "inventory/stacks/InventoryStack.h"
#include "rules/IRequirement.h"
#include "rules/IReward.h"
#include "transport/TransportModel.h"

namespace game {

Owned<IFuelBehaviour> BuildFuelBehaviour(const NodePtr& node, IInventoryStack& stack) {
    return FactoryManager::Factory().Build<IFuelBehaviour>(Raw::GetString(node, "type", ""), node, stack);
}

AddFuelBehaviour::AddFuelBehaviour(const NodePtr& node, IInventoryStack& stack)
    : FuelBehaviour(stack),
      _outStack(Raw::TryGetId(node, "out_stack", "inventory_stacks")),
      _ignoreEmptySpace(Raw::GetBool(node, "ignore_empty_space", false)),
      _requirement(BuildRule<IRequirement>(node, "requirement")),
      _reward(BuildRule<IReward>(node, "reward")) {}

AddFuelBehaviour::~AddFuelBehaviour() = default;

bool AddFuelBehaviour::CheckTank(const TransportModel& vehicle) const {
    return _requirement->Check(&vehicle);
}

bool AddFuelBehaviour::Check(const IEntity& player, const TransportModel& vehicle) const {
    if (!CheckTank(vehicle)) return false;
    // With nothing to hand back, or with the room rule switched off, the tank alone decides.
    if (_outStack.empty() || _ignoreEmptySpace) return true;

    const Owned<IInventoryStack> out = BuildOutStack();
    const auto hasRoom = [&](const Inventories& container) {
        // Room means that the item merges into a stack already there or that a cell is free. One
        // of the two containers is enough.
        return container.CheckMerge(*out) || container.FreeCellsCount(*out) > 0;
    };
    return hasRoom(vehicle.Inventories()) || hasRoom(InventoriesOfCharacter(&player, "inventories"));
}

void AddFuelBehaviour::Use(IEntity& player, TransportModel& vehicle) const {
    if (!Check(player, vehicle)) return;
    // Taking the last unit can make the vehicle let go of this behaviour, yet `_outStack` and
    // `_reward` are read below. The caller must therefore keep it alive until Use returns.
    ConsumeOne(_stack, vehicle.Slots());
    if (!_outStack.empty()) {
        const Owned<IInventoryStack> out = BuildOutStack();
        // The vehicle's cargo is tried first and the player's inventories second, the same order
        // as in Check.
        if (!vehicle.Inventories().Add(*out)) InventoriesOfCharacter(&player, "inventories").Add(*out);
    }
    _reward->Award(&vehicle);
}

// Makes a new single unit on each call, so the stack that Check probes with is never the one Use
// hands over.
Owned<IInventoryStack> AddFuelBehaviour::BuildOutStack() const {
    Owned<IInventoryStack> stack = InventoryStack::Build(_outStack);
    stack->ChangeAmount(1);
    return stack;
}

}  // namespace game
