/*
 * Plays the game towards goals a script names: walk somewhere, use or gather objects, fight,
 * leave. A WalkGoal is a function that takes the character's position and returns the next point
 * to head for, or nothing once the walk is over; Walk follows it. The coroutines Use, Fight and
 * Gather alternate such walks with presses of the on-screen buttons and then look at the game's
 * state to decide what to do next. Gather builds on the other two. Handles are kept across waits,
 * because objects and characters may vanish meanwhile.
 */
#include "game/scripting/autopilot/GoalCommands.h"

#include "actors/Characters.h"
#include "actors/actions/attacks/WeaponAttackAction.h"
#include "actors/weapons/WeaponDescription.h"
#include "battle/BattleController.h"
#include "battle/characters/CharacterController.h"
#include "battle/targeting/TargetCheckerController.h"
#include "game/scripting/GrantCommands.h"
#include "game/scripting/LocationCommands.h"
#include "game/scripting/autopilot/UseTargets.h"
#include "game/scripting/autopilot/Walking.h"
#include "inventory/Inventories.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "location/scene/objects/ITargetController.h"
#include "platform/animation/Animator.h"
#include "platform/app/ScriptRunner.h"
#include "platform/base/Math.h"
#include "platform/base/math/Heading.h"
#include "platform/physics/colliders/Collider.h"
#include "platform/scene/World.h"
#include "platform/ui/RectTransform.h"
#include "rules/IResource.h"
#include "rules/resources/ResourceCollection.h"
#include "world/player/Player.h"

#include <algorithm>

namespace game {
namespace {

constexpr double WalkTimeout = 60;    // seconds
constexpr double FightTimeout = 180;  // seconds, for one enemy
constexpr double PressSeconds = 1;    // of the use and attack buttons, between two looks at the goal
// A longer press means fewer looks at the goal, so the bot reacts later to a dead enemy or a
// gained item.
constexpr int UseAttempts = 8;
constexpr double UseTimeout = 5;  // seconds, and half a second for each metre
constexpr int MaxFruitlessPresses = 15;
constexpr float PointReach = 0.3f;
// Larger than the reach for points, because a solid collider keeps the character at some distance.
constexpr float ObjectReach = 0.9f;  // from its collider
constexpr float LungeReach = 1.5f;   // beyond the weapon's range; the attack button walks the rest
constexpr double LowHealth = 50;

// Finding things.

void CollectObjects(SceneObject& object, const std::string& name, std::vector<SceneObject*>& found) {
    // Cuts off the whole branch, so neither inactive objects nor interface elements with the same
    // name are found.
    if (!object.IsActive() || object.Find<RectTransform>()) return;
    if (object.Name() == name) {
        // An object that can be used counts while CheckUse agrees. One without such a controller
        // is matched by name alone.
        const auto* target = object.Find<IUseTargetController>();
        if (!target || target->CheckUse()) found.push_back(&object);
    }
    // Comes after the name test, so an animated object can itself be found, but nothing below it.
    if (object.Find<Animator>()) return;  // bones have names such as "Chest"
    for (SceneObject* child : object.Children()) CollectObjects(*child, name, found);
}

/// Throws when there is none, or only used up ones.
Handle<SceneObject> NearestObject(const ScriptRunner& runner, const std::string& name) {
    // Distances are compared as squares, which gives the same order without a root.
    const Vector3 from = CurrentLocationScene(runner).Character().Position();
    std::vector<SceneObject*> found;
    for (SceneObject* root : runner.GetWorld().Roots()) CollectObjects(*root, name, found);
    if (found.empty()) throw std::runtime_error("the location has no \"" + name + "\" left");
    return *std::ranges::min_element(
        found, {}, [&](const SceneObject* it) { return SqrDistance(it->Position(), from); });
}

// Distance on the ground to the object's position or to its nearest solid collider, whichever is
// less. For a wide object with its centre 3 away and its edge 0.5 away the result is 0.5. Triggers
// are left out, since they do not stop a character.
float DistanceTo(const SceneObject& object, Vector3 from) {
    float distance = Distance(Flattened(object.Position()), from);
    for (const Collider* collider : object.FindAllBelow<Collider>()) {
        if (!collider->IsRunning() || collider->IsTrigger()) continue;
        distance = std::min(distance, Distance(Flattened(collider->Bounds().ClosestPoint(from)), from));
    }
    return distance;
}

/// Null when none is alive.
CharacterModel* NearestLiving(const BattleController& scene, const std::string& avatar) {
    const Vector3 from = scene.Character().Position();
    CharacterModel* nearest = nullptr;
    for (CharacterModel* character : scene.Location().Characters().Items()) {
        if (character->AvatarId() != avatar || character->IsDead()) continue;
        // The strict comparison keeps the earlier character when two are equally far away.
        if (!nearest || SqrDistance(character->Position(), from) < SqrDistance(nearest->Position(), from))
            nearest = character;
    }
    return nearest;
}

// Any action type that contains "attack" counts. The death test comes first, so a corpse whose
// last action was an attack is not reported.
bool IsAttacking(CharacterModel& character) {
    return !character.IsDead() && character.Actions().Peek().Type().find("attack") != std::string::npos;
}

/// Null while nobody attacks.
const CharacterModel* FindAttacker(const BattleController& scene) {
    // Returns the first attacker in the list, which need not be the nearest, and leaves out the
    // player.
    for (CharacterModel* character : scene.Location().Characters().Items()) {
        if (character != &scene.Character() && IsAttacking(*character)) return character;
    }
    return nullptr;
}

/// In the bag, worn or in hand.
int Carried(const std::string& item) {
    // Both places are added up: 3 in the bag and 1 in hand make 4.
    const CharacterModel& character = Player::Current().Character();
    return character.Inventories().StackAmount(item) + character.Equip().StackAmount(item);
}

// Goals.

WalkGoal ToPoint(Vector3 point) {
    // The point is given again on each call until the character is within PointReach of it.
    return [=](Vector3 position) {
        return Distance(point, position) > PointReach ? std::optional(point) : std::nullopt;
    };
}

WalkGoal ToObject(Handle<SceneObject> object) {
    return [=](Vector3 position) -> std::optional<Vector3> {
        // Tested on every call, since the object can disappear during the walk.
        if (!object) throw std::runtime_error("the goal is gone");
        if (DistanceTo(*object, position) <= ObjectReach) return std::nullopt;
        // The walk heads for the object's position, though arrival is judged by its colliders.
        return Flattened(object->Position());
    };
}

/// A character that gets stuck on the way has arrived too: they try another point.
WalkGoal ToUsePoint(const ScriptRunner& runner, Vector3 point) {
    // Held by reference so that the goal sees the time advance; a copy would stay at the start.
    // The runner therefore has to outlive the goal.
    const FrameTime& time = runner.Time();
    const Vector3 from = CurrentLocationScene(runner).Character().Position();
    // For a point 20 metres away the limit is 5 + 10 = 15 seconds.
    const double end = time.unscaledNow + UseTimeout + Distance(from, point) / 2;
    return [=, &time](Vector3 position) {
        const bool isWalking = Distance(point, position) > PointReach && time.unscaledNow < end;
        return isWalking ? std::optional(point) : std::nullopt;
    };
}

// Both parts matter: without a bandage equipped a wounded player keeps fighting, as there is
// nothing to stop for.
bool NeedsBandage(CharacterModel& character) {
    return character.Stats()["health"].Amount() < LowHealth && character.Equip().StackAmount("bandage") > 0;
}

/// Until the attack button would hit it, or somebody who stands in the way, with no wall in between.
WalkGoal ToEnemy(const ScriptRunner& runner, Handle<CharacterModel> enemy) {
    return [&runner, enemy](Vector3 position) -> std::optional<Vector3> {
        if (!enemy || enemy->IsDead()) return std::nullopt;
        const BattleController& scene = CurrentLocationScene(runner);
        // Ends the walk early so that Fight can apply the bandage before going on.
        if (NeedsBandage(scene.Character())) return std::nullopt;
        // The target the game has picked is the one the attack button would hit, and it can differ
        // from the enemy being hunted. With no target, the walk goes on towards the enemy.
        const IEnemyTargetController* target = scene.PlayerView().EnemyTargetChecker().CurrentTarget();
        CharacterModel* other = target ? target->CharacterModel() : nullptr;
        if (!other) return enemy->Position();
        const float distance = Distance(other->Position(), position);
        // Another character of the same avatar, or one that is attacking, is worth hitting as
        // well. Others are passed by.
        const bool isFoe = other->AvatarId() == enemy->AvatarId() || IsAttacking(*other);
        // With a weapon range of 2 the walk ends at a distance of 3.5.
        if (!isFoe || distance > scene.Character().Weapon().AttackRange() + LungeReach)
            return enemy->Position();
        // Within reach but behind a wall, the walk continues towards the target itself until the
        // wall no longer separates them.
        return IsWallBetween(position, other->Position()) ? std::optional(other->Position()) : std::nullopt;
    };
}

/// Over the nearest border, until the loading screen or the hint of the first attempt appears.
WalkGoal ToEdge(const ScriptRunner& runner) {
    const BattleController& scene = CurrentLocationScene(runner);
    const LocationDescription& location = scene.Location().Description();
    const Vector3 start = scene.Character().Position();
    // Picks the axis on which the player is farther from the origin. From x 12, z -30, with a
    // border of 40 and a leave border of 3, the goal is z = -46 at an unchanged x. The sign comes
    // from the starting position, so one maximum serves both sides.
    const int axis = std::abs(start.x) > std::abs(start.z) ? 0 : 2;
    const float border = axis == 0 ? location.MaxBorderX() : location.MaxBorderZ();
    Vector3 point = start;
    point[axis] = std::copysign(border + 2 * location.LeaveBorder(), start[axis]);
    // Captures the world and the computed point but not the scene, because leaving the location
    // may end the scene while the walk still asks for its goal.
    return [&world = runner.GetWorld(), point](Vector3) {
        const bool hasLeft = FindVisible(world, "Loading") || FindVisible(world, "BuilderTutorial");
        return hasLeft ? std::nullopt : std::optional(point);
    };
}

// Commands.

Routine Use(ScriptRunner& runner, std::string name, double seconds) {
    // Points from earlier attempts are handed to the search along with the targets, so that it can
    // take them into account.
    std::vector<Vector3> tried;
    for (int attempt = 0; attempt < UseAttempts; ++attempt) {
        auto targets = FindUseTargets(runner, name);
        if (targets.empty()) co_return runner.Fail("the location has no \"" + name + "\" left");
        tried.push_back(FindApproachPoint(runner, targets, tried));
        co_await Walk(runner, ToUsePoint(runner, tried.back()), WalkTimeout);
        // Being close is not enough: the button acts on the object the checker has selected, which
        // may be a neighbour.
        const IUseTargetController* current =
            CurrentLocationScene(runner).PlayerView().UseTargetChecker().CurrentTarget();
        targets = FindUseTargets(runner, name);  // some may be gone
        // Any of the matching objects will do, not just the one this attempt set out for.
        if (std::ranges::find(targets, current) != targets.end()) {
            co_await runner.Hold(runner.PointOn("Use"), seconds);
            co_return;
        }
    }
    runner.Fail("another object is always nearer");
}

Routine Fight(ScriptRunner& runner, std::string avatar, bool all) {
    // Asked for each time: whoever follows an enemy over the border leaves the location.
    const auto player = [&]() -> CharacterModel& { return CurrentLocationScene(runner).Character(); };
    // With `all`, finding nobody alive is a success; without it, the command fails.
    Handle<CharacterModel> enemy = NearestLiving(CurrentLocationScene(runner), avatar);
    if (!enemy && !all) co_return runner.Fail("none is alive here");
    while (enemy) {
        // Each enemy gets its own time limit. It is tested between walks, so a walk already under
        // way is not cut short by it.
        const double end = runner.Time().unscaledNow + FightTimeout;
        while (enemy && !enemy->IsDead()) {
            if (runner.Time().unscaledNow > end) co_return runner.Fail("the enemy is still alive");
            co_await Walk(runner, ToEnemy(runner, enemy), WalkTimeout);
            // Has to follow the walk, because its goal does not watch for the player's death.
            if (player().IsDead()) co_return runner.Fail("the player has died");
            // The walk may have ended for this reason, so healing comes before the attack.
            if (NeedsBandage(player())) co_await runner.Hold(runner.PointOn("Quick"), 0);
            if (FindVisible(runner.GetWorld(), "Use/Urgent"))  // a full bladder blocks every attack
                co_await runner.Hold(runner.PointOn("Use"), 0);
            // The button may be missing, for instance when the walk ended for a bandage. The loop
            // then simply starts over.
            if (FindVisible(runner.GetWorld(), "Attack"))
                co_await runner.Hold(runner.PointOn("Attack"), PressSeconds);
        }
        // Searched again from where the player now stands. Without `all` the null ends the outer
        // loop.
        enemy = all ? NearestLiving(CurrentLocationScene(runner), avatar) : nullptr;
    }
}

Routine Gather(ScriptRunner& runner, std::string name, std::string item, int amount) {
    // The amount is a total to own, so if the player already carries enough, nothing is pressed.
    for (int fruitless = 0; Carried(item) < amount; ++fruitless) {
        if (fruitless == MaxFruitlessPresses)
            co_return runner.Fail("no tool, no room, or it yields no " + item);
        // An attacker is dealt with before the next press. This fights a single enemy of that
        // avatar, the nearest, and not the whole group.
        if (const CharacterModel* attacker = FindAttacker(CurrentLocationScene(runner)))
            co_await Fight(runner, attacker->AvatarId(), false);
        // Counted after the fight, so that changes made during it do not pass for a yield of the
        // object.
        const int before = Carried(item);
        co_await Use(runner, name, PressSeconds);
        // The yield is counted once the character is idle again. The handle covers the case that
        // the character goes away during the wait.
        const Handle<CharacterModel> character = &CurrentLocationScene(runner).Character();
        while (character && character->Actions().Peek().Type() != "idle") co_await EndOfFrame{};
        // The loop then raises the count to 1. So 15 presses without gain end the command at the
        // start, and 14 after a gain.
        if (Carried(item) > before) fruitless = 0;
    }
}

}  // namespace

void RegisterGoalCommands(ScriptCommands& commands) {
    commands.Add("walk", [](ScriptArguments& arguments) -> ScriptAction {
        // A number first means coordinates, and z is then required. Otherwise the first word is an
        // object's name. The timeout comes last in both forms.
        const std::optional<double> x = arguments.TryNumber();
        const Vector3 point(x.value_or(0), 0, x ? arguments.Number("z") : 0);
        const std::string name = x ? "" : arguments.Word("the object");
        const double timeout = arguments.Seconds(WalkTimeout);
        return [=](ScriptRunner& runner) {
            // The nearest object is chosen once, when the command starts, and is not exchanged for
            // a nearer one on the way.
            return Walk(runner, x ? ToPoint(point) : ToObject(NearestObject(runner, name)), timeout);
        };
    });
    commands.Add("use", [](ScriptArguments& arguments) -> ScriptAction {
        const std::string name = arguments.Word("the object");
        // A short tap unless the script asks for a longer press.
        const double seconds = arguments.Seconds(0.1);
        return [=](ScriptRunner& runner) { return Use(runner, name, seconds); };
    });
    commands.Add("gather", [](ScriptArguments& arguments) -> ScriptAction {
        const std::string name = arguments.Word("the object");
        const std::string item = arguments.Word("the item");
        // Fractions are dropped: 2.9 becomes 2.
        const int amount = TruncateToInt(arguments.Number("the amount"));
        return [=](ScriptRunner& runner) { return Gather(runner, name, item, amount); };
    });
    commands.Add("fight", [](ScriptArguments& arguments) -> ScriptAction {
        const std::string first = arguments.Word("an avatar");
        // "all" is a keyword here, and the avatar follows as a second word.
        const bool all = first == "all";
        const std::string avatar = all ? arguments.Word("an avatar") : first;
        return [=](ScriptRunner& runner) { return Fight(runner, avatar, all); };
    });
    commands.Add("leave", [](ScriptArguments&) -> ScriptAction {
        return [](ScriptRunner& runner) { return Walk(runner, ToEdge(runner), WalkTimeout); };
    });
    commands.checks.insert({"defeated", "has", "used-up"});
    commands.Add("defeated", [](ScriptArguments& arguments) -> ScriptAction {
        return [avatar = arguments.Word("an avatar")](ScriptRunner& runner) {
            // Also passes when the location has had no such character at all.
            if (NearestLiving(CurrentLocationScene(runner), avatar))
                throw std::runtime_error("one is still alive");
        };
    });
    commands.Add("used-up", [](ScriptArguments& arguments) -> ScriptAction {
        return [name = arguments.Word("the object")](ScriptRunner& runner) {
            if (!FindUseTargets(runner, name).empty()) throw std::runtime_error("one can still be used");
        };
    });
    commands.Add("has", [](ScriptArguments& arguments) -> ScriptAction {
        const std::string item = arguments.Word("the item");
        const double amount = arguments.TryNumber().value_or(1);
        return [=](ScriptRunner&) {
            // "level" is a reserved word, as in `grant`; other names are counted as items.
            const int actual = item == "level" ? LevelOf(Player::Current()) : Carried(item);
            // The wanted amount may have a fraction: 2.5 is met by 3 but not by 2.
            if (actual < amount)
                throw std::runtime_error("the player has " + std::to_string(actual) + " " + item);
        };
    });
}

}  // namespace game
