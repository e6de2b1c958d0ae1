/*
 * Reads what all stack kinds share from the item's design and builds the kind it names.
 */
#include "inventory/stacks/InventoryStack.h"

#include "design/GameContext.h"
#include "design/References.h"
#include "inventory/IInventoryItemBehaviour.h"

#include <algorithm>

namespace game {

bool IInventoryStack::HasTag(std::string_view tag) const {
    return std::ranges::find(Tags(), tag) != Tags().end();
}

InventoryStack::InventoryStack(const std::string& id, const NodePtr& design)
    : _id(id),
      _type(Raw::GetString(design, "type", "")),
      _design(design),
      _useable(Raw::GetBool(design, "useable", false)),
      _tags(Raw::GetStringList(design, "tags")) {
    const NodePtr behaviour = Raw::TryGetNode(design, "use_behaviour");
    // Without "use_behaviour" the "null" kind is built, so UseBehaviour has an object to return.
    // The behaviour receives this stack before the derived part is constructed, so its constructor
    // must not call into that part.
    _useBehaviour = FactoryManager::Factory().Build<IInventoryItemBehaviour>(
        Raw::GetString(behaviour, "type", "null"), behaviour, *this);
}
// Defined here because the unique_ptr needs the complete behaviour type to delete it.
InventoryStack::~InventoryStack() = default;

// Both lookups run inside AtPlace, which is given the place in the design data.
Owned<IInventoryStack> InventoryStack::Build(const std::string& id, const NodePtr& save) {
    const NodePtr design = DesignOf(id);
    return AtPlace("inventory_stacks", id, [&] {
        return FactoryManager::Factory().Build<IInventoryStack>(Raw::GetString(design, "type", ""), id,
                                                                design, save);
    });
}

NodePtr InventoryStack::DesignOf(const std::string& id) {
    return AtPlace("inventory_stacks", [&] {
        return Raw::GetNode(GameContext::Current().Design().GetNode("inventory_stacks"), id);
    });
}

// The sum is taken in 64 bits, so the largest int plus 1 still clamps to the maximum.
int InventoryStack::AddClamped(int value, int diff, int maximum) {
    return static_cast<int>(std::max<int64_t>(0, std::min<int64_t>(int64_t{value} + diff, maximum)));
}

}  // namespace game
