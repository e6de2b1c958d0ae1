#pragma once

#include "design/Model.h"
#include "design/RawNodeExtension.h"
#include "design/Saved.h"
#include "platform/base/Event.h"
#include "platform/base/Owned.h"

#include <algorithm>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace game {

class ITsNow;

/// A saved collection of a location's characters, chests, trees or vehicles. Each item has an index ("0",
/// "1", …) that is never reused, so it identifies the item for the life of the save.
///
/// Saved as {"index": the next one, "items": {index: {"description_id", "item": the item's live node}}}.
///
/// A subclass builds the items and subscribes to them. `TContext` is what it needs for that, mostly design
/// data. Its constructor ends with `Load(save)`, since its overrides exist only then.
template <class T, class TContext>
class IndexedCollection : public IModel, public ILiveModel {
 public:
    Event<IndexedCollection&, T&> Added;
    Event<IndexedCollection&, T&> Removed;
    /// After each of the others, and when an item changes. Loading raises nothing.
    Event<IndexedCollection&> Changed;

    const LiveNode& Node() const override { return _rawData; }

    int Count() const { return static_cast<int>(_items.size()); }
    /// A snapshot in insertion order, so the caller may add and remove items while iterating.
    std::vector<T*> Items() const {
        return Matching([](const T&) { return true; });
    }
    /// Null when absent.
    T* GetItem(std::string_view index) const {
        const auto entry = std::ranges::find(_items, index, &Entry::index);
        return entry == _items.end() ? nullptr : entry->item.get();
    }
    /// Throws for an item that is not in the collection.
    const std::string& GetIndex(const T& item) const {
        for (const Entry& it : _items) {
            if (it.item.get() == &item) return it.index;
        }
        throw std::invalid_argument("asked for the index of an item that is not in the collection");
    }

    // By the id of the item, of which there may be many, not by its index.
    bool ContainsKey(std::string_view id) const {
        return std::ranges::any_of(_items, [&](const Entry& it) { return GetItemId(*it.item) == id; });
    }
    std::vector<T*> operator[](std::string_view id) const {
        return Matching([&](const T& item) { return GetItemId(item) == id; });
    }

    /// Takes an `Owned<T>`, or shares an item with another owner: the player's corpse belongs to a location
    /// and to the profile. Returns the index.
    std::string AddItem(std::shared_ptr<T> item) {
        if (_index == INT32_MAX) throw std::overflow_error("the collection has run out of indexes");
        const std::string index = std::to_string(_index);
        Insert(index, item);
        _index = _index + 1;
        CallAdded(*item);
        return index;
    }
    /// A new item of this description.
    std::string AddItem(const std::string& descriptionId) {
        return AddItem(BuildItem(descriptionId, JsonNode::Make()));
    }
    /// Throws for an unknown index.
    void RemoveItem(std::string_view index) {
        const auto entry = std::ranges::find(_items, index, &Entry::index);
        if (entry == _items.end()) {
            throw std::out_of_range("no item has the index \"" + std::string(index) + "\"");
        }
        DetachItem(*entry->item);
        const Entry removed = std::move(*entry);
        _items.erase(entry);
        _rawItems->Remove(removed.index);
        CallRemoved(*removed.item);
    }

 protected:
    IndexedCollection(const ITsNow& tsNow, TContext context, const char* itemKey = "item")
        : _tsNow(tsNow), _context(std::move(context)), _itemKey(itemKey) {
        _rawData.Set("items", _rawItems);
    }

    void Load(const NodePtr& save) {
        _index = RawNodeExtension::GetInt(save, "index", 0);
        const NodePtr items = RawNodeExtension::TryGetNode(save, "items");
        for (const JsonEntry& saved : *items) {
            const std::string index(saved.Key());
            AtPlace(index, [&] {
                const NodePtr entry = saved.Value().AsNode();
                Insert(index, BuildItem(RawNodeExtension::GetString(entry, "description_id", ""),
                                        RawNodeExtension::GetNode(entry, _itemKey)));
            });
        }
    }

    std::vector<std::string> Keys() const {
        std::vector<std::string> keys;
        for (const Entry& it : _items) keys.push_back(it.index);
        return keys;
    }
    /// Drops every item without raising Removed, and starts the indexes at 0 again.
    void Clear() {
        for (const Entry& it : _items) DetachItem(*it.item);
        _items.clear();
        _rawItems->Clear();
        _index = 0;
        CallChanged();
    }

    void CallAdded(T& item) {
        Added.Raise(*this, item);
        CallChanged();
    }
    void CallRemoved(T& item) {
        Removed.Raise(*this, item);
        CallChanged();
    }
    void CallChanged() { Changed.Raise(*this); }

    const ITsNow& TsNow() const { return _tsNow; }
    const TContext& Context() const { return _context; }

 private:
    /// `save`: the item's own node, empty for a new one.
    virtual Owned<T> BuildItem(const std::string& descriptionId, const NodePtr& save) = 0;
    /// The id that `BuildItem` needs to make the item again.
    virtual const std::string& GetDescriptionId(const T& item) const = 0;
    /// The id that `ContainsKey` and `operator[]` match.
    virtual const std::string& GetItemId(const T& item) const = 0;
    /// Called for each added item: the subclass subscribes here, and calls `CallChanged` on a change.
    virtual void AttachItem(T& item) = 0;
    virtual void DetachItem(T& item) = 0;

    static NodePtr GetItemRawData(const ILiveModel& item) { return item.Serialize(); }

    struct Entry {
        std::string index;
        std::shared_ptr<T> item;
    };

    template <class Matches>
    std::vector<T*> Matching(Matches matches) const {
        std::vector<T*> items;
        for (const Entry& it : _items) {
            if (matches(*it.item)) items.push_back(it.item.get());
        }
        return items;
    }

    void Insert(const std::string& index, std::shared_ptr<T> item) {
        if (_rawItems->Contains(index)) throw std::invalid_argument("the index \"" + index + "\" is taken");
        T& added = *_items.emplace_back(index, std::move(item)).item;
        AttachItem(added);
        const NodePtr entry = JsonNode::Make(2);
        entry->Set("description_id", GetDescriptionId(added));
        entry->Set(_itemKey, GetItemRawData(added));
        _rawItems->Set(index, entry);
    }

    const ITsNow& _tsNow;
    TContext _context;
    const char* _itemKey;  // under which an entry saves its item
    std::vector<Entry> _items;
    LiveNode _rawData{2};
    NodePtr _rawItems = JsonNode::Make();
    Saved<int32_t> _index{_rawData, "index", 0};  // the next index
};

}  // namespace game
