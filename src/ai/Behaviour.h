#pragma once

#include "ai/IBehaviour.h"

namespace game {

/// Base of all kinds of behaviour. `T` is the class of the kind's description.
template <class T>
class Behaviour : public IBehaviour {
 public:
    explicit Behaviour(const IBehaviourDescription& description)
        : _description(dynamic_cast<const T&>(description)) {}

    const T& Description() const override { return _description; }
    void Reset() override {}

 private:
    const T& _description;
};

/// For creatures that stand still, such as traders.
class NullBehaviour : public Behaviour<BehaviourDescription> {
 public:
    using Behaviour::Behaviour;
    void Update(double, Player&, LocationModel&, CharacterModel&) override {}
};

}  // namespace game
