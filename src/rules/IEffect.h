#pragma once

#include "design/Description.h"
#include "platform/base/Owned.h"

#include <string>

namespace game {

class IEntity;

/// What an effect of the design data does. Effects are made from it, each with a state of its own.
class IEffectDescription : public TypedDescription {
 public:
    using Creation = std::unique_ptr<IEffectDescription>(const std::string& id, const NodePtr& node);
    using TypedDescription::TypedDescription;
};

/// Something that acts on a character for a while: bleeding, a cure. The simulation advances it in every tick
/// and takes it off the character once it is over.
class IEffect : public IModel, public ITyped, public ISerializableNode {
 public:
    using Creation = Owned<IEffect>(IEntity& entity, const IEffectDescription& description,
                                    const NodePtr& save);

    /// Whom it acts on.
    virtual IEntity& Entity() const = 0;
    virtual const IEffectDescription& Description() const = 0;
    virtual bool IsOver() const = 0;

    virtual void Start() = 0;
    /// `dt` in seconds.
    virtual void Update(double dt) = 0;
    virtual void Stop() = 0;
};

}  // namespace game
