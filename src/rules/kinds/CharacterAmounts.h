#pragma once

#include "rules/amounts/Amount.h"

namespace game {

/// How many characters of one avatar live in a location.
class LocationAliveAvatarCountAmount : public Amount {
 public:
    explicit LocationAliveAvatarCountAmount(const NodePtr& node);
    double Generate(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _avatar;
};

}  // namespace game
