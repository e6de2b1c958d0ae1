/*
 * Adds the script command "walk" and carries it out with a finger on the HUD's joystick, so the
 * character moves through the input system. Parsing turns the arguments into a goal, and the
 * returned action starts a coroutine. That coroutine picks the target object once, waits until
 * nothing covers the joystick, then presses it and steers anew each frame until arrival, timeout
 * or loss of the character or goal.
 */
#include "game/WalkCommand.h"

#include "actors/CharacterModel.h"
#include "battle/BattleController.h"
#include "battle/BattleUiController.h"
#include "battle/targeting/ITargetController.h"
#include "hud/actions/DpadController.h"
#include "platform/animation/Animator.h"
#include "platform/app/Script.h"
#include "platform/app/ScriptRunner.h"
#include "platform/base/Math.h"
#include "platform/base/math/Heading.h"
#include "platform/base/text/FillText.h"
#include "platform/base/text/NumberFormat.h"
#include "platform/input/Input.h"
#include "platform/navigation/Pathfinder.h"
#include "platform/physics/colliders/Collider.h"
#include "platform/scene/Routine.h"
#include "platform/scene/World.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/RectTransform.h"

#include <algorithm>

namespace game {
namespace {

constexpr int WalkFinger = 11;         // scripts number theirs 0 to 9, and gestures use 10
constexpr double DefaultTimeout = 60;  // seconds
constexpr float PointReach = 0.3f;
constexpr float ObjectReach = 0.9f;   // from its collider
constexpr float CornerReach = 0.25f;  // a path corner this near counts as passed

// For a named object the point is refreshed each frame from its position, so a moving object is
// followed.
struct WalkGoal {
    std::string name;  // empty for a point
    Vector3 point{0, 0, 0};
};

// Searches depth first and carries the best match in "nearest", which lets one search run over
// several roots. Inactive objects, UI and used-up targets are skipped with all their children. At
// equal distance the first one found stays.
void FindNearest(SceneObject& object, const std::string& name, Vector3 from, SceneObject*& nearest) {
    if (!object.IsActive() || object.Find<RectTransform>()) return;
    if (object.Name() == name) {
        const auto* target = object.Find<IUseTargetController>();
        if (target && !target->CheckUse()) return;  // used up
        if (!nearest || SqrDistance(object.Position(), from) < SqrDistance(nearest->Position(), from))
            nearest = &object;
    }
    // This comes after the name check, so an animated object can itself be the goal, but nothing
    // below it can.
    if (object.Find<Animator>()) return;  // bones have names such as "Chest"
    for (SceneObject* child : object.Children()) FindNearest(*child, name, from, nearest);
}

// Colliders can only shorten the distance: with the object's origin 3 away and a collider whose
// bounds begin 2 away, the result is 2. Triggers are left out, as a wide one would count as
// arrival from far off. The height of "from" is not removed here.
float DistanceTo(const SceneObject& object, Vector3 from) {
    float distance = Distance(Flattened(object.Position()), from);
    for (const Collider* collider : object.FindAllBelow<Collider>()) {
        if (!collider->IsRunning() || collider->IsTrigger()) continue;
        distance = std::min(distance, Distance(Flattened(collider->Bounds().ClosestPoint(from)), from));
    }
    return distance;
}

/// Towards the next corner of the path, and slower near its end.
Vector3 Steer(World& world, Vector3 from, Vector3 goal) {
    // Stays the target if the path is empty or all its corners are near.
    Vector3 next = goal;
    for (const Vector3& corner : world.Single<Pathfinder>().FindPath(from, goal)) {
        if (Distance(Flattened(corner), from) <= CornerReach) continue;
        next = Flattened(corner);
        break;
    }
    // The strength follows the distance between 0.5 and 1: 3 away gives 1, 0.8 gives 0.8, and 0.1
    // still gives 0.5.
    return Normalized(next - from) * std::clamp(Distance(goal, from), 0.5f, 1.0f);
}

// The goal is taken by value because the coroutine outlives the call that starts it.
Routine Walk(ScriptRunner& runner, WalkGoal goal, double timeout) {
    World& world = runner.GetWorld();
    const std::vector<BattleController*> scenes = world.All<BattleController>();
    if (scenes.empty()) co_return runner.Fail("the player is not in a location");
    const Handle<DpadController> joystick = scenes[0]->BattleUiController->Container.DpadController;
    const Handle<CharacterModel> character = &scenes[0]->Character();

    SceneObject* nearest = nullptr;
    if (!goal.name.empty()) {
        for (SceneObject* root : world.Roots()) FindNearest(*root, goal.name, character->Position(), nearest);
        if (!nearest) co_return runner.Fail("the location has no such object");
    }
    // After the first wait only the handle may be used to reach the object. The plain pointer then
    // merely records that there was one, which tells a lost object from a goal that is a point.
    const Handle<SceneObject> object = nearest;

    const Vector2 rest = joystick->RestPosition();
    // Unscaled time keeps the timeout running while game time is slowed or paused. Waiting for the
    // joystick counts towards it.
    const double end = runner.Time().unscaledNow + timeout;
    while (world.Single<Pointers>().HitTest(rest)) {  // a dialog that is still closing
        if (runner.Time().unscaledNow > end) co_return runner.Fail("other UI covers the joystick");
        co_await EndOfFrame{};
    }
    runner.FingerDown(WalkFinger, rest);
    std::string failure;
    while (true) {
        co_await EndOfFrame{};
        if (!joystick || !character || character->IsDead() || (nearest && !object)) {
            failure = "the character or the goal is gone";
            break;
        }
        const Vector3 position = character->Position();
        if (object) goal.point = Flattened(object->Position());
        // Tested before the timeout, so arriving in the last frame still succeeds.
        if (object ? DistanceTo(*object, position) <= ObjectReach
                   : Distance(goal.point, position) <= PointReach)
            break;
        if (runner.Time().unscaledNow > end) {
            failure = FillText("did not arrive; the character is at {0} {1}, the goal at {2} {3}",
                               FormatFixed(position.x, 1), FormatFixed(position.z, 1),
                               FormatFixed(goal.point.x, 1), FormatFixed(goal.point.z, 1));
            break;
        }
        runner.GetInput().Move(WalkFinger, rest + joystick->SwipeFor(Steer(world, position, goal.point)));
    }
    // Every way out of the loop leads here, so the finger is lifted before a failure is reported.
    runner.FingerUp(WalkFinger);
    if (!failure.empty()) co_return runner.Fail(failure);
    co_await runner.Wait(0.2);  // the last move action runs out
}

}  // namespace

void RegisterWalkCommand(ScriptCommands& commands) {
    commands.Add("walk", [](ScriptArguments& arguments) -> ScriptAction {
        WalkGoal goal;
        // Tried first, as the kind of the first argument decides the form: "walk 3 -2" goes to x
        // 3, z -2, and a word names an object.
        if (const std::optional<double> x = arguments.TryNumber()) {
            goal.point = {static_cast<float>(*x), 0, static_cast<float>(arguments.Number("z"))};
        } else {
            goal.name = arguments.Word("the object");
        }
        const double timeout = arguments.Seconds(DefaultTimeout);
        return [=](ScriptRunner& runner) { return Walk(runner, goal, timeout); };
    });
}

}  // namespace game
