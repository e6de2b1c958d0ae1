/*
 * Keeps the player's waiting deliveries as a list of items and writes them back to the save.
 * Loaded and newly delivered items both enter through Append, which subscribes Remove to the
 * item's Ended event, so an item that ends leaves the list by itself. Saved entries without design
 * data are held apart as raw nodes and only rejoin the others in Serialize.
 */
#include "inventory/inbox/ShopInbox.h"

#include "inventory/inbox/ShopInboxDescriptions.h"
#include "platform/base/Log.h"

#include <algorithm>

namespace game {
namespace {

/// Older saves keep the id under "stack" or "gacha".
std::string SavedItemId(const NodePtr& save) {
    if (save->Contains("id")) return Raw::GetString(save, "id", "");
    // A missing "type" counts as "stack". For example, {"type": "gacha", "gacha": "box"} gives
    // "box".
    return Raw::GetString(save, Raw::GetString(save, "type", "stack") == "stack" ? "stack" : "gacha", "");
}

}  // namespace

ShopInbox::ShopInbox(const NodePtr& save, const ShopInboxItemsDescription& description)
    : _index(Raw::GetLong(save, "index", 0)) {
    for (const NodePtr& node : Raw::GetNodeList(save, "items")) {
        const std::string id = SavedItemId(node);
        const ShopInboxItemDescription* item = description.Items().Find(id);
        // The group is checked as well, because Build looks it up through the item and needs both.
        // An item whose group is gone is therefore kept as unknown.
        if (item && description.Groups().Contains(item->GroupId())) {
            Append(IShopInboxItem::Build(description, id, node));
        } else {
            LogWarning("the inbox item \"" + id + "\" is not in the design data");
            _unknownItems.push_back(node);
        }
    }
}

void ShopInbox::Add(const IShopInboxItem& delivery) {
    const int max = delivery.GroupDescription().MaxAmount();
    const auto hasRoom = [&](const Owned<IShopInboxItem>& item) {
        // Check keeps expired items out: merging into one would restart its expiry and revive its
        // old units.
        return item->Description().Id() == delivery.Description().Id() && item->Check() &&
               item->Count() < max;
    };
    // With a maximum of 5, an item holding 3 and a delivery of 9, the passes place 2, 5 and 2,
    // leaving 5, 5 and 2. The maximum must be above zero, or a pass would place nothing and the
    // loop would not end.
    for (int remaining = delivery.Count(); remaining > 0;) {
        const auto open = std::ranges::find_if(_items, hasRoom);
        const int amount = std::min(remaining, open == _items.end() ? max : max - (*open)->Count());
        remaining -= amount;
        if (open != _items.end()) {
            (*open)->Merge(*delivery.Clone(amount));
        } else {
            IShopInboxItem& item = Append(delivery.Clone(amount));
            // Counted here and not in Append, which also runs for items loaded from the save.
            ++_index;
            ItemAdded.Raise(*this, item);
            Changed.Raise(*this);
        }
    }
    Changed.Raise(*this);
}

void ShopInbox::ClearUnavailableItems() {
    // Collected first, because Remove erases from _items and would invalidate the iteration.
    std::vector<IShopInboxItem*> unavailable;
    for (const auto& item : _items) {
        if (!item->Check()) unavailable.push_back(item.get());
    }
    for (IShopInboxItem* item : unavailable) Remove(*item);
}

IShopInboxItem& ShopInbox::Append(Owned<IShopInboxItem> item) {
    item->Ended.Add<&ShopInbox::Remove>(this);
    return *_items.emplace_back(std::move(item));
}

void ShopInbox::Remove(IShopInboxItem& item) {
    // Unsubscribes before the erase, which gives up the inbox's ownership; the reference must not
    // be used after that.
    item.Ended.Remove<&ShopInbox::Remove>(this);
    std::erase_if(_items, [&](const auto& it) { return it.get() == &item; });
    Changed.Raise(*this);
}

NodePtr ShopInbox::Serialize() const {
    const ListPtr items = JsonList::Make(_items.size());
    for (const auto& item : _items) {
        if (item->Check()) items->Add(item->Serialize());
    }
    // Written back untouched, but after the known items, so their place in the list can change.
    for (const NodePtr& item : _unknownItems) items->Add(item);
    NodePtr node = JsonNode::Make(2);
    node->Set("index", _index);
    node->Set("items", items);
    return node;
}

}  // namespace game
