/*
 * Implements the storage behind JSON values: texts, and reference-counted nodes and lists that can
 * hold their first items in their own allocation. Copying a JsonValue shares its node or list,
 * while Copy duplicates the whole tree. A node keeps its entries in insertion order and, once
 * large, finds them through a hash index built on demand. Keys are compared by address, so equal
 * texts must share one JsonKey.
 */
#include "platform/json/Json.h"

#include "platform/json/JsonKey.h"

#include <algorithm>
#include <new>

namespace platform {
namespace {

constexpr size_t SearchedEntries = 16;  // larger nodes get a hash index
// Marks a free index slot. Capacities stay below it, so it is never the position of an entry.
constexpr uint32_t Empty = UINT32_MAX;

const char* NameOf(JsonValue::Kind kind) {
    // Indexed by Kind, so the order must match that enum.
    static constexpr const char* names[] = {"null",   "a boolean", "an integer", "a number",
                                            "a text", "a node",    "a list"};
    return names[static_cast<size_t>(kind)];
}

/// Allocates a T with inline storage for `capacity` items: one allocation for most nodes and lists.
template <class T, class Item>
T* Allocate(size_t capacity) {
    if (capacity >= Empty) throw std::length_error("a JSON node or list of more than 4 billion entries");
    // This is raw memory: the caller constructs the object in it and passes on the same capacity.
    return static_cast<T*>(::operator new(sizeof(T) + capacity * sizeof(Item)));
}

/// Items are trivially relocatable, so they are moved with memcpy.
template <class Item>
Item* MoveToLarger(Item* items, uint32_t size, uint32_t& capacity, const Item* inside) {
    if (capacity >= Empty / 2) throw std::length_error("a JSON node or list of more than 2 billion entries");
    // Grows from 0 to 4 and then doubles; the check above keeps the result within 32 bits.
    capacity = std::max<uint32_t>(4, capacity * 2);
    auto* larger = static_cast<Item*>(::operator new(capacity * sizeof(Item)));
    if (size > 0)
        std::memcpy(static_cast<void*>(larger), static_cast<const void*>(items), size * sizeof(Item));
    // The array inside the object's own allocation must not be freed by itself. The old items get
    // no destructor call, since their bytes live on in the new array.
    if (items != inside) ::operator delete(items);
    return larger;
}

}  // namespace

void RaiseNullNode() { throw JsonError("expected a node or a list, found null"); }

JsonValue::JsonValue(std::string_view text) : _kind(Kind::Text) {
    // A short text lies in the value itself, with its size in _length. A longer one puts a pointer
    // and a 32-bit length into the same bytes, and IsLong in _length tells the two apart.
    if (text.size() <= ShortText) {
        std::copy(text.begin(), text.end(), _bytes);
        _length = static_cast<uint8_t>(text.size());
        return;
    }
    if (text.size() > UINT32_MAX) throw std::length_error("a JSON text of more than 4 GB");
    auto* copy = static_cast<char*>(::operator new(text.size()));
    std::memcpy(copy, text.data(), text.size());
    const auto length = static_cast<uint32_t>(text.size());
    std::memcpy(_bytes, &copy, sizeof copy);
    std::memcpy(_bytes + sizeof copy, &length, sizeof length);
    _length = IsLong;
}

// The value takes over the pointer's reference.
JsonValue::JsonValue(NodePtr node) {
    // Emptying the pointer hands its reference to the value, so the count stays the same.
    if (node) *this = JsonValue(Kind::Node, std::exchange(node._target, nullptr));
}
JsonValue::JsonValue(ListPtr list) {
    if (list) *this = JsonValue(Kind::List, std::exchange(list._target, nullptr));
}

JsonValue::JsonValue(const JsonValue& other) {
    // A long text owns its buffer, so the copy needs one of its own. Other kinds can be copied
    // byte by byte, with one more use counted for a node or list.
    if (other._kind == Kind::Text && other._length == IsLong) {
        *this = JsonValue(other.AsText());
        return;
    }
    std::memcpy(static_cast<void*>(this), static_cast<const void*>(&other), sizeof other);
    if (_kind == Kind::Node) ++Load<JsonNode*>(Kind::Node)->_uses;
    if (_kind == Kind::List) ++Load<JsonList*>(Kind::List)->_uses;
}

// Recurses into nodes and lists, so the result shares none of them with the original. A node that
// contained itself would never finish.
JsonValue JsonValue::Copy() const {
    if (_kind == Kind::Node) return Load<JsonNode*>(Kind::Node)->Copy();
    if (_kind == Kind::List) return Load<JsonList*>(Kind::List)->Copy();
    return *this;
}

// Call this only for a long text, a node or a list: a short text has no buffer to free, and every
// kind but text and node is treated as a list here.
void JsonValue::Release() {
    if (_kind == Kind::Text) {
        ::operator delete(Load<char*>(Kind::Text));
    } else if (_kind == Kind::Node) {
        auto* node = Load<JsonNode*>(Kind::Node);
        if (--node->_uses == 0) JsonNode::Free(node);
    } else {
        auto* list = Load<JsonList*>(Kind::List);
        if (--list->_uses == 0) JsonList::Free(list);
    }
}

void JsonValue::Mismatch(Kind wanted) const {
    throw JsonError(std::string("expected ") + NameOf(wanted) + ", found " + NameOf(_kind));
}

std::string_view JsonEntry::Key() const { return _key->Text(); }

NodePtr JsonNode::Make(size_t capacity) {
    return NodePtr(new (Allocate<JsonNode, JsonEntry>(capacity)) JsonNode(static_cast<uint32_t>(capacity)));
}
JsonNode::JsonNode(uint32_t capacity) : _capacity(capacity), _entries(Inside()) {}
JsonNode::~JsonNode() {
    Clear();
    // Only an array that has outgrown the inline storage is a separate allocation.
    if (_entries != Inside()) ::operator delete(_entries);
}
void JsonNode::Free(JsonNode* node) {
    // The object was constructed in a larger raw block, so destroying it and freeing the block are
    // separate steps.
    node->~JsonNode();
    ::operator delete(node);
}

NodePtr JsonNode::Copy() const {
    // The capacity fits exactly, so nothing has to grow. _size rises after each finished entry: if
    // a copy throws, only the finished ones are destroyed.
    NodePtr copy = Make(_size);
    for (const JsonEntry& entry : *this) {
        new (copy->_entries + copy->_size) JsonEntry(entry._key, entry._value.Copy());
        ++copy->_size;
    }
    return copy;
}

void JsonNode::Clear() {
    DropIndex();
    // Shrink first: destroying a value may run code that looks at this node.
    while (_size > 0) _entries[--_size].~JsonEntry();
}

const JsonValue* JsonNode::Find(std::string_view text) const {
    // A text without a JsonKey cannot be in this node, so there is nothing to search.
    const JsonKey* key = _size > 0 ? JsonKey::Find(text) : nullptr;
    const JsonEntry* entry = key ? FindEntry(key) : nullptr;
    return entry ? &entry->_value : nullptr;
}

JsonEntry* JsonNode::FindEntry(const JsonKey* key) const {
    if (_size <= SearchedEntries) {
        for (JsonEntry* it = _entries; it != _entries + _size; ++it) {
            if (it->_key == key) return it;
        }
        return nullptr;
    }
    // Built by the first lookup in a large node, so even a const lookup can write to the node.
    if (!_index) BuildIndex();
    // Linear probing from the key's hash. The index size is a power of two, so the mask wraps
    // around, and at least half the slots are Empty, so the loop ends.
    for (uint32_t at = key->Hash();; ++at) {
        const uint32_t entry = _index[at & (_indexSize - 1)];
        if (entry == Empty) return nullptr;
        if (_entries[entry]._key == key) return _entries + entry;
    }
}

// The key must not be in the node yet; EntryOf checks that first. Growing moves the entries, which
// invalidates pointers and references to them.
void JsonNode::Append(const JsonKey* key) {
    if (_size == _capacity) _entries = MoveToLarger(_entries, _size, _capacity, Inside());
    // Keeps the index at most half full: with 64 slots, the 33rd entry drops it and the next
    // lookup builds a larger one.
    if (_index && (_size + 1) * 2 > _indexSize) DropIndex();
    if (_index) {
        uint32_t at = key->Hash();
        while (_index[at & (_indexSize - 1)] != Empty) ++at;
        _index[at & (_indexSize - 1)] = _size;
    }
    new (_entries + _size) JsonEntry(key, {});
    ++_size;
}

void JsonNode::BuildIndex() const {
    // Sized for the capacity too, so that appending up to it needs no rebuild: a capacity of 40
    // gives 128 slots.
    _indexSize = 64;
    while (_indexSize < std::max(_size, _capacity) * 2) _indexSize *= 2;
    _index = static_cast<uint32_t*>(::operator new(_indexSize * sizeof(uint32_t)));
    std::fill_n(_index, _indexSize, Empty);
    for (uint32_t i = 0; i < _size; ++i) {
        uint32_t at = _entries[i]._key->Hash();
        while (_index[at & (_indexSize - 1)] != Empty) ++at;
        _index[at & (_indexSize - 1)] = i;
    }
}

// Deleting null does nothing, so this may be called without an index.
void JsonNode::DropIndex() const { ::operator delete(std::exchange(_index, nullptr)); }

JsonEntry& JsonNode::EntryOf(const JsonKey* key) {
    if (JsonEntry* entry = FindEntry(key)) return *entry;
    Append(key);
    return _entries[_size - 1];
}

JsonSlot JsonNode::SlotOf(std::string_view text) {
    const JsonKey* key = JsonKey::Make(text);
    // A position survives the growth of the array, which a pointer would not. Removing an earlier
    // entry still shifts it.
    return {key, static_cast<size_t>(&EntryOf(key) - _entries)};
}

void JsonNode::Set(std::string_view key, JsonValue value) {
    EntryOf(JsonKey::Make(key))._value = std::move(value);
}

void JsonNode::Remove(std::string_view text) {
    const JsonKey* key = JsonKey::Find(text);
    JsonEntry* entry = key ? FindEntry(key) : nullptr;
    if (!entry) return;
    // Every later entry moves down by one, so the stored positions would be wrong.
    DropIndex();
    const JsonValue removed = std::move(entry->_value);  // freed once the node is consistent
    // Closing the gap keeps the order and leaves a moved-from entry at the end, which is then
    // destroyed.
    std::move(entry + 1, _entries + _size, entry);
    _entries[--_size].~JsonEntry();
}

ListPtr JsonList::Make(size_t capacity) {
    return ListPtr(new (Allocate<JsonList, JsonValue>(capacity)) JsonList(static_cast<uint32_t>(capacity)));
}
JsonList::JsonList(uint32_t capacity) : _capacity(capacity), _values(Inside()) {}
JsonList::~JsonList() {
    Clear();
    if (_values != Inside()) ::operator delete(_values);
}
void JsonList::Free(JsonList* list) {
    list->~JsonList();
    ::operator delete(list);
}

ListPtr JsonList::Copy() const {
    ListPtr copy = Make(_size);
    for (const JsonValue& value : *this) {
        new (copy->_values + copy->_size) JsonValue(value.Copy());
        ++copy->_size;
    }
    return copy;
}

// Counts down before each destructor runs, as JsonNode::Clear does, so the list never shows a
// destroyed value.
void JsonList::Clear() {
    while (_size > 0) _values[--_size].~JsonValue();
}

// Taking the value by copy or move keeps it valid while the array grows, even when it came from
// this list.
void JsonList::Add(JsonValue value) {
    if (_size == _capacity) _values = MoveToLarger(_values, _size, _capacity, Inside());
    new (_values + _size) JsonValue(std::move(value));
    ++_size;
}

void JsonList::Insert(size_t index, JsonValue value) {
    if (index > _size) OutOfRange(index);
    // Appends, then rotates the last value into place: x at index 1 of a, b, c gives a, b, c, x
    // and then a, x, b, c. An index equal to the size just appends.
    Add(std::move(value));
    std::rotate(_values + index, _values + _size - 1, _values + _size);
}

void JsonList::RemoveAt(size_t index) {
    // Held until the function returns, so whatever its destructor frees goes after the list is
    // consistent again.
    const JsonValue removed = std::move(At(index));
    std::move(_values + index + 1, _values + _size, _values + index);
    _values[--_size].~JsonValue();
}

void JsonList::OutOfRange(size_t index) const {
    throw JsonError("index " + std::to_string(index) + " is outside a list of " + std::to_string(_size));
}

}  // namespace platform
