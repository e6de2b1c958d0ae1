#pragma once

#include "design/Model.h"

#include <memory>

namespace game {

class IArguments;
class IEntity;

/// A condition of the design data. Made once from its node, asked as often as needed, for any entity: the
/// player's profile, a character, a location, a vehicle. Asking changes nothing in the game.
class IRequirement : public ITyped {
 public:
    using Creation = std::unique_ptr<IRequirement>(const NodePtr& node);

    /// Some conditions look at no entity, and most callers have no arguments: both may be null. A condition
    /// that misses what it looks at raises an error.
    virtual bool Check(const IEntity* entity, const IArguments* arguments = nullptr) const = 0;
};

}  // namespace game
