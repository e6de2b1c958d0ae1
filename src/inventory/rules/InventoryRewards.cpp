/*
 * Creates items and adds them to an inventory as rewards. `Award` in the stack rewards gets the
 * target from the virtual `GetInventories`, makes a new stack, adjusts its amount or durability
 * and adds it. The Entity kinds override the target and inherit the rest. The limited and the
 * inbox reward return how much did not fit, while the single and the durability reward return
 * `Nothing`.
 */
#include "design/Factory.h"
#include "inventory/rules/InventoryRules.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "inventory/stacks/LimitedInvetoryStack.h"
#include "inventory/stacks/SingleInventoryStack.h"
#include "platform/base/Math.h"
#include "rules/Arguments.h"
#include "rules/IAmount.h"
#include "rules/rewards/Reward.h"

#include <algorithm>

namespace game {
namespace {

template <class T>
T MakeNew(const std::string& id) {
    // The stack is built from the design data of its id and a newly made node, not from a saved
    // stack. A type used here needs a constructor with these three parameters.
    return T(id, InventoryStack::DesignOf(id), JsonNode::Make());
}

// Item rewards. The plain kinds give to the player's character, the Entity kinds to the rewarded entity: a
// chest, a vehicle, a bandit. An item without room is lost, so test for room first.

/// Base of both.
class InventoryStackReward : public Reward {
 protected:
    InventoryStackReward(const NodePtr& node, std::string inventory)
        : Reward(node),
          _stack(Raw::GetId(node, "stack", "inventory_stacks")),
          _inventory(std::move(inventory)) {}
    // Called from `Award`, after construction, so an override in an Entity kind takes effect
    // there.
    virtual Inventories& GetInventories(const IEntity* entity) const {
        return InventoriesOfCharacter(entity, _inventory);
    }

    std::string _stack;
    std::string _inventory;  // the entity property that receives the item
};

class SingleInventoryStackReward : public InventoryStackReward {
 public:
    explicit SingleInventoryStackReward(const NodePtr& node)
        : InventoryStackReward(node, Raw::GetString(node, "inventory", "inventories")) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments*) const override {
        Inventories& inventories = GetInventories(entity);
        auto stack = MakeNew<SingleInventoryStack>(_stack);
        // The outcome of `Add` is not passed on, so a caller can't learn from the result whether
        // the item found room.
        inventories.Add(stack);
        return Nothing();
    }
};

/// An amount of one item, capped at one stack.
class LimitedInventoryStackReward : public InventoryStackReward {
 public:
    // This kind always gives to "inventories" and doesn't read an "inventory" setting. The
    // protected constructor lets the Entity kind choose another property.
    explicit LimitedInventoryStackReward(const NodePtr& node)
        : LimitedInventoryStackReward(node, "inventories") {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override {
        Inventories& inventories = GetInventories(entity);
        auto stack = MakeNew<LimitedInvetoryStack>(_stack);
        // The fraction is cut off, so a generated 2.9 gives 2 units.
        const int amount = TruncateToInt(_amount->Generate(entity, arguments));
        stack.ChangeAmount(amount);
        // A successful `Add` leaves no rest. Otherwise the rest is what the stack holds after the
        // call, so `GetAmount` must be read after `Add`, as this expression does. The result
        // carries the generated amount next to it.
        const int rest = inventories.Add(stack) ? 0 : stack.GetAmount();
        return std::make_unique<LimitedInventoryStackRewardResult>(Type(), _stack, amount, rest);
    }

 protected:
    LimitedInventoryStackReward(const NodePtr& node, std::string inventory)
        : InventoryStackReward(node, std::move(inventory)), _amount(BuildRule<IAmount>(node, "amount")) {}

 private:
    std::unique_ptr<const IAmount> _amount;
};

/// A tool, weapon or garment with a given durability.
class DurabilityInventoryStackReward : public InventoryStackReward {
 public:
    explicit DurabilityInventoryStackReward(const NodePtr& node)
        : InventoryStackReward(node, Raw::GetString(node, "inventory", "inventories")),
          _durability(BuildRule<IAmount>(node, "durability")) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override {
        Inventories& inventories = GetInventories(entity);
        auto stack = MakeNew<DurabilityInventoryStack>(_stack);
        const int wanted = TruncateToInt(_durability->Generate(entity, arguments));
        // Keeps the value between 0 and the item's maximum. With a maximum of 100, a generated 120
        // becomes 100 and -5 becomes 0.
        const int durability = std::max(0, std::min(wanted, stack.MaxDurability()));
        // `ChangeDurability` takes a difference, not a target. A stack that starts at 100 and
        // should have 40 is changed by -60.
        stack.ChangeDurability(durability - stack.Durability());
        inventories.Add(stack);
        return Nothing();
    }

 private:
    std::unique_ptr<const IAmount> _durability;
};

class EntitySingleInventoryStackReward : public SingleInventoryStackReward {
 public:
    using SingleInventoryStackReward::SingleInventoryStackReward;

 private:
    // The item goes to the rewarded entity itself. The property is still the one from the node,
    // "inventories" by default.
    Inventories& GetInventories(const IEntity* entity) const override {
        return PartOf<Inventories>(entity, _inventory);
    }
};

class EntityLimitedInventoryStackReward : public LimitedInventoryStackReward {
 public:
    /// The design data has to name the inventories here.
    explicit EntityLimitedInventoryStackReward(const NodePtr& node)
        : LimitedInventoryStackReward(node, Raw::GetString(node, "inventory", "")) {}

 private:
    Inventories& GetInventories(const IEntity* entity) const override {
        return PartOf<Inventories>(entity, _inventory);
    }
};

class EntityDurabilityInventoryStackReward : public DurabilityInventoryStackReward {
 public:
    using DurabilityInventoryStackReward::DurabilityInventoryStackReward;

 private:
    // Replaces the receiver alone; the durability is generated and clamped by the inherited
    // `Award`.
    Inventories& GetInventories(const IEntity* entity) const override {
        return PartOf<Inventories>(entity, _inventory);
    }
};

/// Takes items out of the shop inbox; the arguments "stack" and "amount" select them.
class InboxStackTakeReward : public Reward {
 public:
    using Reward::Reward;
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override {
        Inventories& inventories = InventoriesOfCharacter(entity, "inventories");
        const auto full = InventoryStack::Build(Given(arguments, "stack").GetString("stack"));
        // The loop below goes down by this number each round, so it has to be positive; with 0 it
        // would never end.
        const int maxAmount = AboveZero("max_amount", full->MaxAmount());
        // The full stack serves twice: as the sample for measuring free space and as the pattern
        // for the clones.
        full->ChangeAmount(maxAmount);
        const auto amount = static_cast<int>(arguments->GetLong("amount"));
        // Measured before anything is added. Afterwards the new items would already have used up
        // the space, and the number that did not fit would come out too high.
        const int freeSpace = inventories.StackAmountFreeSpace(*full);
        for (int rest = amount; rest > 0; rest -= maxAmount) {
            const auto stack = full->Clone();
            // Each clone starts full and is reduced to its share. For an amount of 45 and stacks
            // of 20 the shares are 20, 20 and 5, so the changes are 0, 0 and -15. An amount of 0
            // or less adds nothing.
            stack->ChangeAmount(std::min(rest, maxAmount) - stack->GetAmount());
            inventories.Add(*stack);
        }
        // What did not fit follows from the space measured earlier: 45 units with room for 30
        // leave 15. The lower bound of 0 covers the case of more room than items.
        return std::make_unique<InboxStackTakeRewardResult>(Type(), std::max(0, amount - freeSpace));
    }
};

}  // namespace

// The keys are the type names for design data. A plain kind and its Entity kind differ by the
// "entity_" prefix, which decides who receives the item.
void RegisterInventoryRewards(FactoryBuilder& factory) {
    factory.AddVariant<IReward, SingleInventoryStackReward>("single_inventory_stack");
    factory.AddVariant<IReward, EntitySingleInventoryStackReward>("entity_single_inventory_stack");
    factory.AddVariant<IReward, LimitedInventoryStackReward>("limited_inventory_stack");
    factory.AddVariant<IReward, EntityLimitedInventoryStackReward>("entity_limited_inventory_stack");
    factory.AddVariant<IReward, DurabilityInventoryStackReward>("durability_inventory_stack");
    factory.AddVariant<IReward, EntityDurabilityInventoryStackReward>("entity_durability_inventory_stack");
    factory.AddVariant<IReward, InboxStackTakeReward>("inbox_stack_take");
}

}  // namespace game
