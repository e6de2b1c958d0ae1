#pragma once

#include "design/Model.h"
#include "platform/json/Json.h"

#include <memory>
#include <string>
#include <vector>

namespace game {

class IEntity;

/// What a location event does when it fires: a tree of actions in the design data. Actions have no state, so
/// the description is the action.
class ILocationEventActionDescription : public ITyped {
 public:
    using Creation = std::unique_ptr<ILocationEventActionDescription>(const NodePtr& node);

    virtual void Make(IEntity& player, IEntity& location) const = 0;
};

}  // namespace game
