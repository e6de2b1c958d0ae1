#pragma once

#include "rules/amounts/Amount.h"

namespace game {

/// What lies in a container, each item at its own weight: how much a raid finds worth taking.
class BuilderContainerWeightAmount : public Amount {
 public:
    explicit BuilderContainerWeightAmount(const NodePtr& node);
    double Generate(const IEntity* entity, const IArguments* arguments) const override;

 private:
    int _defaultLootWeight;
    NodePtr _lootWeight;
};

}  // namespace game
