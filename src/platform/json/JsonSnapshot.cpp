#include "platform/json/JsonSnapshot.h"

namespace platform {

using Kind = JsonValue::Kind;

thread_local std::vector<JsonSnapshot::Item> JsonSnapshot::_spare;

JsonSnapshot::JsonSnapshot(const JsonValue& root) : _items(std::exchange(_spare, {})) {
    Append(nullptr, root);
}

JsonSnapshot::~JsonSnapshot() {
    _items.clear();
    _spare = std::move(_items);
}

void JsonSnapshot::Append(const JsonKey* key, const JsonValue& value) {
    const Kind kind = value.GetKind();
    if (kind == Kind::Node) {
        const NodePtr node = value.AsNode();
        _items.emplace_back(key, static_cast<int64_t>(node->Size()), kind);
        for (const JsonEntry& entry : *node) Append(entry._key, entry._value);
    } else if (kind == Kind::List) {
        const ListPtr list = value.AsList();
        _items.emplace_back(key, static_cast<int64_t>(list->Size()), kind);
        for (const JsonValue& element : *list) Append(nullptr, element);
    } else {
        _items.emplace_back(key, value, kind);
    }
}

JsonValue JsonSnapshot::Restore() {
    Item* next = &_items.at(0);
    JsonValue root = Restore(next);
    _items.clear();
    return root;
}

JsonValue JsonSnapshot::Restore(Item*& next) {
    Item& item = *next++;
    if (item.kind != Kind::Node && item.kind != Kind::List) return std::move(item.value);
    const auto size = static_cast<size_t>(item.value.AsInteger());
    if (item.kind == Kind::List) {
        ListPtr list = JsonList::Make(size);
        while (list->Size() < size) list->Add(Restore(next));
        return list;
    }
    NodePtr node = JsonNode::Make(size);
    for (size_t i = 0; i < size; ++i) {
        node->Append(next->key);
        node->_entries[i]._value = Restore(next);
    }
    return node;
}

}  // namespace platform
