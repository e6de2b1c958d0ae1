/*
 * Makes the classes of the battle known to two registries. One overload enters the scene
 * components as bare types; the other ties each action view to the string key under which the
 * factory builds it. The two do not depend on each other and keep no state of their own.
 */
#include "battle/RegisterBattle.h"

#include "battle/BattleController.h"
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
#include "battle/characters/DrawnBody.h"
#include "battle/characters/NotifyMarkerController.h"
#include "battle/characters/TraderCharacterController.h"
#include "battle/targeting/CharacterMarkers.h"
#include "battle/targeting/TargetController.h"
#include "battle/vehicles/TransportController.h"
#include "design/Factory.h"
#include "platform/scene/Template.h"

namespace game {

void RegisterBattle(ComponentTypes& types) {
    // The classes are given as type arguments alone, without a key such as the views have below.
    types.Add<BattleController, CameraSystemController>();

    types.Add<CharacterContainer, CharacterController, BotCharacterController, TraderCharacterController,
              CharacterSpeechController, DrawnBody, NotifyMarkerController>();

    types.Add<DoorTriggerController, EnemyMarckController, InBushVisibleMarckController, TargetController,
              UseMarckController>();

    types.Add<ArrowController, CircleAreaFieldController, TransportController>();
}

void RegisterBattle(FactoryBuilder& factory) {
    // The keys are plain strings that the compiler cannot check against the actions, so a key
    // changed here must change wherever it is used too. IActionView::Creation lists what a view is
    // built from: the manager, the battle controller, the character and the action.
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
    // Shares its class with "follow", so a change to FollowActionView shows in both actions.
    factory.AddVariant<IActionView, FollowActionView>("follow_straight");
    factory.AddVariant<IActionView, UnlockLootObjectActionView>("unlock_loot");
    factory.AddVariant<IActionView, DefecateActionView>("defecate");
    factory.AddVariant<IActionView, CleanlinessActionView>("cleanliness");
    factory.AddVariant<IActionView, SiegeActionView>("siege");
    factory.AddVariant<IActionView, BombardierAttackActionView>("bombardier_attack");
    factory.AddVariant<IActionView, MinigunAttackActionView>("minigun_attack");
    factory.AddVariant<IActionView, BowAttackActionView>("bow_attack");
    factory.AddVariant<IActionView, EmotionActionView>("emotion");
    // Adds to the same builder, so one call to this overload also covers the gathering notices.
    RegisterGatheringNotifies(factory);
}

}  // namespace game
