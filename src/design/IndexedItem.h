/*
 * Pairs an id with an index and keeps a save node for both, built once with them.
 */
#pragma once

#include "design/Model.h"

namespace game {

/// A saved reference to an item of an indexed collection.
class IndexedItem : public ISerializableNode {
 public:
    IndexedItem(std::string id, std::string index);
    explicit IndexedItem(const NodePtr& save);

    const std::string& Id() const { return _id; }
    const std::string& Index() const { return _index; }
    NodePtr Serialize() const override { return _node; }

    // Compares the strings and not the nodes, so references that were built separately can be
    // equal.
    friend bool operator==(const IndexedItem& a, const IndexedItem& b) {
        return a._id == b._id && a._index == b._index;
    }

 private:
    std::string _id;
    std::string _index;
    NodePtr _node = JsonNode::Make(2);
};

}  // namespace game
