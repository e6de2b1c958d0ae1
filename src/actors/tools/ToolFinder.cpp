/*
 * Lets a resource object name the way a character's tool for it is found, through factory variants
 * chosen by type key. The default variant always offers bare hands. The tag variant searches the
 * character's equipment and then its bags for a working stack with the configured tag, and
 * CheckTool and GetTool share that search, so both agree for an unchanged character.
 */
#include "actors/tools/ToolFinder.h"

#include "actors/CharacterModel.h"
#include "design/Factory.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "inventory/Inventories.h"
#include "inventory/items/ItemDescription.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "inventory/tools/Tool.h"
#include "rules/Rule.h"

namespace game {
namespace {

/// Bare hands, whatever the character carries.
class DefaultToolFinder : public ToolFinder {
 public:
    explicit DefaultToolFinder(const NodePtr&) {}
    bool CheckTool(const CharacterModel&) const override { return true; }
    std::unique_ptr<ITool> GetTool(const CharacterModel& character) const override {
        return std::make_unique<DefaultTool>(character.DefaultToolDescription());
    }
};

}  // namespace

// Returns the first match in search order, not the best one: with 5 durability left on an equipped
// axe and 100 on a carried one, the equipped axe wins.
DurabilityInventoryStack* TagToolFinder::FindTool(std::string_view tag, const IEntity& character) {
    for (const char* key : {"equip", "inventories"}) {
        const auto& inventories = PartOf<Inventories>(&character, key);
        for (auto* stack : inventories.GetStacks<DurabilityInventoryStack>(tag)) {
            // Skips a broken stack instead of ending the search, so a working one behind it is
            // still found.
            if (stack->Durability() > 0) return stack;
        }
    }
    return nullptr;
}

TagToolFinder::TagToolFinder(const NodePtr& node) : _tag(RawNodeExtension::GetString(node, "tag", "")) {}

bool TagToolFinder::CheckTool(const CharacterModel& character) const { return FindTool(_tag, character); }

std::unique_ptr<ITool> TagToolFinder::GetTool(const CharacterModel& character) const {
    DurabilityInventoryStack* stack = FindTool(_tag, character);
    if (!stack) return nullptr;
    // The description is requested as a gathering item, the kind that supplies a ToolDescription,
    // so the tag belongs on items of that kind.
    const auto& item = GameContext::Current().Design().Items().Get<GatheringItemDescription>(stack->Id());
    return std::make_unique<TagTool>(item.ToolDescription(), *stack);
}

void RegisterToolFinder(FactoryBuilder& factory) {
    factory.AddVariant<IToolFinder, DefaultToolFinder>("default");
    factory.AddVariant<IToolFinder, TagToolFinder>("tag");
}

}  // namespace game
