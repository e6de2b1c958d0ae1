#pragma once

#include "design/Model.h"

#include <memory>

namespace game {

class IArguments;
class IEntity;

/// A number that the design data configures: a constant, a draw, a resource, a sum of others. It belongs to
/// the description that needs it and is evaluated on every call, never cached.
class IAmount : public ITyped {
 public:
    using Creation = std::unique_ptr<IAmount>(const NodePtr& node);

    /// Some amounts look at no entity, and most callers have no arguments: both may be null. An amount that
    /// misses what it looks at raises an error.
    virtual double Generate(const IEntity* entity, const IArguments* arguments = nullptr) const = 0;
};

}  // namespace game
