/*
 * Adds the HUD's component types to the given registry in a single call, as the counterpart of
 * RegisterUi and RegisterApp. It has to run before a template that uses one of these types is
 * made.
 */
#include "hud/RegisterHud.h"

#include "hud/BattleUiController.h"
#include "hud/MainUiController.h"
#include "hud/actions/AttackController.h"
#include "hud/actions/AutoUseController.h"
#include "hud/actions/DpadController.h"
#include "hud/actions/EmotionsController.h"
#include "hud/actions/QuickButtonController.h"
#include "hud/actions/SneakController.h"
#include "hud/actions/SpellButtonController.h"
#include "hud/menu/BuilderButtonContoller.h"
#include "hud/menu/SaleButtonController.h"
#include "hud/panels/DeathScreenController.h"
#include "hud/panels/DurabilityController.h"
#include "hud/status/FollowNotifyController.h"
#include "hud/status/StatusController.h"
#include "hud/status/StatusItemController.h"
#include "hud/status/StealthStatusController.h"
#include "hud/use/UseController.h"
#include "platform/scene/Template.h"

namespace game {

void RegisterHud(ComponentTypes& types) {
    // A new HUD component needs its include above and its name in this list. Types that the main
    // panel uses but that are declared elsewhere, such as HealthController and
    // ExperienceController, are not added here.
    types.Add<AttackController, AutoUseController, BattleUiController, BuilderButtonContoller,
              DeathScreenController, DpadController, DurabilityController, EmotionButton, EmotionsButton,
              EmotionsController, FollowNotifyController, FollowNotifyItemController, MainUiController,
              MinimapController, QuickButtonController, SaleButtonController, SaleButtonsController,
              SneakController, SpellButtonController, StatusController, StatusItemController,
              StealthStatusController, UseController>();
}

}  // namespace game
