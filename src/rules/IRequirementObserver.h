#pragma once

#include "design/Namespace.h"
#include "platform/base/Event.h"
#include "platform/base/Owned.h"

namespace game {

class IEntity;
class IRequirement;

/// Watches one condition for the player, so that a screen need not ask again and again: a recipe, a research,
/// a place on the map. The factory makes it under the type of the condition; only some kinds can be watched.
///
///     _observer = FactoryManager::Factory().Build<IRequirementObserver>(unlock.Type(), player, unlock);
///     _observer->Completed.Add<&Card::OnUnlocked>(this);
///     _observer->Attach();
///     ShowLocked(!_observer->Check());
class IRequirementObserver : public Tracked {
 public:
    /// Owned, since a screen often drops its observer while that one speaks.
    using Creation = Owned<IRequirementObserver>(IEntity& player, const IRequirement& requirement);
    virtual ~IRequirementObserver() = default;

    /// Starts watching and raises nothing by itself. An error leaves nothing attached.
    virtual void Attach() = 0;
    virtual void Detach() = 0;
    /// Whether the condition holds now, attached or not.
    virtual bool Check() const = 0;

    // The condition has become true, or false. The resource observer raises it on every change of the amount.
    Event<IRequirementObserver&> Completed;
    Event<IRequirementObserver&> Incompleted;
};

}  // namespace game
