/*
 * Reads the inbox section of the design data into groups, which hold the stacking and expiry
 * rules, and items, which refer to a group by id.
 */
#include "inventory/inbox/ShopInboxDescriptions.h"

#include "rules/Rule.h"

namespace game {

// A missing "max_amount" reads as 0 and is rejected, since ShopInbox::Add relies on room for at
// least one unit.
ShopInboxItemGroupDescription::ShopInboxItemGroupDescription(const std::string& id, const NodePtr& node)
    : TypedDescription(id, node),
      _maxAmount(AboveZero("max_amount", Raw::GetInt(node, "max_amount", 0))),
      _takeSize(Raw::GetInt(node, "take_size", 0)),
      _expiringTime(Raw::GetInt(node, "expiring_time", 0)),
      _takeReward(TryBuildRule<IReward>(node, "take_reward")) {}

ShopInboxItemDescription::ShopInboxItemDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _groupId(Raw::GetId(node, "group", "inbox_items.groups")),
      _stackId(Raw::TryGetId(node, "stack", "inventory_stacks or shop_gachas")) {}

ShopInboxItemsDescription::ShopInboxItemsDescription(const NodePtr& node)
    : TypedDescription("0", node),
      _groups(BuildDictionaryDescription<ShopInboxItemGroupDescription>(Raw::GetNode(node, "groups"))),
      _items(BuildDictionaryDescription<ShopInboxItemDescription>(Raw::GetNode(node, "items"))) {}

}  // namespace game
