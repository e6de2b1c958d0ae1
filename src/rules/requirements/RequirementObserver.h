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
    RequirementObserver(IEntity& player, const IRequirement& requirement)
        : _player(player), _requirement(dynamic_cast<const T&>(requirement)) {}
    bool Check() const override { return _requirement.Check(&_player, nullptr); }

 protected:
    void CallCompleted() { Completed.Raise(*this); }
    void CallIncompleted() { Incompleted.Raise(*this); }
    void Call(bool holds) { holds ? CallCompleted() : CallIncompleted(); }

    IEntity& _player;
    const T& _requirement;
};

class TrueRequirementObserver : public RequirementObserver<TrueRequirement> {
 public:
    using RequirementObserver::RequirementObserver;
    void Attach() override {}
    void Detach() override {}
};

/// Raises an event on every change of the amount, also when the result is unchanged.
class ResourceRequirementObserver : public RequirementObserver<ResourceRequirement> {
 public:
    using RequirementObserver::RequirementObserver;
    void Attach() override;
    void Detach() override;

 private:
    void OnAmountChanged(IResource&, double, double) { Call(Check()); }

    Handle<IResource> _resource;
};

class LevelRequirementObserver : public RequirementObserver<LevelRequirement> {
 public:
    using RequirementObserver::RequirementObserver;
    void Attach() override;
    void Detach() override;

 private:
    void OnLevelChanged(ExperienceResource& experience, int oldIndex, int newIndex);

    Handle<ExperienceResource> _experience;
};

class OperationRequirementObserver : public RequirementObserver<OperationRequirement> {
 public:
    OperationRequirementObserver(IEntity& player, const IRequirement& requirement);
    void Attach() override;
    void Detach() override;

 private:
    bool Compare();
    void OnChanged(IAmountObserver& amount, double value);

    Owned<IAmountObserver> _first, _second;
    bool _completed = false;
};

/// Observes each child and remembers its result, since a child may raise the same result twice.
template <class T>
class CombinedRequirementObserver : public RequirementObserver<T> {
 public:
    using RequirementObserver<T>::RequirementObserver;
    void Attach() override;
    void Detach() override;

 protected:
    struct Child {
        Owned<IRequirementObserver> observer;
        bool holds;
    };

 private:
    virtual bool Combine(const std::vector<Child>& children) const = 0;
    void OnCompleted(IRequirementObserver& child) { OnChanged(child, true); }
    void OnIncompleted(IRequirementObserver& child) { OnChanged(child, false); }
    void OnChanged(IRequirementObserver& child, bool holds);

    std::vector<Child> _children;
};

class AndRequirementObserver : public CombinedRequirementObserver<AndRequirement> {
 public:
    using CombinedRequirementObserver::CombinedRequirementObserver;

 private:
    bool Combine(const std::vector<Child>& children) const override;
};

class OrRequirementObserver : public CombinedRequirementObserver<OrRequirement> {
 public:
    using CombinedRequirementObserver::CombinedRequirementObserver;

 private:
    bool Combine(const std::vector<Child>& children) const override;
};

}  // namespace game
