#pragma once

#include "design/Description.h"
#include "platform/base/Event.h"

#include <memory>
#include <string>

namespace game {

class IEntity;

class IStateDescription : public TypedDescription {
 public:
    using Creation = std::unique_ptr<IStateDescription>(const std::string& id, const NodePtr& node);
    using TypedDescription::TypedDescription;
};

/// An on/off state of a character: stealth, hidden in a bush, heavy load. Switched through the character's
/// States.
class IState : public IModel, public ILiveModel {
 public:
    using Creation = std::unique_ptr<IState>(IEntity& entity, const IStateDescription& description,
                                             const NodePtr& save);

    virtual const IStateDescription& Description() const = 0;
    virtual bool Activated() const = 0;
    // A state may refuse to switch; then nothing happens.
    virtual void Activate(IEntity& entity) = 0;
    virtual void Deactivate(IEntity& entity) = 0;

    Event<IState&> Changed;
};

}  // namespace game
