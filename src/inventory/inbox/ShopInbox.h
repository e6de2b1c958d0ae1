#pragma once

#include "inventory/inbox/ShopInboxItem.h"

#include <cstdint>
#include <vector>

namespace game {

/// The "shop_inbox" of the player: what was bought or given and has not been taken yet.
class ShopInbox : public IModel, public ISerializableNode {
 public:
    /// A saved item that the design data does not know is left out, but stays in the save: it may be paid
    /// for.
    ShopInbox(const NodePtr& save, const ShopInboxItemsDescription& description);

    /// In order of arrival.
    const std::vector<Owned<IShopInboxItem>>& Items() const { return _items; }

    /// Places a delivery: fills up valid items of its kind, then opens new ones.
    void Add(const IShopInboxItem& delivery);
    void ClearUnavailableItems();

    /// A snapshot without expired and empty items.
    NodePtr Serialize() const override;

    Event<ShopInbox&, IShopInboxItem&> ItemAdded;
    /// A delivery, a new item or a removed one. A take that leaves its item raises only that item's event.
    Event<ShopInbox&> Changed;

 private:
    IShopInboxItem& Append(Owned<IShopInboxItem> item);
    void Remove(IShopInboxItem& item);

    std::vector<Owned<IShopInboxItem>> _items;
    std::vector<NodePtr> _unknownItems;
    int64_t _index;  // items ever added
};

}  // namespace game
