#pragma once

#include "design/Table.h"
#include "rules/IResource.h"

namespace game {

/// The resources of one entity by id, in the order of the design data: the "resources" of the player, the
/// "stats" of a character. (`IResourceCollection`)
///
///     auto* stats = character.Get<ResourceCollection>("stats");
///     (*stats)["hunger"].SetAmount(0);
///     stats->Get<LimitedResource>("health").Maximum();
class ResourceCollection : public IModel, public ILiveModel, private Table<IResource> {
 public:
    /// One resource for each entry of the design node. Saved entries with other ids are dropped.
    ResourceCollection(const NodePtr& design, const NodePtr& save);

    /// Throws for an unknown id or a resource of another class.
    using Table::Get;
    using Table::operator[];
    /// Null when absent.
    using Table::Find;

    using Table::begin;
    using Table::Contains;
    using Table::end;
    using Table::Size;

    /// {id: the save node of the resource}
    const LiveNode& Node() const override { return _node; }

    /// A member raised its own Changed.
    Event<ResourceCollection&, IResource&> Changed;

 private:
    void OnResourceChanged(IResource& resource) { Changed.Raise(*this, resource); }

    LiveNode _node;
};

}  // namespace game
