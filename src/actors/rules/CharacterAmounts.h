#pragma once

#include "rules/amounts/Amount.h"

namespace game {

/// The number of living characters of one avatar in a location.
class LocationAliveAvatarCountAmount : public Amount {
 public:
    explicit LocationAliveAvatarCountAmount(const NodePtr& node);
    double Generate(const IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _avatar;
};

}  // namespace game
