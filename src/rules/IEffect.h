#pragma once

#include "design/Description.h"
#include "platform/base/Owned.h"

#include <string>

namespace game {

class IEntity;

/// An entry of "effects", shared by all running effects of that id.
class IEffectDescription : public TypedDescription {
 public:
    using Creation = std::unique_ptr<IEffectDescription>(const std::string& id, const NodePtr& node);
    using TypedDescription::TypedDescription;
};

/// A status effect on a character, such as bleeding. `EffectSystem` updates it every tick and removes it once
/// it is over.
class IEffect : public IModel, public ITyped, public ILiveModel {
 public:
    using Creation = Owned<IEffect>(IEntity& entity, const IEffectDescription& description,
                                    const NodePtr& save);

    /// The affected entity.
    virtual IEntity& Entity() const = 0;
    virtual const IEffectDescription& Description() const = 0;
    virtual bool IsOver() const = 0;

    virtual void Start() = 0;
    /// `dt` in seconds.
    virtual void Update(double dt) = 0;
    virtual void Stop() = 0;
};

}  // namespace game
