#pragma once

#include "design/Table.h"
#include "rules/IResource.h"

#include <string_view>

namespace game {

/// The resources of one entity by id, in the order of the design data: the "resources" of the player, the
/// "stats" of a character.
///
///     auto* stats = character.Get<IResourceCollection>("stats");
///     (*stats)["hunger"].SetAmount(0);
///     stats->Get<LimitedResource>("health").Maximum();
class IResourceCollection : public IModel, public ILiveModel, protected Table<IResource> {
 public:
    /// Throws for an unknown id or a resource of another class.
    using Table::Get;
    using Table::operator[];
    /// Null when absent.
    using Table::Find;

    using Table::begin;
    using Table::Contains;
    using Table::end;
    using Table::Size;

    /// A member raised its own Changed.
    Event<IResourceCollection&, IResource&> Changed;

 protected:
    using Table::Table;
};

}  // namespace game
