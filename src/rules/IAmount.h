#pragma once

#include "design/Model.h"

#include <memory>

namespace game {

class IArguments;
class IEntity;

/// A number that the design data configures: a constant, a random roll, a resource, a sum of others. Owned by
/// its description and evaluated on every call, never cached.
class IAmount : public ITyped {
 public:
    using Creation = std::unique_ptr<IAmount>(const NodePtr& node);

    /// Both may be null; a kind that needs the missing one throws.
    virtual double Generate(const IEntity* entity, const IArguments* arguments = nullptr) const = 0;
};

}  // namespace game
