/*
 * Flattens a JSON tree into three arrays and can build a new tree from them later. The constructor
 * walks breadth-first: items record key, kind and index, and the index leads to a container or a
 * scalar. Restore follows the same indices recursively and then empties the arrays. Their capacity
 * is kept in a thread-local spare, taken by the constructor and handed back by the destructor.
 */
#include "platform/json/JsonSnapshot.h"

namespace platform {

using Kind = JsonValue::Kind;

thread_local JsonSnapshot::Tape JsonSnapshot::_spare;

JsonSnapshot::JsonSnapshot(const JsonValue& root) : _tape(std::exchange(_spare, {})) {
    Append(nullptr, root);
    // Append extends the list being walked, so the loop ends when no container is left unvisited.
    // The children of one container lie side by side: for {"a":1,"b":[2,3]} the root is item 0,
    // its children are items 1 and 2, and the list's elements are items 3 and 4.
    for (size_t i = 0; i < _tape.containers.size(); ++i) {
        Prefetch(i);
        Container& container = _tape.containers[i];  // until the next Append
        container.firstItem = static_cast<uint32_t>(_tape.items.size());
        if (const JsonNode* node = container.node) {
            container.size = static_cast<uint32_t>(node->Size());
            for (const JsonEntry& entry : *node) Append(entry._key, entry._value);
        } else {
            container.size = static_cast<uint32_t>(container.list->Size());
            for (const JsonValue& element : *container.list) Append(nullptr, element);
        }
    }
}

JsonSnapshot::~JsonSnapshot() {
    Clear();
    _spare = std::move(_tape);
}

void JsonSnapshot::Clear() {
    _tape.items.clear();
    _tape.containers.clear();
    _tape.scalars.clear();
}

void JsonSnapshot::Append(const JsonKey* key, const JsonValue& value) {
    auto& [items, containers, scalars] = _tape;
    const Kind kind = value.GetKind();
    if (kind == Kind::Node) {
        // A run of one shared node, such as the empty rows of a grid, is copied once.
        const JsonNode* node = value.Load<JsonNode*>(Kind::Node);  // AsNode would wait for the node itself
        // Three equal rows in sequence give three items with the same index but one container.
        // Restore still builds a separate node for each item.
        if (containers.empty() || containers.back().node != node)
            containers.emplace_back(node, nullptr, 0, 0);
    } else if (kind == Kind::List) {
        // Containers hold plain pointers without a reference. Restore reads only their size and
        // first item, so the source tree has to stay alive and unchanged just while the
        // constructor runs.
        containers.emplace_back(nullptr, value.AsList().Get(), 0, 0);
    } else {
        scalars.push_back(value);
    }
    const size_t count = kind == Kind::Node || kind == Kind::List ? containers.size() : scalars.size();
    items.emplace_back(key, static_cast<uint32_t>(count - 1), kind);
}

/// In two stages: the address of a node's entries is known only once the node has arrived.
void JsonSnapshot::Prefetch(size_t current) const {
    constexpr size_t Distance = 12, CacheLine = 64;
    // Container 24 has its node fetched at step 0 and its entries at step 12, when reading the
    // node's entry pointer should no longer stall.
    if (current + 2 * Distance >= _tape.containers.size()) return;
    __builtin_prefetch(_tape.containers[current + 2 * Distance].node);
    if (const JsonNode* node = _tape.containers[current + Distance].node) {
        __builtin_prefetch(node->begin());
        __builtin_prefetch(reinterpret_cast<const char*>(node->begin()) + CacheLine);
    }
}

JsonValue JsonSnapshot::Restore() {
    // Item 0 is the root. A second call throws std::out_of_range, because the first one cleared
    // the items.
    JsonValue root = Restore(_tape.items.at(0));
    Clear();
    return root;
}

JsonValue JsonSnapshot::Restore(const Item& item) const {
    if (item.kind != Kind::Node && item.kind != Kind::List) return _tape.scalars[item.index];
    const Container& container = _tape.containers[item.index];
    const Item* children = _tape.items.data() + container.firstItem;
    if (item.kind == Kind::List) {
        ListPtr list = JsonList::Make(container.size);
        for (size_t i = 0; i < container.size; ++i) list->Add(Restore(children[i]));
        return list;
    }
    NodePtr node = JsonNode::Make(container.size);
    for (size_t i = 0; i < container.size; ++i) {
        // The keys come from an existing node and are therefore distinct, so they are appended
        // without a lookup and child i becomes entry i.
        node->Append(children[i].key);
        node->_entries[i]._value = Restore(children[i]);
    }
    return node;
}

}  // namespace platform
