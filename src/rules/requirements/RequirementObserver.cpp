/*
 * Turns changes of resources, levels and amounts into Completed and Incompleted events for a
 * requirement. The factory picks an observer by the requirement's type; Attach subscribes it to
 * its sources and Detach takes the handlers off. Leaf observers react to a source directly, while
 * combined ones listen to child observers and raise only when the combined result flips. Attach
 * itself raises no event here, so a caller that needs the starting state has to ask Check.
 * CheckObservable can refuse an unsuitable tree before an observer is built.
 */
#include "rules/requirements/RequirementObserver.h"

#include "design/Factory.h"

#include <algorithm>

namespace game {
namespace {

// The result cannot change, so there is nothing to subscribe to and no event to raise.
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
    void Attach() override {
        _resource = &_requirement.GetResource(&_player);
        _resource->AmountChanged.Add<&ResourceRequirementObserver::OnAmountChanged>(this);
    }
    void Detach() override {
        // No resource is held before the first Attach, and Detach then does nothing.
        if (_resource) _resource->AmountChanged.Remove<&ResourceRequirementObserver::OnAmountChanged>(this);
    }

 private:
    // The amounts in the event are ignored and the requirement is asked again, so the threshold
    // comparison stays in one place. With a threshold of 10, amounts 5, 10, 12 raise Incompleted,
    // Completed, Completed.
    void OnAmountChanged(IResource&, double, double) { Call(Check()); }

    Handle<IResource> _resource;
};

class LevelRequirementObserver : public RequirementObserver<LevelRequirement> {
 public:
    using RequirementObserver::RequirementObserver;
    void Attach() override {
        _experience = &_requirement.GetExperienceResource(&_player);
        _experience->LevelChanged.Add<&LevelRequirementObserver::OnLevelChanged>(this);
    }
    void Detach() override {
        if (_experience) _experience->LevelChanged.Remove<&LevelRequirementObserver::OnLevelChanged>(this);
    }

 private:
    // Raises only when the change crosses the wanted level. For level 3 the wanted index is 2:
    // going from 1 to 2 raises Completed, 2 to 3 raises nothing, and 3 to 0 raises Incompleted.
    void OnLevelChanged(ExperienceResource&, int oldIndex, int newIndex) {
        // Level() counts from 1 and the indexes from 0.
        const int wanted = _requirement.Level() - 1;
        if ((newIndex >= wanted) != (oldIndex >= wanted)) Call(newIndex >= wanted);
    }

    Handle<ExperienceResource> _experience;
};

class OperationRequirementObserver : public RequirementObserver<OperationRequirement> {
 public:
    // The two amount observers are built once and reused by later Attach and Detach calls.
    OperationRequirementObserver(IEntity& player, const IRequirement& requirement)
        : RequirementObserver(player, requirement) {
        const auto observe = [&](const IAmount& amount) {
            return FactoryManager::Factory().Build<IAmountObserver>(amount.Type(), player, amount);
        };
        _first = observe(_requirement.First());
        _second = observe(_requirement.Second());
    }
    void Attach() override {
        for (IAmountObserver* amount : {_first.get(), _second.get()}) {
            amount->Changed.Add<&OperationRequirementObserver::OnChanged>(this);
            amount->Attach();
        }
        // The starting result is what the first change is compared with. Compare reads both
        // observers, so it runs after both are attached.
        _completed = Compare();
    }
    void Detach() override {
        for (IAmountObserver* amount : {_first.get(), _second.get()}) {
            amount->Detach();
            amount->Changed.Remove<&OperationRequirementObserver::OnChanged>(this);
        }
    }

 private:
    bool Compare() { return _requirement.Comprassion().Check(_first->Get(), _second->Get()); }
    void OnChanged(IAmountObserver&, double) {
        const bool holds = Compare();
        // The new result is stored before the event goes out, so a handler that changes an amount
        // again is compared with the current state. For "wood lesser than 10", going 5, 10, 12, 5
        // raises Incompleted at 10 and Completed at the last 5.
        if (std::exchange(_completed, holds) != holds) Call(holds);
    }

    Owned<IAmountObserver> _first, _second;
    bool _completed = false;
};

/// Observes each child and remembers its result, since a child may raise the same result twice.
template <class T>
class CombinedRequirementObserver : public RequirementObserver<T> {
 public:
    using RequirementObserver<T>::RequirementObserver;
    void Attach() override {
        // A second Attach starts over instead of subscribing to the children twice.
        Detach();
        try {
            for (const auto& child : this->_requirement.Requirements()) {
                // Attaching a child reports no result, so the starting one is read from the
                // requirement itself.
                const bool holds = child->Check(&this->_player);
                auto observer = FactoryManager::Factory().Build<IRequirementObserver>(child->Type(),
                                                                                      this->_player, *child);
                observer->Attach();
                observer->Completed.template Add<&CombinedRequirementObserver::OnCompleted>(this);
                observer->Incompleted.template Add<&CombinedRequirementObserver::OnIncompleted>(this);
                // The handlers are bound to this object and OnChanged finds a child by its
                // observer's address, so entries may move when the vector grows.
                _children.push_back({std::move(observer), holds});
            }
        } catch (...) {
            // Takes off the children attached before the failure. With children "resource" and
            // "false", building the second observer throws, and the first one's handler must not
            // stay on its resource.
            Detach();
            throw;
        }
    }
    void Detach() override {
        for (const Child& child : _children) child.observer->Detach();
        // An empty list is also how OnChanged recognises an event that arrives after Detach.
        _children.clear();
    }

 protected:
    struct Child {
        Owned<IRequirementObserver> observer;
        bool holds;
    };

 private:
    // Has to depend on the flags alone, since OnChanged calls it before and after changing one
    // flag and compares the two answers.
    virtual bool Combine(const std::vector<Child>& children) const = 0;
    void OnCompleted(IRequirementObserver& child) { OnChanged(child, true); }
    void OnIncompleted(IRequirementObserver& child) { OnChanged(child, false); }
    void OnChanged(IRequirementObserver& observer, bool holds) {
        const auto child =
            std::ranges::find(_children, &observer, [](const Child& it) { return it.observer.get(); });
        if (child == _children.end()) return;  // detached by a handler that ran before this one
        // Take "and" with two unmet children. The first one's Completed leaves the result false
        // and raises nothing; the second one's turns it true and raises Completed. A repeated
        // Completed changes no flag and raises nothing.
        const bool before = Combine(_children);
        child->holds = holds;
        const bool after = Combine(_children);
        // No member is read after this call, because a handler may detach this observer and clear
        // the children.
        if (after != before) this->Call(after);
    }

    std::vector<Child> _children;
};

class AndRequirementObserver : public CombinedRequirementObserver<AndRequirement> {
 public:
    using CombinedRequirementObserver::CombinedRequirementObserver;

 private:
    // True for an empty list, which matches an "and" without children.
    bool Combine(const std::vector<Child>& children) const override {
        return std::ranges::all_of(children, &Child::holds);
    }
};

class OrRequirementObserver : public CombinedRequirementObserver<OrRequirement> {
 public:
    using CombinedRequirementObserver::CombinedRequirementObserver;

 private:
    // False for an empty list, which matches an "or" without children.
    bool Combine(const std::vector<Child>& children) const override {
        return std::ranges::any_of(children, &Child::holds);
    }
};

}  // namespace

// Walks the tree depth first and throws std::invalid_argument at the first type without a
// registered observer. The message names that type, which may be a nested child and not the
// requirement passed in.
void CheckObservable(const IRequirement& requirement) {
    if (!FactoryManager::Factory().Contains<IRequirementObserver>(requirement.Type()))
        throw std::invalid_argument("no screen can observe a requirement of type \"" + requirement.Type() +
                                    "\"");
    const auto checkChildren = [](const auto* combined) {
        if (combined) {
            for (const auto& child : combined->Requirements()) CheckObservable(*child);
        }
    };
    // The cast gives null for other kinds, so a leaf passes through both calls untouched.
    checkChildren(dynamic_cast<const AndRequirement*>(&requirement));
    checkChildren(dynamic_cast<const OrRequirement*>(&requirement));
}

// Each name must be the type of the requirement class its observer expects, or the cast in the
// RequirementObserver constructor throws.
void RegisterRequirementObserver(FactoryBuilder& factory) {
    factory.AddVariant<IRequirementObserver, TrueRequirementObserver>("true");
    factory.AddVariant<IRequirementObserver, AndRequirementObserver>("and");
    factory.AddVariant<IRequirementObserver, OrRequirementObserver>("or");
    factory.AddVariant<IRequirementObserver, OperationRequirementObserver>("operation");
    factory.AddVariant<IRequirementObserver, ResourceRequirementObserver>("resource");
    factory.AddVariant<IRequirementObserver, LevelRequirementObserver>("level");
}

}  // namespace game
