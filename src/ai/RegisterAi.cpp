#include "ai/RegisterAi.h"

#include "ai/Behaviour.h"
#include "design/References.h"

namespace game {

void RegisterAi(FactoryBuilder& factory) {
    factory.AddVariant<IBehaviourDescription, BehaviourDescription>("null");
    factory.AddVariant<IBehaviour, NullBehaviour>("null");
}

void RegisterAi(References& design) { design.Behaviours.BuildWith(CreateDescriptions); }

}  // namespace game
