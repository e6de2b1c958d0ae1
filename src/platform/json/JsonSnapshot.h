#pragma once

#include "platform/json/Json.h"

#include <vector>

namespace platform {

/// A deep copy of a tree, flattened in pre-order into one array. Taking it costs a fraction of
/// `JsonValue::Copy`, which allocates every node, so the main thread takes it and a worker restores the tree.
class JsonSnapshot {
 public:
    explicit JsonSnapshot(const JsonValue& root);
    ~JsonSnapshot();
    JsonSnapshot(const JsonSnapshot&) = delete;

    /// A tree that shares nothing with the original. Leaves the snapshot empty; call it once, on any thread.
    JsonValue Restore();

 private:
    struct Item {
        const JsonKey* key;  // null for the root and in a list
        JsonValue value;     // of a node or a list: the number of its children, which follow
        JsonValue::Kind kind;
    };

    void Append(const JsonKey* key, const JsonValue& value);
    static JsonValue Restore(Item*& next);

    /// The storage of this thread's last snapshot. Fresh memory would cost more in page faults than the copy.
    static thread_local std::vector<Item> _spare;
    std::vector<Item> _items;
};

}  // namespace platform
