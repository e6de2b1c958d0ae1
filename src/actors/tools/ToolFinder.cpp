#include "actors/tools/ToolFinder.h"

#include "actors/CharacterModel.h"
#include "design/Factory.h"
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

bool TagToolFinder::CheckTool(const CharacterModel& character) const {
    return TagTool::Find(_tag, character);
}

std::unique_ptr<ITool> TagToolFinder::GetTool(const CharacterModel& character) const {
    DurabilityInventoryStack* stack = TagTool::Find(_tag, character);
    if (!stack) return nullptr;
    const auto& item = GameContext::Current().Design().Items().Get<GatheringItemDescription>(stack->Id());
    return std::make_unique<TagTool>(item.ToolDescription(), *stack);
}

void RegisterToolFinder(FactoryBuilder& factory) {
    factory.AddVariant<IToolFinder, DefaultToolFinder>("default");
    factory.AddVariant<IToolFinder, TagToolFinder>("tag");
}

}  // namespace game
