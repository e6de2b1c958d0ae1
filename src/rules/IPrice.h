#pragma once

#include "design/Model.h"

#include <memory>

namespace game {

class IArguments;
class IEntity;

/// The cost of something the player does, built from design data. Callers `Check` and then `Pay`.
class IPrice : public ITyped {
 public:
    using Creation = std::unique_ptr<IPrice>(const NodePtr& node);

    virtual bool Check(const IEntity* entity, const IArguments* arguments = nullptr) const = 0;
    /// Never checks: what an unaffordable payment takes depends on the kind.
    virtual void Pay(IEntity* entity, const IArguments* arguments = nullptr) const = 0;
};

}  // namespace game
