/*
 * Picks what a character works with: bare hands, or the first unbroken item with the wanted tag.
 * The tag finder's check and its tool creation run the same search, so they agree as long as the
 * inventories don't change in between.
 */
#include "inventory/tools/ToolFinder.h"

#include "actors/CharacterModel.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "inventory/IInventories.h"
#include "inventory/items/ItemDescription.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "inventory/tools/Tool.h"
#include "rules/Rule.h"

namespace game {

std::unique_ptr<ITool> DefaultToolFinder::GetTool(const CharacterModel& character) const {
    return std::make_unique<DefaultTool>(character.DefaultToolDescription());
}

TagToolFinder::TagToolFinder(const NodePtr& node) : _tag(RawNodeExtension::GetString(node, "tag", "")) {}

bool TagToolFinder::CheckTool(const CharacterModel& character) const { return FindTool(_tag, character); }

std::unique_ptr<ITool> TagToolFinder::GetTool(const CharacterModel& character) const {
    DurabilityInventoryStack* stack = FindTool(_tag, character);
    if (!stack) return nullptr;
    // The stack's id is also the key of its item description, which supplies the tool description.
    const auto& item = GameContext::Current().Design().Items().Get<GatheringItemDescription>(stack->Id());
    return std::make_unique<TagTool>(item.ToolDescription(), *stack);
}

DurabilityInventoryStack* TagToolFinder::FindTool(std::string_view tag, const IEntity& character) {
    // The order is the priority: an equipped axe with durability 1 wins over a carried one with
    // 50.
    for (const char* key : {"equip", "inventories"}) {
        const auto& inventories = PartOf<IInventories>(&character, key);
        for (auto* stack : inventories.GetStacks<DurabilityInventoryStack>(tag)) {
            if (stack->Durability() > 0) return stack;
        }
    }
    return nullptr;
}

}  // namespace game
