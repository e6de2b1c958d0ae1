#include "battle/RegisterBattle.h"

#include "battle/BattleController.h"
#include "battle/BattleUiController.h"
#include "battle/actions/BowAttackActionView.h"
#include "battle/actions/CircleAreaFieldController.h"
#include "battle/actions/GatheringActionViewNotify.h"
#include "battle/actions/MovementActionViews.h"
#include "battle/actions/TimedActionViews.h"
#include "battle/actions/ToolActionViews.h"
#include "battle/arrows/ArrowController.h"
#include "battle/camera/CameraSystemController.h"
#include "battle/characters/BotCharacterController.h"
#include "battle/characters/CharacterSpeechController.h"
#include "battle/characters/NotifyMarkerController.h"
#include "battle/characters/TraderCharacterController.h"
#include "battle/targeting/CharacterMarkers.h"
#include "battle/targeting/TargetController.h"
#include "battle/vehicles/TransportController.h"
#include "design/Factory.h"
#include "platform/scene/Template.h"

namespace game {

void RegisterBattle(ComponentTypes& types) {
    types.Add<BattleController>("BattleController");
    types.Add<BattleUiController>("BattleUiController");
    types.Add<CameraSystemController>("CameraSystemController");

    types.Add<CharacterContainer>("CharacterContainer");
    types.Add<CharacterController>("CharacterController");
    types.Add<BotCharacterController>("BotCharacterController");
    types.Add<TraderCharacterController>("TraderCharacterController");
    types.Add<CharacterSpeechController>("CharacterSpeechController");
    types.Add<NotifyMarkerController>("NotifyMarkerController");

    types.Add<DoorTriggerController>("DoorTriggerController");
    types.Add<EnemyMarckController>("EnemyMarckController");
    types.Add<InBushVisibleMarckController>("InBushVisibleMarckController");
    types.Add<TargetController>("TargetController");
    types.Add<UseMarckController>("UseMarckController");

    types.Add<ArrowController>("ArrowController");
    types.Add<CircleAreaFieldController>("CircleAreaFieldController");
    types.Add<TransportController>("TransportController");
}

void RegisterBattle(FactoryBuilder& factory) {
    factory.AddVariant<IActionView, IdleActionView>("idle");
    factory.AddVariant<IActionView, MoveActionView>("move");
    factory.AddVariant<IActionView, MovePathActionView>("move_path");
    factory.AddVariant<IActionView, GatheringActionView>("gathering");
    factory.AddVariant<IActionView, AttackActionView>("simple_attack");
    factory.AddVariant<IActionView, RadiusAttackActionView>("radius_attack");
    factory.AddVariant<IActionView, FollowAttackActionView>("follow_attack");
    factory.AddVariant<IActionView, SimpleFollowActionView>("simple_follow");
    factory.AddVariant<IActionView, ConeAttackActionView>("cone_attack");
    factory.AddVariant<IActionView, FollowActionView>("follow");
    factory.AddVariant<IActionView, FollowActionView>("follow_straight");
    factory.AddVariant<IActionView, UnlockLootObjectActionView>("unlock_loot");
    factory.AddVariant<IActionView, DefecateActionView>("defecate");
    factory.AddVariant<IActionView, CleanlinessActionView>("cleanliness");
    factory.AddVariant<IActionView, SiegeActionView>("siege");
    factory.AddVariant<IActionView, BombardierAttackActionView>("bombardier_attack");
    factory.AddVariant<IActionView, MinigunAttackActionView>("minigun_attack");
    factory.AddVariant<IActionView, BowAttackActionView>("bow_attack");
    factory.AddVariant<IActionView, EmotionActionView>("emotion");
    RegisterGatheringNotifies(factory);
}

}  // namespace game
