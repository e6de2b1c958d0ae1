#pragma once

#include "design/Namespace.h"
#include "platform/base/Event.h"
#include "platform/base/Owned.h"

namespace game {

class IEntity;
class IRequirement;

/// Observes one requirement for the player, so that a screen need not poll: a recipe, a research, a map
/// location. Registered under the requirement's type; only some kinds have one.
///
///     _observer = FactoryManager::Factory().Build<IRequirementObserver>(unlock.Type(), player, unlock);
///     _observer->Completed.Add<&Card::OnUnlocked>(this);
///     _observer->Attach();
///     ShowLocked(!_observer->Check());
class IRequirementObserver : public Tracked {
 public:
    /// Owned, since a screen often drops its observer inside that observer's event.
    using Creation = Owned<IRequirementObserver>(IEntity& player, const IRequirement& requirement);
    virtual ~IRequirementObserver() = default;

    /// Subscribes; raises nothing by itself. An error leaves nothing attached.
    virtual void Attach() = 0;
    virtual void Detach() = 0;
    /// Whether the requirement passes now, attached or not.
    virtual bool Check() const = 0;

    // Raised when the requirement starts, and stops, passing. The resource observer raises it on every change
    // of the amount.
    Event<IRequirementObserver&> Completed;
    Event<IRequirementObserver&> Incompleted;
};

/// For a description whose requirement a screen observes: throws when it, or a part of it, is of a kind
/// without an observer. That screen could not open.
void CheckObservable(const IRequirement& requirement);

}  // namespace game
