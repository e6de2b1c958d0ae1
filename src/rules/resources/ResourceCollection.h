#pragma once

#include "rules/IResourceCollection.h"

namespace game {

class ResourceCollection : public IResourceCollection {
 public:
    /// One resource for each entry of the design node. Saved entries with other ids are dropped.
    ResourceCollection(const NodePtr& design, const NodePtr& save);

    /// {id: the save node of the resource}
    const LiveNode& Node() const override { return _node; }

 private:
    void OnResourceChanged(IResource& resource) { Changed.Raise(*this, resource); }

    LiveNode _node;
};

}  // namespace game
