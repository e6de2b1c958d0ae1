#include "inventory/rules/InventoryRewards.h"

#include "design/Factory.h"
#include "inventory/rules/InventoryRules.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "inventory/stacks/LimitedInvetoryStack.h"
#include "inventory/stacks/SingleInventoryStack.h"
#include "platform/base/Math.h"
#include "rules/Arguments.h"
#include "rules/IAmount.h"

#include <algorithm>

namespace game {
namespace {

template <class T>
T MakeNew(const std::string& id) {
    return T(id, InventoryStack::DesignOf(id), JsonNode::Make());
}

}  // namespace

InventoryStackReward::InventoryStackReward(const NodePtr& node, std::string inventory)
    : Reward(node), _stack(Raw::GetId(node, "stack", "inventory_stacks")), _inventory(std::move(inventory)) {}

IInventories& InventoryStackReward::GetInventories(const IEntity* entity) const {
    return InventoriesOfCharacter(entity, _inventory);
}
IInventories& EntitySingleInventoryStackReward::GetInventories(const IEntity* entity) const {
    return PartOf<IInventories>(entity, _inventory);
}
IInventories& EntityLimitedInventoryStackReward::GetInventories(const IEntity* entity) const {
    return PartOf<IInventories>(entity, _inventory);
}
IInventories& EntityDurabilityInventoryStackReward::GetInventories(const IEntity* entity) const {
    return PartOf<IInventories>(entity, _inventory);
}

SingleInventoryStackReward::SingleInventoryStackReward(const NodePtr& node)
    : InventoryStackReward(node, Raw::GetString(node, "inventory", "inventories")) {}

std::unique_ptr<IRewardResult> SingleInventoryStackReward::Award(IEntity* entity, const IArguments*) const {
    IInventories& inventories = GetInventories(entity);
    auto stack = MakeNew<SingleInventoryStack>(_stack);
    inventories.Add(stack);
    return Nothing();
}

LimitedInventoryStackReward::LimitedInventoryStackReward(const NodePtr& node)
    : LimitedInventoryStackReward(node, "inventories") {}
LimitedInventoryStackReward::LimitedInventoryStackReward(const NodePtr& node, std::string inventory)
    : InventoryStackReward(node, std::move(inventory)), _amount(BuildRule<IAmount>(node, "amount")) {}
LimitedInventoryStackReward::~LimitedInventoryStackReward() = default;

EntityLimitedInventoryStackReward::EntityLimitedInventoryStackReward(const NodePtr& node)
    : LimitedInventoryStackReward(node, Raw::GetString(node, "inventory", "")) {}

std::unique_ptr<IRewardResult> LimitedInventoryStackReward::Award(IEntity* entity,
                                                                  const IArguments* arguments) const {
    IInventories& inventories = GetInventories(entity);
    auto stack = MakeNew<LimitedInvetoryStack>(_stack);
    const int amount = TruncateToInt(_amount->Generate(entity, arguments));
    stack.ChangeAmount(amount);
    const int rest = inventories.Add(stack) ? 0 : stack.GetAmount();
    return std::make_unique<LimitedInventoryStackRewardResult>(Type(), _stack, amount, rest);
}

DurabilityInventoryStackReward::DurabilityInventoryStackReward(const NodePtr& node)
    : InventoryStackReward(node, Raw::GetString(node, "inventory", "inventories")),
      _durability(BuildRule<IAmount>(node, "durability")) {}
DurabilityInventoryStackReward::~DurabilityInventoryStackReward() = default;

std::unique_ptr<IRewardResult> DurabilityInventoryStackReward::Award(IEntity* entity,
                                                                     const IArguments* arguments) const {
    IInventories& inventories = GetInventories(entity);
    auto stack = MakeNew<DurabilityInventoryStack>(_stack);
    const int wanted = TruncateToInt(_durability->Generate(entity, arguments));
    const int durability = std::max(0, std::min(wanted, stack.MaxDurability()));
    stack.ChangeDurability(durability - stack.Durability());
    inventories.Add(stack);
    return Nothing();
}

std::unique_ptr<IRewardResult> InboxStackTakeReward::Award(IEntity* entity,
                                                           const IArguments* arguments) const {
    IInventories& inventories = InventoriesOfCharacter(entity, "inventories");
    const auto full = InventoryStack::Build(Given(arguments, "stack").GetString("stack"));
    const int maxAmount = AboveZero("max_amount", full->MaxAmount());
    full->ChangeAmount(maxAmount);
    const auto amount = static_cast<int>(arguments->GetLong("amount"));
    const int freeSpace = inventories.StackAmountFreeSpace(*full);
    for (int rest = amount; rest > 0; rest -= maxAmount) {
        const auto stack = full->Clone();
        stack->ChangeAmount(std::min(rest, maxAmount) - stack->GetAmount());
        inventories.Add(*stack);
    }
    return std::make_unique<InboxStackTakeRewardResult>(Type(), std::max(0, amount - freeSpace));
}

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
