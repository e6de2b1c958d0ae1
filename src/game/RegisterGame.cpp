#include "game/RegisterGame.h"

#include "actors/RegisterActors.h"
#include "ai/RegisterAi.h"
#include "app/RegisterApp.h"
#include "design/RegisterDesign.h"
#include "design/SceneLayers.h"
#include "inventory/RegisterInventory.h"
#include "platform/animation/RegisterAnimation.h"
#include "platform/audio/AudioComponents.h"
#include "platform/physics/RegisterPhysics.h"
#include "platform/render/scene/RenderComponents.h"
#include "platform/ui/RegisterUi.h"
#include "rules/RegisterRules.h"
#include "ui/RegisterUi.h"

namespace game {

void RegisterGame(platform::ComponentTypes& types) {
    NameSceneLayers();
    RegisterAnimationComponents(types);
    RegisterAudioComponents(types);
    RegisterPhysicsComponents(types);
    RegisterRenderComponents(types);
    RegisterUiComponents(types);
    RegisterApp(types);
    RegisterUi(types);
}

void RegisterGame(FactoryBuilder& factory) {
    RegisterDesign(factory);
    RegisterRules(factory);
    RegisterInventory(factory);
    RegisterActors(factory);
    RegisterAi(factory);
}

void RegisterGame(References& design) {
    RegisterApp(design);
    RegisterDesign(design);
    RegisterRules(design);
    RegisterInventory(design);
    RegisterActors(design);
    RegisterAi(design);
}

}  // namespace game
