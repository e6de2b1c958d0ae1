/*
 * Implements the items that wait in the inbox. Build finds the item's group, and the group's type
 * selects the class. After construction the count changes only through SetCount, which raises
 * Changed. A take lowers the count and then raises Ended if Check no longer holds, which makes
 * ShopInbox drop the item.
 */
#include "inventory/inbox/ShopInboxItem.h"

#include "design/Factory.h"
#include "design/GameContext.h"
#include "inventory/inbox/ShopInboxDescriptions.h"
#include "rules/Arguments.h"
#include "rules/rewards/RewardResult.h"

#include <algorithm>

namespace game {
namespace {

double Now() { return GameContext::Current().TsNow().Now(); }

/// Gacha boxes. A take only counts one off: the gacha dialog awards its contents.
class ShopInboxGachaItem : public ShopInboxItem {
 public:
    using ShopInboxItem::ShopInboxItem;
    void Take(IEntity*) override {
        SetCount(Count() - 1);
        // Has to come last, because the owner drops the item on Ended.
        if (!Check()) Ended.Raise(*this);
    }
};

}  // namespace

Owned<IShopInboxItem> IShopInboxItem::Build(const ShopInboxItemsDescription& descriptions,
                                            std::string_view id, const NodePtr& save) {
    const ShopInboxItemDescription& description = descriptions.Items()[id];
    const ShopInboxItemGroupDescription& group = descriptions.Groups()[description.GroupId()];
    return FactoryManager::Factory().Build<IShopInboxItem>(group.Type(), save, group, description);
}

ShopInboxItem::ShopInboxItem(const NodePtr& save, const ShopInboxItemGroupDescription& group,
                             const ShopInboxItemDescription& description)
    : _group(group), _description(description), _count(Raw::GetInt(save, "count", 0)) {}

Owned<IShopInboxItem> ShopInboxItem::Clone(int count) const {
    // Serialize is virtual, so a stack item's "start_ts" goes into the copy too. Only the count is
    // replaced, and the same group type leads the factory to the same class.
    const NodePtr save = Serialize();
    save->Set("count", count);
    return FactoryManager::Factory().Build<IShopInboxItem>(_group.Type(), save, _group, _description);
}

void ShopInboxItem::Merge(const IShopInboxItem& newItem) {
    // With a maximum of 10, a count of 8 and 5 new units, 2 are added. The other 3 are not
    // reported back, so the caller must pass no more than fits, as ShopInbox::Add does.
    SetCount(_count + std::min(newItem.Count(), _group.MaxAmount() - _count));
}

void ShopInboxItem::SetCount(int count) {
    // Stored before the event, so handlers that call Count() already see the new value.
    const int old = std::exchange(_count, count);
    Changed.Raise(*this, old, count);
}

NodePtr ShopInboxItem::Serialize() const {
    NodePtr node = JsonNode::Make(3);
    node->Set("id", _description.Id());
    node->Set("count", _count);
    return node;
}

// Without a saved "start_ts" the expiry runs from the moment the item is built.
ShopInboxStackItem::ShopInboxStackItem(const NodePtr& save, const ShopInboxItemGroupDescription& group,
                                       const ShopInboxItemDescription& description)
    : ShopInboxItem(save, group, description), _startTs(Raw::GetDouble(save, "start_ts", Now())) {}

double ShopInboxStackItem::ExpiringTs() const { return _startTs + GroupDescription().ExpiringTime(); }

// The end is exclusive: with an expiring time of 100, an item is valid 99 seconds after its start
// and no longer at 100. A group with no expiring time skips the clock.
bool ShopInboxStackItem::Check() const {
    return ShopInboxItem::Check() && (!GroupDescription().IsExpired() || Now() < ExpiringTs());
}

void ShopInboxStackItem::Take(IEntity* player) {
    const IReward* reward = GroupDescription().TakeReward();
    if (!reward) throw std::invalid_argument("\"" + GroupDescription().Id() + "\" has no \"take_reward\"");

    const int amount = std::min(GroupDescription().TakeSize(), Count());
    Arguments arguments;
    arguments.AddLong("amount", amount);
    arguments.AddString("stack", Description().StackId());
    const auto result = reward->Award(player, &arguments);
    // The whole portion is subtracted and what found no room is added back: 3 units, a portion of
    // 3 and a rest of 1 leave 1. The reward must return an InboxStackTakeRewardResult, or the cast
    // throws std::bad_cast.
    SetCount(Count() - amount + dynamic_cast<const InboxStackTakeRewardResult&>(*result).RestCount());
    Update();
}

void ShopInboxStackItem::Update() {
    if (!Check()) Ended.Raise(*this);
}

void ShopInboxStackItem::Merge(const IShopInboxItem& newItem) {
    // Set before the base merges, so handlers of Changed see the new expiry. It applies to the
    // units already held as well.
    _startTs = Now();
    ShopInboxItem::Merge(newItem);
}

NodePtr ShopInboxStackItem::Serialize() const {
    NodePtr node = ShopInboxItem::Serialize();
    node->Set("start_ts", _startTs);
    return node;
}

// These names are the "type" values of the groups in the design data.
void RegisterShopInboxItem(FactoryBuilder& factory) {
    factory.AddVariant<IShopInboxItem, ShopInboxStackItem>("stack");
    factory.AddVariant<IShopInboxItem, ShopInboxGachaItem>("gacha");
}

}  // namespace game
