#pragma once

#include "inventory/Inventories.h"
#include "rules/Rule.h"

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace game {

// Helpers shared by the item rules.

/// Item ids with their counts, as the design data writes them: {"wood": 10}.
using StackCounts = std::vector<std::pair<std::string, int>>;
inline StackCounts ReadStackCounts(const NodePtr& node, std::string_view key) {
    StackCounts counts;
    const NodePtr child = RawNodeExtension::TryGetNodeById(node, key, "inventory_stacks");
    for (const JsonEntry& entry : *child) {
        counts.emplace_back(entry.Key(), RawNodeExtension::GetInt(child, entry.Key(), 0));
    }
    return counts;
}
/// The same for a key that must be present.
inline StackCounts ReadRequiredStackCounts(const NodePtr& node, std::string_view key) {
    RawNodeExtension::GetNode(node, key);
    return ReadStackCounts(node, key);
}
inline int CountOf(const StackCounts& counts, std::string_view id, int absent) {
    for (const auto& [key, count] : counts) {
        if (key == id) return count;
    }
    return absent;
}

/// The "inventories" or the "equip" of the player's character.
inline Inventories& InventoriesOfCharacter(const IEntity* player, std::string_view key) {
    return PartOf<Inventories>(&PartOf<IEntity>(player, "character"), key);
}

}  // namespace game
