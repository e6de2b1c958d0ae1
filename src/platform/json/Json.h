#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

namespace platform {

class JsonNode;
class JsonList;
class JsonValue;
class JsonKey;

/// A parse, conversion or write error.
class JsonError : public std::runtime_error {
 public:
    using std::runtime_error::runtime_error;
};

[[noreturn]] void RaiseNullNode();

/// Intrusive reference-counted pointer to a node or list. Nodes are shared and live: a parent that embeds its
/// child's node is saved with the child's current state. The count is not atomic, so a tree belongs to one
/// thread and a worker gets a deep copy (`JsonValue::Copy`).
template <class T>
class JsonPtr {
 public:
    JsonPtr() = default;
    JsonPtr(std::nullptr_t) {}
    explicit JsonPtr(T* target) : _target(target) {
        if (_target) ++_target->_uses;
    }
    JsonPtr(const JsonPtr& other) : JsonPtr(other._target) {}
    JsonPtr(JsonPtr&& other) noexcept : _target(std::exchange(other._target, nullptr)) {}
    JsonPtr& operator=(JsonPtr other) noexcept {
        std::swap(_target, other._target);
        return *this;
    }
    ~JsonPtr() {
        if (_target && --_target->_uses == 0) T::Free(_target);
    }

    T* Get() const { return _target; }
    /// Throws for null, which an external document may hold where a node is expected.
    T* operator->() const { return &**this; }
    T& operator*() const [[clang::lifetimebound]] {
        if (!_target) RaiseNullNode();
        return *_target;
    }
    explicit operator bool() const { return _target != nullptr; }
    // Iterate over the pointer, not the target: that keeps the tree alive during the loop.
    auto begin() const { return (**this).begin(); }
    auto end() const { return (**this).end(); }
    friend bool operator==(const JsonPtr&, const JsonPtr&) = default;

 private:
    friend class JsonValue;
    T* _target = nullptr;
};

using NodePtr = JsonPtr<JsonNode>;
using ListPtr = JsonPtr<JsonList>;

/// A JSON value in 16 bytes, with short strings inline. 1 and 1.0 stay distinct. Copying shares the node or
/// list; `Copy` makes a deep copy.
class JsonValue {
 public:
    enum class Kind : uint8_t { Null, Bool, Integer, Double, Text, Node, List };

    JsonValue() = default;
    JsonValue(std::nullptr_t) {}
    template <std::same_as<bool> Bool>  // no implicit pointer-to-bool conversion
    JsonValue(Bool value) : JsonValue(Kind::Bool, static_cast<int64_t>(value)) {}
    JsonValue(int value) : JsonValue(Kind::Integer, static_cast<int64_t>(value)) {}
    JsonValue(int64_t value) : JsonValue(Kind::Integer, value) {}
    JsonValue(double value) : JsonValue(Kind::Double, value) {}
    /// Remembers that it was a float, to be written with float precision.
    JsonValue(float value) : JsonValue(Kind::Double, static_cast<double>(value)) { _length = IsFloat; }
    JsonValue(std::string_view text);
    JsonValue(const char* text) : JsonValue(std::string_view(text)) {}
    JsonValue(const std::string& text) : JsonValue(std::string_view(text)) {}
    JsonValue(NodePtr node);
    JsonValue(ListPtr list);

    JsonValue(const JsonValue& other);
    JsonValue(JsonValue&& other) noexcept {
        std::memcpy(static_cast<void*>(this), static_cast<const void*>(&other), sizeof other);
        other._kind = Kind::Null;
    }
    JsonValue& operator=(JsonValue other) noexcept {
        Swap(other);
        return *this;
    }
    ~JsonValue() {
        if (HoldsMemory()) Release();
    }

    Kind GetKind() const { return _kind; }
    bool IsNull() const { return _kind == Kind::Null; }

    // These throw JsonError for another kind. AsDouble also accepts an integer; AsNode and AsList return null
    // for null.
    bool AsBool() const { return Load<int64_t>(Kind::Bool) != 0; }
    int64_t AsInteger() const { return Load<int64_t>(Kind::Integer); }
    double AsDouble() const {
        return _kind == Kind::Integer ? static_cast<double>(AsInteger()) : Load<double>(Kind::Double);
    }
    /// Valid until the value, or the node or list that holds it, changes.
    std::string_view AsText() const [[clang::lifetimebound]] {
        if (_kind != Kind::Text) Mismatch(Kind::Text);
        if (_length != IsLong) return {_bytes, _length};
        return {Load<const char*>(Kind::Text), LongLength()};
    }
    NodePtr AsNode() const;
    ListPtr AsList() const;

    /// True for a number that was put in as a float.
    bool IsSingle() const { return _kind == Kind::Double && _length == IsFloat; }
    /// A deep copy that shares nothing with this value and may go to another thread.
    JsonValue Copy() const;

 private:
    friend class JsonSnapshot;

    static constexpr size_t ShortText = 14;
    static constexpr uint8_t IsLong = 255;  // _length of a heap-allocated string
    static constexpr uint8_t IsFloat = 1;   // _length of a double that came as a float

    template <class T>
    JsonValue(Kind kind, T content) : _kind(kind) {
        std::memcpy(_bytes, &content, sizeof content);
    }
    template <class T>
    T Load(Kind kind) const {
        if (_kind != kind) Mismatch(kind);
        T content;
        std::memcpy(&content, _bytes, sizeof content);
        return content;
    }
    uint32_t LongLength() const {
        uint32_t length;
        std::memcpy(&length, _bytes + sizeof(char*), sizeof length);
        return length;
    }
    bool HoldsMemory() const { return _kind >= Kind::Text && (_kind != Kind::Text || _length == IsLong); }
    void Swap(JsonValue& other) noexcept {
        char bytes[sizeof(JsonValue)];
        std::memcpy(bytes, static_cast<void*>(this), sizeof bytes);
        std::memcpy(static_cast<void*>(this), static_cast<void*>(&other), sizeof bytes);
        std::memcpy(static_cast<void*>(&other), bytes, sizeof bytes);
    }
    void Release();
    [[noreturn]] void Mismatch(Kind wanted) const;

    alignas(8) char _bytes[ShortText] = {};
    uint8_t _length = 0;
    Kind _kind = Kind::Null;
};
static_assert(sizeof(JsonValue) == 16);

/// A key and its value, as seen when iterating over a node.
class JsonEntry {
 public:
    std::string_view Key() const;
    const JsonValue& Value() const { return _value; }

 private:
    friend class JsonNode;
    friend class JsonSnapshot;
    JsonEntry(const JsonKey* key, JsonValue value) : _key(key), _value(std::move(value)) {}

    const JsonKey* _key;
    JsonValue _value;
};

/// Cached position of a key in a node, so that per-frame writes need no lookup.
class JsonSlot {
 private:
    friend class JsonNode;
    JsonSlot(const JsonKey* key, size_t place) : _key(key), _place(place) {}

    const JsonKey* _key;
    size_t _place;
};

/// A JSON object that keeps insertion order; overwriting a key keeps its position. Small nodes are searched
/// linearly, large ones get a hash index.
class JsonNode {
 public:
    /// `capacity`: how many entries to expect, if that is known.
    static NodePtr Make(size_t capacity = 0);
    NodePtr Copy() const;

    size_t Size() const { return _size; }
    bool Contains(std::string_view key) const { return Find(key) != nullptr; }
    /// Null when absent. Valid until the node changes.
    const JsonValue* Find(std::string_view key) const;
    void Set(std::string_view key, JsonValue value);
    void Remove(std::string_view key);
    void Clear();

    /// Adds the key if it is absent.
    JsonSlot SlotOf(std::string_view key);
    /// Stays correct after other keys were removed.
    void SetSlot(const JsonSlot& slot, JsonValue value) {
        const bool inPlace = slot._place < _size && _entries[slot._place]._key == slot._key;
        (inPlace ? _entries[slot._place] : EntryOf(slot._key))._value = std::move(value);
    }

    const JsonEntry* begin() const { return _entries; }
    const JsonEntry* end() const { return _entries + _size; }

 private:
    friend class JsonPtr<JsonNode>;
    friend class JsonSnapshot;
    friend class JsonValue;

    explicit JsonNode(uint32_t capacity);
    ~JsonNode();
    static void Free(JsonNode* node);
    JsonEntry* Inside() { return reinterpret_cast<JsonEntry*>(this + 1); }
    JsonEntry* FindEntry(const JsonKey* key) const;
    JsonEntry& EntryOf(const JsonKey* key);
    void Append(const JsonKey* key);
    void BuildIndex() const;
    void DropIndex() const;

    uint32_t _uses = 0;
    uint32_t _size = 0;
    uint32_t _capacity;
    mutable uint32_t _indexSize = 0;
    JsonEntry* _entries;                 // inline after the node until it grows
    mutable uint32_t* _index = nullptr;  // built by the first lookup in a large node
};

class JsonList {
 public:
    static ListPtr Make(size_t capacity = 0);
    ListPtr Copy() const;

    size_t Size() const { return _size; }
    /// Valid until the list changes.
    const JsonValue& operator[](size_t index) const { return At(index); }
    void Add(JsonValue value);
    void Set(size_t index, JsonValue value) { At(index) = std::move(value); }
    void Insert(size_t index, JsonValue value);
    void RemoveAt(size_t index);
    void Clear();

    const JsonValue* begin() const { return _values; }
    const JsonValue* end() const { return _values + _size; }

 private:
    friend class JsonPtr<JsonList>;
    friend class JsonValue;

    explicit JsonList(uint32_t capacity);
    ~JsonList();
    static void Free(JsonList* list);
    JsonValue* Inside() { return reinterpret_cast<JsonValue*>(this + 1); }
    JsonValue& At(size_t index) const {
        if (index >= _size) OutOfRange(index);
        return _values[index];
    }
    [[noreturn]] void OutOfRange(size_t index) const;

    uint32_t _uses = 0;
    uint32_t _size = 0;
    uint32_t _capacity;
    JsonValue* _values;  // inline after the list until it grows
};

/// Parses with simdjson. Throws JsonError with line and column. A duplicate key keeps its first position and
/// its last value.
JsonValue ParseJson(std::string_view text);

enum class JsonStyle { Compact, Readable };

/// The output always parses again, since a save must never be blocked or unreadable: a non-finite number
/// becomes null and invalid UTF-8 is repaired, each with a warning that names the key.
std::string WriteJson(const JsonValue& value, JsonStyle style = JsonStyle::Compact);

inline NodePtr JsonValue::AsNode() const { return IsNull() ? nullptr : NodePtr(Load<JsonNode*>(Kind::Node)); }
inline ListPtr JsonValue::AsList() const { return IsNull() ? nullptr : ListPtr(Load<JsonList*>(Kind::List)); }

}  // namespace platform
