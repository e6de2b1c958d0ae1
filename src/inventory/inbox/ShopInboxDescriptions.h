#pragma once

#include "design/Description.h"
#include "rules/IReward.h"

namespace game {

/// How a kind of inbox item stacks, expires and is taken. Its type names the item class.
class ShopInboxItemGroupDescription : public TypedDescription {
 public:
    ShopInboxItemGroupDescription(const std::string& id, const NodePtr& node);

    /// Units in one inbox item; at least 1.
    int MaxAmount() const { return _maxAmount; }
    /// Units that one take moves.
    int TakeSize() const { return _takeSize; }
    /// Seconds that a stack item stays valid.
    int ExpiringTime() const { return _expiringTime; }
    /// Items of this group can expire.
    bool IsExpired() const { return _expiringTime > 0; }
    /// Null for groups that hand out no stacks.
    const IReward* TakeReward() const { return _takeReward.get(); }

 private:
    int _maxAmount, _takeSize, _expiringTime;
    std::unique_ptr<const IReward> _takeReward;
};

class ShopInboxItemDescription : public Description {
 public:
    ShopInboxItemDescription(const std::string& id, const NodePtr& node);

    const std::string& GroupId() const { return _groupId; }
    /// The inventory item that a stack item hands out, or the gacha of a box.
    const std::string& StackId() const { return _stackId; }

 private:
    std::string _groupId, _stackId;
};

/// The section "inbox_items".
class ShopInboxItemsDescription : public TypedDescription {
 public:
    explicit ShopInboxItemsDescription(const NodePtr& node);

    const Descriptions<ShopInboxItemGroupDescription>& Groups() const { return _groups; }
    const Descriptions<ShopInboxItemDescription>& Items() const { return _items; }

 private:
    Descriptions<ShopInboxItemGroupDescription> _groups;
    Descriptions<ShopInboxItemDescription> _items;
};

}  // namespace game
