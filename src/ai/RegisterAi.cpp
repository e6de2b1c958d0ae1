/*
 * Gathers the registration of all AI kinds in one place. One overload fills the factory with the
 * variants that nodes can name; the other tells the design tables how to build their descriptions.
 */
#include "ai/RegisterAi.h"

#include "actors/ai/BehaviourDescription.h"
#include "ai/AiFactory.h"
#include "ai/conditions/BehaviourNodeCondition.h"
#include "ai/tree/BehaviourTreeNode.h"
#include "design/References.h"

namespace game {

void RegisterAi(FactoryBuilder& factory) {
    RegisterStateMachine(factory);
    RegisterAttackBehaviours(factory);
    RegisterSimpleBehaviours(factory);
    RegisterTargetSelectors(factory);
    RegisterLogicConditions(factory);
    RegisterStateConditions(factory);
    RegisterDetectionConditions(factory);
    RegisterCompositeNodes(factory);
    RegisterTargetNodes(factory);
    RegisterMovementNodes(factory);
    RegisterActionNodes(factory);
    RegisterStateNodes(factory);
    RegisterPointsOfInterest(factory);
}

// The three tables share one builder, which makes the descriptions of behaviours, tree nodes and
// conditions alike.
void RegisterAi(References& design) {
    design.Behaviours.BuildWith(CreateDescriptions);
    design.BehaviourTreeNodes.BuildWith(CreateDescriptions);
    design.BehaviourTreeConditions.BuildWith(CreateDescriptions);
}

}  // namespace game
