#pragma once

#include "design/Model.h"

#include <memory>

namespace game {

class IArguments;
class IEntity;

/// A stateless predicate of the design data, built once from its node and checked against any entity: the
/// player's profile, a character, a location, a vehicle. A check has no side effects.
class IRequirement : public ITyped {
 public:
    using Creation = std::unique_ptr<IRequirement>(const NodePtr& node);

    /// Both may be null; a kind that needs the missing one throws.
    virtual bool Check(const IEntity* entity, const IArguments* arguments = nullptr) const = 0;
};

}  // namespace game
