#include "hud/RegisterHud.h"

#include "hud/MainUiController.h"
#include "hud/actions/AttackController.h"
#include "hud/actions/AutoUseController.h"
#include "hud/actions/DpadController.h"
#include "hud/actions/EmotionsController.h"
#include "hud/actions/QuickButtonController.h"
#include "hud/actions/SneakController.h"
#include "hud/actions/SpellButtonController.h"
#include "hud/bars/BarAnimation.h"
#include "hud/bars/ExperienceController.h"
#include "hud/bars/HealthController.h"
#include "hud/menu/BuilderButtonContoller.h"
#include "hud/menu/MenuButtons.h"
#include "hud/menu/SaleButtonController.h"
#include "hud/panels/CurrencyController.h"
#include "hud/panels/DamageVignetController.h"
#include "hud/panels/DeathScreenController.h"
#include "hud/panels/DurabilityController.h"
#include "hud/panels/TooltipController.h"
#include "hud/status/FollowNotifyController.h"
#include "hud/status/StatusController.h"
#include "hud/status/StatusItemController.h"
#include "hud/status/StealthStatusController.h"
#include "hud/use/UseController.h"
#include "platform/scene/Template.h"

namespace game {

void RegisterHud(ComponentTypes& types) {
    types.Add<AttackController>("AttackController");
    types.Add<AutoUseController>("AutoUseController");
    types.Add<BarAnimation>("BarAnimation");
    types.Add<BuilderButtonContoller>("BuilderButtonContoller");
    types.Add<ConnectionController>("ConnectionController");
    types.Add<CraftButtonController>("CraftButtonController");
    types.Add<CurrencyController>("CurrencyController");
    types.Add<DamageVignetController>("DamageVignetController");
    types.Add<DeathScreenController>("DeathScreenController");
    types.Add<DpadController>("DpadController");
    types.Add<DurabilityController>("DurabilityController");
    types.Add<EmotionButton>("EmotionButton");
    types.Add<EmotionsButton>("EmotionsButton");
    types.Add<EmotionsController>("EmotionsController");
    types.Add<ExperienceController>("ExperienceController");
    types.Add<ExperienceInventoryController>("ExperienceInventoryController");
    types.Add<FollowNotifyController>("FollowNotifyController");
    types.Add<FollowNotifyItemController>("FollowNotifyItemController");
    types.Add<HealthController>("HealthController");
    types.Add<InventoryButtonController>("InventoryButtonController");
    types.Add<MainUiController>("MainUiController");
    types.Add<MinimapController>("MinimapController");
    types.Add<QuickButtonController>("QuickButtonController");
    types.Add<SaleButtonController>("SaleButtonController");
    types.Add<SaleButtonsController>("SaleButtonsController");
    types.Add<SettingsController>("SettingsController");
    types.Add<SneakController>("SneakController");
    types.Add<SpellButtonController>("SpellButtonController");
    types.Add<StatusController>("StatusController");
    types.Add<StatusItemController>("StatusItemController");
    types.Add<StealthStatusController>("StealthStatusController");
    types.Add<StoreButtonController>("StoreButtonController");
    types.Add<TooltipController>("TooltipController");
    types.Add<UseController>("UseController");
}

}  // namespace game
