#pragma once

#include "rules/amounts/Amount.h"

namespace game {

/// The weighted item count of a container: its value to a raid.
class BuilderContainerWeightAmount : public Amount {
 public:
    explicit BuilderContainerWeightAmount(const NodePtr& node);
    double Generate(const IEntity* entity, const IArguments* arguments) const override;

 private:
    int _defaultLootWeight;
    NodePtr _lootWeight;
};

}  // namespace game
