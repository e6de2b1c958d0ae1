/*
 * Fills the tables from which scenes and design data are built, by passing each table on to the
 * folders that have something to add. The type of the table selects the overload, here and in the
 * functions called. RegisterApp is the only one called for all three tables.
 */
#include "game/RegisterGame.h"

#include "app/RegisterApp.h"
#include "battle/RegisterBattle.h"
#include "battle/animation/RegisterCharacterAnimation.h"
#include "battle/input/RegisterBattleInput.h"
#include "builder/scene/RegisterBuilder.h"
#include "builder/ui/RegisterBuilderUi.h"
#include "design/SceneLayers.h"
#include "dialogs/RegisterDialogs.h"
#include "globalmap/scene/RegisterGlobalMapScene.h"
#include "hud/RegisterHud.h"
#include "location/scene/RegisterLocationScene.h"
#include "location/scene/rendering/RegisterRendering.h"
#include "model/RegisterModel.h"
#include "platform/animation/RegisterAnimation.h"
#include "platform/audio/RegisterAudio.h"
#include "platform/navigation/RegisterNavigation.h"
#include "platform/physics/RegisterPhysics.h"
#include "platform/render/scene/RenderComponents.h"
#include "platform/ui/RegisterUi.h"
#include "shop/ui/RegisterShopUi.h"
#include "ui/RegisterUi.h"

namespace game {

void RegisterGame(platform::ComponentTypes& types) {
    // Takes no table, unlike the calls below, so its effect lies outside `types`.
    NameSceneLayers();
    RegisterAnimationComponents(types);
    RegisterAudioComponents(types);
    RegisterPhysicsComponents(types);
    RegisterNavigationComponents(types);
    RegisterRenderComponents(types);
    RegisterUiComponents(types);
    RegisterApp(types);
    RegisterUi(types);
    RegisterBattle(types);
    RegisterCharacterAnimation(types);
    RegisterBattleInput(types);
    RegisterGlobalMapScene(types);
    RegisterRendering(types);
    RegisterHud(types);
    RegisterDialogs(types);
    RegisterShopUi(types);
    RegisterLocationScene(types);
    RegisterBuilder(types);
    RegisterBuilderUi(types);
}

// Shorter than the list of components, as only some folders add type keys. A folder that starts to
// do so needs a call here as well: being in the list above is not enough.
void RegisterGame(FactoryBuilder& factory) {
    RegisterApp(factory);
    RegisterModel(factory);
    RegisterBattle(factory);
    RegisterDialogs(factory);
    RegisterShopUi(factory);
}

// A folder with new sections must be added here.
void RegisterGame(References& design) {
    RegisterApp(design);
    RegisterModel(design);
}

}  // namespace game
