#include "platform/json/JsonSnapshot.h"

namespace platform {

using Kind = JsonValue::Kind;

JsonSnapshot::JsonSnapshot(const JsonValue& root) {
    thread_local size_t lastSize = 0;  // successive saves are about the same size
    _items.reserve(lastSize + lastSize / 8);
    Append(nullptr, root);
    lastSize = _items.size();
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
    std::vector<Item> items = std::exchange(_items, {});
    Item* next = &items.at(0);
    return Restore(next);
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
