#pragma once

#include "design/Description.h"
#include "platform/base/Event.h"
#include "rules/IRequirement.h"

namespace game {

/// What it takes to open a locked chest or vehicle. Part of its owner's description.
class UnlockDescription : public Description {
 public:
    UnlockDescription(const std::string& id, const NodePtr& node);

    /// Seconds of work.
    float UnlockDuration() const { return _unlockDuration; }
    const IRequirement& UnlockRequirement() const { return *_unlockRequirement; }

 private:
    float _unlockDuration;
    std::unique_ptr<const IRequirement> _unlockRequirement;
};

/// The "unlock" property of an object that opens once and for good. The owner saves `State` as "unlocked".
class UnlockModel : public IModel {
 public:
    /// `save`: the owner's save node.
    UnlockModel(const UnlockDescription& description, const NodePtr& save);

    const UnlockDescription& Description() const { return _description; }
    /// True once unlocked.
    bool State() const { return _state; }
    /// Does nothing when the requirement fails for the entity.
    void Unlock(const IEntity* entity);

    Event<bool> OnChanged;

 private:
    const UnlockDescription& _description;
    bool _state;
};

}  // namespace game
