/*
 * Reads an avatar's entry of the design data into a description with read-only access. Characters
 * and inventories are kept as ids, but the default weapon and tool are resolved at once through
 * the current GameContext and held by reference. Those two tables must therefore be in place
 * before an avatar is built, and must outlive it.
 */
#include "actors/avatars/AvatarDescription.h"

#include "actors/ai/BehaviourDescription.h"
#include "actors/weapons/WeaponDescription.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "inventory/tools/ToolDescription.h"
#include "rules/IReward.h"
#include "rules/Rule.h"

namespace game {
namespace {

std::vector<std::pair<std::string, float>> ReadStats(const NodePtr& node) {
    Raw::GetNode(node, "stats");  // has to be there
    const NodePtr stats = Raw::TryGetNodeById(node, "stats", StatIds);
    std::vector<std::pair<std::string, float>> amounts;
    for (const JsonEntry& stat : stats) {
        amounts.emplace_back(stat.Key(), Raw::GetFloat(stats, stat.Key(), 0));
    }
    return amounts;
}

std::vector<AvatarInventoryItemDescription> ReadItems(const NodePtr& node, std::string_view key) {
    std::vector<AvatarInventoryItemDescription> items;
    for (const JsonValue& item : Raw::GetObjectList(node, key)) {
        AtPlace(key, [&] { items.emplace_back(item.AsList()); });
    }
    return items;
}

}  // namespace

AvatarInventoryItemDescription::AvatarInventoryItemDescription(const ListPtr& list)
    : _itemId(Raw::GetString(list, 0, "")) {
    const std::vector<int32_t> range = Raw::GetIntList(list, 1);
    // Both bounds are required: ["axe", [1, 3]] gives 1 and 3, while ["axe", [1]] throws. Numbers
    // after the second are ignored.
    if (range.size() < 2) throw JsonError("\"" + _itemId + "\" needs a smallest and a largest amount");
    _minAmount = range[0];
    _maxAmount = range[1];
}

// The attack and damage rewards fall back to "empty" when their key is absent or holds {}; the
// kill and creation rewards have no such fallback. An unknown weapon id ends construction with
// std::out_of_range.
AvatarDescription::AvatarDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _behaviour(BuildRule<IBehaviourDescription>(node, "behaviour")),
      _characterId(Raw::GetId(node, "character", "characters")),
      _defaultWeapon(
          GameContext::Current().Design().Weapons()[Raw::GetId(node, "default_weapon", "weapons")]),
      _defaultTool(GameContext::Current().Design().Tools()[Raw::GetId(node, "default_tool", "tools")]),
      _stats(ReadStats(node)),
      _inventoryId(Raw::GetId(node, "inventory", "inventories")),
      _equipId(Raw::GetId(node, "equip", "inventories")),
      _equipItems(ReadItems(node, "equip_items")),
      _inventoryItems(ReadItems(node, "inventory_items")),
      _attackReward(BuildRuleOr<IReward>(node, "attack_reward", "empty")),
      _takeDamageReward(BuildRuleOr<IReward>(node, "take_damage_reward", "empty")),
      _killReward(BuildRule<IReward>(node, "kill_reward")),
      _creationReward(BuildRule<IReward>(node, "creation_reward")) {
    for (std::string& tag : Raw::GetStringList(node, "tags")) _tags.insert(std::move(tag));
}
// Defined here because the header only declares IReward and IBehaviourDescription, and unique_ptr
// needs the complete types to delete them.
AvatarDescription::~AvatarDescription() = default;

}  // namespace game
