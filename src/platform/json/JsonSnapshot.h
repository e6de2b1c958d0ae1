#pragma once

#include "platform/json/Json.h"

#include <vector>

namespace platform {

/// A deep copy of a tree, flattened into arrays. Taking it costs a fraction of `JsonValue::Copy`, which
/// allocates every node, so the main thread takes it and a worker restores the tree.
///
/// Its cost is cache misses on nodes that lie all over the heap. So the walk is breadth-first, which knows
/// the next nodes early enough to prefetch them.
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
        uint32_t index;      // in `containers` for a node or a list, else in `scalars`
        JsonValue::Kind kind;
    };
    struct Container {
        const JsonNode* node;  // one of these two is the original; valid only while the snapshot is taken
        const JsonList* list;
        uint32_t firstItem;
        uint32_t size;
    };
    struct Tape {
        std::vector<Item> items;
        std::vector<Container> containers;  // also the queue of the walk
        std::vector<JsonValue> scalars;
    };

    void Append(const JsonKey* key, const JsonValue& value);
    void Clear();
    void Prefetch(size_t current) const;
    JsonValue Restore(const Item& item) const;

    /// The storage of this thread's last snapshot. Fresh memory would cost more in page faults than the copy.
    static thread_local Tape _spare;
    Tape _tape;
};

}  // namespace platform
