#pragma once

#include "actors/ai/IBehaviour.h"

namespace game {

/// Base of all kinds of behaviour. `T` is the class of the kind's description.
template <class T>
class Behaviour : public IBehaviour {
 public:
    using DescriptionType = T;

    explicit Behaviour(const IBehaviourDescription& description)
        : _description(dynamic_cast<const T&>(description)) {}

    const T& Description() const override { return _description; }
    void Reset() override {}

 protected:
    const T& _description;
};

}  // namespace game
