/*
 * Lets design nodes demand a gathering tool and charge wear for using it. The requirement and the
 * price both start from the player, go to its "character" and search there by tag, so they agree
 * on which tools count.
 */
#include "actors/tools/ToolFinder.h"
#include "design/Factory.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "inventory/items/ItemDescription.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "inventory/tools/ToolDescription.h"
#include "rules/prices/Price.h"
#include "rules/requirements/Requirement.h"

namespace game {
namespace {

/// The player's character has an unbroken tool with the tag.
class GatheringToolRequirement : public Requirement {
 public:
    explicit GatheringToolRequirement(const NodePtr& node)
        : Requirement(node), _toolTag(Raw::GetString(node, "tool_tag", "")) {}
    bool Check(const IEntity* entity, const IArguments*) const override {
        // FindTool returns a pointer, and null becomes false.
        return TagToolFinder::FindTool(_toolTag, PartOf<IEntity>(entity, "character"));
    }

 private:
    std::string _toolTag;
};

/// The durability for one use of the player character's tool with the tag.
class GatheringToolDurabilityPrice : public Price {
 public:
    explicit GatheringToolDurabilityPrice(const NodePtr& node)
        : Price(node), _toolTag(Raw::GetString(node, "tool_tag", "")) {}
    bool Check(const IEntity* entity, const IArguments*) const override {
        // Uses the same search as Pay, so a true result means that Pay finds a tool as long as
        // nothing changes in between.
        return TagToolFinder::FindTool(_toolTag, PartOf<IEntity>(entity, "character"));
    }
    /// Throws without such a tool.
    void Pay(IEntity* entity, const IArguments*) const override {
        // The tool is searched for again because Check keeps nothing.
        DurabilityInventoryStack* tool =
            TagToolFinder::FindTool(_toolTag, PartOf<IEntity>(entity, "character"));
        if (!tool) throw std::logic_error("nobody has a \"" + _toolTag + "\" to pay with");
        // The cost comes from the design of the tool found, not from the price node, so different
        // tools with one tag can wear differently.
        const auto& item = GameContext::Current().Design().Items().Get<GatheringItemDescription>(tool->Id());
        // The change is added to the durability, hence the minus: a price of 2 passes -2.
        tool->ChangeDurability(-item.ToolDescription().DurabilityPrice());
    }

 private:
    std::string _toolTag;
};

}  // namespace

void RegisterToolRules(FactoryBuilder& factory) {
    factory.AddVariant<IRequirement, GatheringToolRequirement>("gathering_tool");
    factory.AddVariant<IPrice, GatheringToolDurabilityPrice>("gathering_tool_durability");
}

}  // namespace game
