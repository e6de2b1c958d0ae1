#pragma once

#include "design/Factory.h"
#include "platform/base/Subscriptions.h"
#include "rules/IPrice.h"
#include "rules/IPriceObserver.h"
#include "rules/IRequirement.h"
#include "rules/IRequirementObserver.h"

namespace game {

/// An attached observer of a requirement or a price, together with the subscriptions to its two events.
template <class Observer>
class RuleWatch {
 public:
    /// Replaces what it watched before. The methods take no arguments.
    template <auto OnCompleted, auto OnIncompleted, class Rule, class Owner>
    void Attach(IEntity& player, const Rule& rule, Owner* owner) {
        Detach();
        _observer = FactoryManager::Factory().Build<Observer>(rule.Type(), player, rule);
        _subscriptions.Add<OnCompleted>(_observer->Completed, owner);
        _subscriptions.Add<OnIncompleted>(_observer->Incompleted, owner);
        _observer->Attach();
    }
    void Detach() {
        _subscriptions.Clear();
        if (const auto observer = std::move(_observer)) observer->Detach();
    }
    bool Check() const { return _observer->Check(); }

 private:
    Owned<Observer> _observer;
    Subscriptions _subscriptions;
};

using RequirementWatch = RuleWatch<IRequirementObserver>;
using PriceWatch = RuleWatch<IPriceObserver>;

}  // namespace game
