#pragma once

#include "design/Model.h"

#include <memory>

namespace game {

class IArguments;
class IEntity;

/// What the design data asks for something the player does. Callers test and then pay.
class IPrice : public ITyped {
 public:
    using Creation = std::unique_ptr<IPrice>(const NodePtr& node);

    virtual bool Check(const IEntity* entity, const IArguments* arguments = nullptr) const = 0;
    /// Never tests: paying what the entity cannot afford takes what the kind of price can take.
    virtual void Pay(IEntity* entity, const IArguments* arguments = nullptr) const = 0;
};

}  // namespace game
