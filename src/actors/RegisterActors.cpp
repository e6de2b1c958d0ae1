/*
 * Connects the actor classes to the data that names them. One overload of `RegisterActors` fills a
 * factory with named variants and calls the registration functions of other files. The other tells
 * the design's references how to build weapons, avatars and their views, and adds a trial for
 * characters.
 */
#include "actors/RegisterActors.h"

#include "actors/CharacterModel.h"
#include "actors/actions/attacks/AoeWeaponAttackActions.h"
#include "actors/actions/attacks/BowAttackAction.h"
#include "actors/actions/attacks/FollowAttackAction.h"
#include "actors/actions/attacks/MinigunAttackAction.h"
#include "actors/avatars/AvatarDescription.h"
#include "actors/avatars/AvatarViewDescription.h"
#include "actors/avatars/DeathAnimationViews.h"
#include "actors/weapons/WeaponAttackActionDescription.h"
#include "actors/weapons/WeaponDescription.h"
#include "actors/weapons/WeaponViews.h"
#include "design/Factory.h"
#include "design/References.h"

namespace game {

// Each is defined at the end of the file that holds its classes.
void RegisterEquipBehaviours(FactoryBuilder& factory);
void RegisterToolFinder(FactoryBuilder& factory);
void RegisterToolRules(FactoryBuilder& factory);
void RegisterTextFormatters(FactoryBuilder& factory);
void RegisterCharacterAmounts(FactoryBuilder& factory);
void RegisterCharacterRequirements(FactoryBuilder& factory);
void RegisterCharacterRewards(FactoryBuilder& factory);

namespace {

// The character is a temporary built over an empty save node and destroyed at once, so only the
// construction itself matters here.
void TryCharacter(const std::string& id, const NodePtr& node) { CharacterModel(id, node, JsonNode::Make()); }

}  // namespace

void RegisterActors(FactoryBuilder& factory) {
    factory.AddVariant<WeaponAttackActionDescription, SimpleWeaponAttackActionDescription>("simple");
    factory.AddVariant<WeaponAttackActionDescription, FollowWeaponAttackActionDescription>("follow_attack");
    factory.AddVariant<WeaponAttackActionDescription, RadiusWeaponAttackActionDescription>("radius");
    factory.AddVariant<WeaponAttackActionDescription, ConeWeaponAttackActionDescription>("cone");
    factory.AddVariant<WeaponAttackActionDescription, BombardierWeaponAttackActionDescription>("bombardier");
    factory.AddVariant<WeaponAttackActionDescription, MinigunAttackActionDescription>("minigun");
    factory.AddVariant<WeaponAttackActionDescription, BowWeaponAttackActionDescription>("bow");

    // The same seven names as in the list above, and the two must stay in step. The area attacks
    // cast the description they receive to their own class: a "cone" action given the "radius"
    // description would throw std::bad_cast.
    factory.AddVariant<IWeaponAttackAction, SimpleWeaponAttackAction>("simple");
    factory.AddVariant<IWeaponAttackAction, FollowAttackAction>("follow_attack");
    factory.AddVariant<IWeaponAttackAction, RadiusWeaponAttackAction>("radius");
    factory.AddVariant<IWeaponAttackAction, ConeWeaponAttackAction>("cone");
    factory.AddVariant<IWeaponAttackAction, BombardierWeaponAttackAction>("bombardier");
    factory.AddVariant<IWeaponAttackAction, MinigunAttackAction>("minigun");
    factory.AddVariant<IWeaponAttackAction, BowAttackAction>("bow");

    // These are declared by hand above, not through headers, so a definition whose parameters
    // change still compiles here and fails only at linking.
    RegisterEquipBehaviours(factory);
    RegisterToolFinder(factory);
    RegisterToolRules(factory);
    RegisterTextFormatters(factory);
    RegisterCharacterAmounts(factory);
    RegisterCharacterRequirements(factory);
    RegisterCharacterRewards(factory);
}

void RegisterActors(References& design) {
    // The choice of builder does not follow the member names: `AvatarsView` and
    // `AvatarDeathAnimationViews` take `CreateDescriptions`, while `WeaponViews` and
    // `DeathAnimationViews` take `CreateView`.
    design.Weapons.BuildWith(CreateDescriptions);
    design.WeaponViews.BuildWith(CreateView);
    design.Avatars.BuildWith(CreateDescriptions);
    design.AvatarsView.BuildWith(CreateDescriptions);
    design.AvatarDeathAnimationViews.BuildWith(CreateDescriptions);
    design.DeathAnimationViews.BuildWith(CreateView);

    design.TryWith("characters", TryCharacter);
}

}  // namespace game
