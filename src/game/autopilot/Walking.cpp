/*
 * Walks the character by holding a finger on the HUD's joystick, towards a goal that is a function
 * of the character's position. The goal returns the point to head for, or nothing once it is met,
 * and is asked again each frame, so it may move its point or choose another on the way. The path
 * is searched again each frame as well.
 */
#include "game/autopilot/Walking.h"

#include "actors/CharacterModel.h"
#include "battle/BattleController.h"
#include "battle/BattleUiController.h"
#include "game/LocationCommands.h"
#include "hud/actions/DpadController.h"
#include "platform/app/ScriptRunner.h"
#include "platform/base/Math.h"
#include "platform/base/math/Heading.h"
#include "platform/base/text/FillText.h"
#include "platform/base/text/NumberFormat.h"
#include "platform/input/Input.h"
#include "platform/navigation/Pathfinder.h"
#include "platform/scene/World.h"
#include "platform/ui/Pointers.h"

#include <algorithm>

namespace game {
namespace {

constexpr int WalkFinger = 11;        // scripts number theirs 0 to 9, and gestures use 10
constexpr float CornerReach = 0.25f;  // a path corner this near counts as passed

/// Towards the next corner of the path, and slower near its end.
Vector3 Steer(World& world, Vector3 from, Vector3 goal) {
    Vector3 next = goal;
    for (const Vector3& corner : world.Single<Pathfinder>().FindPath(from, goal)) {
        // Corners already reached are passed over, since aiming at one underfoot would give hardly
        // any direction.
        if (Distance(Flattened(corner), from) <= CornerReach) continue;
        next = Flattened(corner);
        break;
    }
    // Full strength from 1 unit away, then falling with the distance to no less than half: 0.7
    // away gives 0.7, 0.2 gives 0.5.
    return Normalized(next - from) * std::clamp(Distance(goal, from), 0.5f, 1.0f);
}

}  // namespace

Routine Walk(ScriptRunner& runner, WalkGoal goal, double timeout) {
    World& world = runner.GetWorld();
    const BattleController& scene = CurrentLocationScene(runner);
    const Handle<DpadController> joystick = scene.BattleUiController->Container.DpadController;
    const Handle<CharacterModel> character = &scene.Character();
    // A goal that is already met ends the walk before the joystick is touched, without the closing
    // delay.
    if (!goal(character->Position())) co_return;

    const Vector2 rest = joystick->RestPosition();
    const double end = runner.Time().unscaledNow + timeout;
    // A press now would land on whatever covers the joystick. The wait shares its time limit with
    // the walk.
    while (world.Single<Pointers>().HitTest(rest)) {  // a dialog that is still closing
        if (runner.Time().unscaledNow > end) co_return runner.Fail("other UI covers the joystick");
        co_await EndOfFrame{};
    }
    runner.FingerDown(WalkFinger, rest);
    while (true) {
        co_await EndOfFrame{};
        // The handles are checked after each wait, before anything is read through them, because
        // the scene may have changed meanwhile.
        if (!joystick || !character || character->IsDead()) co_return runner.Fail("the character is gone");
        const Vector3 position = character->Position();
        const std::optional<Vector3> point = goal(position);
        // Comes before the timeout, so a goal met in the last frame counts as success.
        if (!point) break;
        if (runner.Time().unscaledNow > end) {
            co_return runner.Fail(FillText("did not arrive; the character is at {0} {1}, the goal at {2} {3}",
                                           FormatFixed(position.x, 1), FormatFixed(position.z, 1),
                                           FormatFixed(point->x, 1), FormatFixed(point->z, 1)));
        }
        // The swipe is measured from the rest position, where the finger went down, and not from
        // its last place.
        runner.GetInput().Move(WalkFinger, rest + joystick->SwipeFor(Steer(world, position, *point)));
    }
    runner.FingerUp(WalkFinger);
    co_await runner.Wait(0.2);  // the last move action runs out
}

}  // namespace game
