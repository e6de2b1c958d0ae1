#pragma once

#include "design/Description.h"
#include "design/Model.h"

#include <memory>

namespace game {

class IEntity;

/// One entry of a location's "events".
class ILocationEventDescription : public TypedDescription {
 public:
    using Creation = std::unique_ptr<ILocationEventDescription>(const std::string& id, const NodePtr& node);
    using TypedDescription::TypedDescription;
};

/// A timed event of a location, such as a spawn. Owned by the location's model and not saved: its clock
/// starts again whenever the player enters.
class ILocationEvent : public IModel {
 public:
    using Creation = std::unique_ptr<ILocationEvent>(const ILocationEventDescription& description);

    virtual const ILocationEventDescription& Description() const = 0;
    virtual void Update(IEntity& player, IEntity& location, double deltaTime) = 0;
    virtual void Restart() = 0;
};

}  // namespace game
