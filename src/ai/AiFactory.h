#pragma once

#include "design/Factory.h"

namespace game {

// Behaviours, conditions, tree nodes and target selectors come in pairs: a shared, read-only description and
// an instance per character. Both are registered under the same type key.

/// Registers `Kind` and its `DescriptionType` in their families.
template <class Kind>
void AddKind(FactoryBuilder& factory, std::string_view key) {
    factory.AddVariant<typename Kind::DescriptionFamily, typename Kind::DescriptionType>(key);
    factory.AddVariant<typename Kind::Family, Kind>(key);
}

/// A fresh instance of the description's kind.
template <class Family>
auto Instantiate(const typename Family::DescriptionFamily& description) {
    return FactoryManager::Factory().Build<Family>(description.Type(), description);
}

// The kinds are private to their source files, each of which registers its own. Called by RegisterAi.
void RegisterStateMachine(FactoryBuilder& factory);
void RegisterAttackBehaviours(FactoryBuilder& factory);
void RegisterSimpleBehaviours(FactoryBuilder& factory);
void RegisterTargetSelectors(FactoryBuilder& factory);
void RegisterLogicConditions(FactoryBuilder& factory);
void RegisterStateConditions(FactoryBuilder& factory);
void RegisterDetectionConditions(FactoryBuilder& factory);
void RegisterCompositeNodes(FactoryBuilder& factory);
void RegisterTargetNodes(FactoryBuilder& factory);
void RegisterMovementNodes(FactoryBuilder& factory);
void RegisterActionNodes(FactoryBuilder& factory);
void RegisterStateNodes(FactoryBuilder& factory);
void RegisterPointsOfInterest(FactoryBuilder& factory);

}  // namespace game
