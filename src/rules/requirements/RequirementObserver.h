/*
 * Holds what the observers share: the player, the requirement cast to its own class, and the step
 * from a result to one of two events.
 */
#pragma once

#include "rules/IAmountObserver.h"
#include "rules/IRequirementObserver.h"
#include "rules/IResource.h"
#include "rules/requirements/LogicRequirements.h"
#include "rules/requirements/ResourceRequirements.h"
#include "rules/resources/ExperienceResource.h"

#include <vector>

namespace game {

/// Base of the observers of one kind of requirement.
template <class T>
class RequirementObserver : public IRequirementObserver {
 public:
    // Throws std::bad_cast if the requirement is not a T.
    RequirementObserver(IEntity& player, const IRequirement& requirement)
        : _player(player), _requirement(dynamic_cast<const T&>(requirement)) {}
    bool Check() const override { return _requirement.Check(&_player, nullptr); }

 protected:
    void CallCompleted() { Completed.Raise(*this); }
    void CallIncompleted() { Incompleted.Raise(*this); }
    void Call(bool holds) { holds ? CallCompleted() : CallIncompleted(); }

    // Both references are borrowed, so the player and the requirement must outlive the observer.
    IEntity& _player;
    const T& _requirement;
};

}  // namespace game
