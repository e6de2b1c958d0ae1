#include "inventory/rules/InventoryRequirements.h"

#include "design/Factory.h"
#include "inventory/stacks/InventoryStack.h"
#include "inventory/tools/Tool.h"
#include "platform/base/Log.h"

#include <algorithm>

namespace game {
namespace {

/// The first cell that holds the item and accepts the reward, or null.
const IInventoryCell* FindPaidCell(const IInventories& inventories, const std::string& id,
                                   const IInventoryStack& reward) {
    for (const auto& part : inventories.InventoryParts()) {
        for (const auto& cell : part->Cells()) {
            if (!cell->IsEmpty() && cell->Check(reward) && cell->Stack()->Id() == id) return cell.get();
        }
    }
    return nullptr;
}

}  // namespace

InventoryEmptySlotRequirement::InventoryEmptySlotRequirement(const NodePtr& node)
    : Requirement(node),
      _priceStacks(ReadStackCounts(node, "price_stacks")),
      _rewardStack(Raw::GetId(node, "reward_stack", "inventory_stacks")),
      _inventoriesFieldId(Raw::GetString(node, "inventory", "inventories")) {}

bool InventoryEmptySlotRequirement::Check(const IEntity* entity, const IArguments*) const {
    const auto reward = InventoryStack::Build(_rewardStack);
    reward->ChangeAmount(1);
    const IInventories& inventories = GetInventories(entity);
    return CalcFreeCellsCount(inventories, *reward) > 0 || CheckPriceFreeCell(inventories, *reward) ||
           CheckRewardStackMerge(inventories, *reward);
}

int InventoryEmptySlotRequirement::CalcFreeCellsCount(const IInventories& inventories,
                                                      const IInventoryStack& reward) {
    return inventories.FreeCellsCount(reward);
}

bool InventoryEmptySlotRequirement::CheckRewardStackMerge(const IInventories& inventories,
                                                          const IInventoryStack& reward) {
    return inventories.CheckMerge(reward);
}

const IInventories& InventoryEmptySlotRequirement::GetInventories(const IEntity* entity) const {
    return InventoriesOfCharacter(entity, _inventoriesFieldId);
}

bool InventoryEmptySlotRequirement::CheckPriceFreeCell(const IInventories& inventories,
                                                       const IInventoryStack& reward) const {
    try {
        return std::ranges::any_of(_priceStacks, [&](const auto& price) {
            const IInventoryCell* cell = FindPaidCell(inventories, price.first, reward);
            return cell && cell->Stack()->GetAmount() <= price.second;
        });
    } catch (const std::exception& error) {
        LogError(std::string("CheckPriceFreeCell: ") + error.what());
        return false;
    }
}

const IInventories& EntityInventoryEmptySlotRequirement::GetInventories(const IEntity* entity) const {
    return PartOf<IInventories>(entity, InventoriesFieldId());
}

const IInventories& TransportEmptySlotRequirement::GetInventories(const IEntity* entity) const {
    return PartOf<IInventories>(entity, "slots");
}

GatheringToolRequirement::GatheringToolRequirement(const NodePtr& node)
    : Requirement(node), _toolTag(Raw::GetString(node, "tool_tag", "")) {}

bool GatheringToolRequirement::Check(const IEntity* entity, const IArguments*) const {
    return TagTool::Find(_toolTag, PartOf<IEntity>(entity, "character"));
}

void InventoryEmptySlotsRequirementObserver::Attach() {
    _state = Check();
    _inventories = &InventoriesOfCharacter(&_player, "inventories");
    _inventories->InventoryChanged.Add<&InventoryEmptySlotsRequirementObserver::OnInventoryChanged>(this);
}
void InventoryEmptySlotsRequirementObserver::Detach() {
    if (!_inventories) return;
    _inventories->InventoryChanged.Remove<&InventoryEmptySlotsRequirementObserver::OnInventoryChanged>(this);
}

void InventoryEmptySlotsRequirementObserver::OnInventoryChanged(IInventories&) {
    const bool holds = Check();
    if (std::exchange(_state, holds) != holds) Call(holds);
}

void RegisterInventoryRequirements(FactoryBuilder& factory) {
    factory.AddVariant<IRequirement, InventoryEmptySlotRequirement>("inventory_empty_slot");
    factory.AddVariant<IRequirement, EntityInventoryEmptySlotRequirement>("entity_inventory_empty_slot");
    factory.AddVariant<IRequirement, GatheringToolRequirement>("gathering_tool");
    factory.AddVariant<IRequirementObserver, InventoryEmptySlotsRequirementObserver>("inventory_empty_slot");
}

}  // namespace game
