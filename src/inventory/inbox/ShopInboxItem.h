#pragma once

#include "design/Model.h"
#include "platform/base/Event.h"
#include "platform/base/Owned.h"

namespace game {

class IEntity;
class ShopInboxItemDescription;
class ShopInboxItemGroupDescription;
class ShopInboxItemsDescription;

/// Units of one product that wait in the inbox. Owned by `ShopInbox`, which drops it on `Ended`.
class IShopInboxItem : public IModel, public ISerializableNode {
 public:
    using Creation = Owned<IShopInboxItem>(const NodePtr& save, const ShopInboxItemGroupDescription& group,
                                           const ShopInboxItemDescription& description);

    /// An item of the class that its group names. An unknown id is an error.
    static Owned<IShopInboxItem> Build(const ShopInboxItemsDescription& descriptions, std::string_view id,
                                       const NodePtr& save);

    virtual int Count() const = 0;
    virtual const ShopInboxItemGroupDescription& GroupDescription() const = 0;
    virtual const ShopInboxItemDescription& Description() const = 0;

    /// It can still be taken.
    virtual bool Check() const = 0;
    /// Takes one portion.
    virtual void Take(IEntity* player) = 0;
    /// Raises `Ended` once the item has expired.
    virtual void Update() = 0;
    virtual Owned<IShopInboxItem> Clone(int count) const = 0;
    /// Adds as many of its units as the group's maximum allows.
    virtual void Merge(const IShopInboxItem& newItem) = 0;

    /// With the old and the new count.
    Event<IShopInboxItem&, int, int> Changed;
    Event<IShopInboxItem&> Ended;
};

class ShopInboxItem : public IShopInboxItem {
 public:
    ShopInboxItem(const NodePtr& save, const ShopInboxItemGroupDescription& group,
                  const ShopInboxItemDescription& description);

    int Count() const override { return _count; }
    const ShopInboxItemGroupDescription& GroupDescription() const override { return _group; }
    const ShopInboxItemDescription& Description() const override { return _description; }

    bool Check() const override { return _count > 0; }
    void Update() override {}
    Owned<IShopInboxItem> Clone(int count) const override;
    void Merge(const IShopInboxItem& newItem) override;
    /// A snapshot.
    NodePtr Serialize() const override;

 protected:
    void SetCount(int count);

 private:
    const ShopInboxItemGroupDescription& _group;
    const ShopInboxItemDescription& _description;
    int _count;
};

/// Inventory items, taken into the character's bag in portions. May expire.
class ShopInboxStackItem : public ShopInboxItem {
 public:
    ShopInboxStackItem(const NodePtr& save, const ShopInboxItemGroupDescription& group,
                       const ShopInboxItemDescription& description);

    /// In server seconds.
    double ExpiringTs() const;

    bool Check() const override;
    /// Units that find no room stay in the item.
    void Take(IEntity* player) override;
    void Update() override;
    /// Restarts the expiry.
    void Merge(const IShopInboxItem& newItem) override;
    NodePtr Serialize() const override;

 private:
    double _startTs;
};

}  // namespace game
