#include "game/scripting/autopilot/Walking.h"

#include "actors/CharacterModel.h"
#include "battle/BattleController.h"
#include "battle/BattleUiControllerBase.h"
#include "game/scripting/LocationCommands.h"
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
#include <utility>

namespace game {
namespace {

constexpr int WalkFinger = 11;        // scripts number theirs 0 to 9, and gestures use 10
constexpr float CornerReach = 0.25f;  // a path corner this near counts as passed

/// Towards the next corner of the path, and slower near its end.
Vector3 Steer(World& world, Vector3 from, Vector3 goal) {
    Vector3 next = goal;
    for (const Vector3& corner : world.Single<Pathfinder>().FindPath(from, goal, true)) {
        if (Distance(Flattened(corner), from) <= CornerReach) continue;
        next = Flattened(corner);
        break;
    }
    return Normalized(next - from) * std::clamp(Distance(goal, from), 0.5f, 1.0f);
}

/// Turns aside for a moment when the character is stuck: against a collider that the navmesh lacks, or
/// against a goal that is not the nearest use target from this side.
class Sidestep {
 public:
    /// Call once a frame.
    Vector3 Apply(Vector3 direction, Vector3 position) {
        if (++_frames == Period) {
            _frames = 0;
            _isStuck = Distance(std::exchange(_lastPosition, position), position) < CornerReach;
        }
        return _isStuck && _frames < Period / 3 ? Vector3(direction.z, 0, -direction.x) : direction;
    }

 private:
    static constexpr int Period = 30;  // frames

    Vector3 _lastPosition{0, 0, 0};
    int _frames = 0;
    bool _isStuck = false;
};

}  // namespace

Routine Walk(ScriptRunner& runner, WalkGoal goal, double timeout) {
    World& world = runner.GetWorld();
    const BattleController& scene = CurrentLocationScene(runner);
    const Handle<DpadController> joystick = scene.BattleUiController->Container.DpadController;
    const Handle<CharacterModel> character = &scene.Character();
    const auto nextPoint = [&]() -> std::optional<Vector3> {
        try {
            return goal(character->Position());
        } catch (const std::runtime_error& error) {
            runner.Fail(error.what());
            return std::nullopt;
        }
    };
    if (!nextPoint()) co_return;

    const Vector2 rest = joystick->RestPosition();
    const double end = runner.Time().unscaledNow + timeout;
    while (const SceneObject* cover = world.Single<Pointers>().HitTest(rest)) {  // a closing dialog
        if (!character || character->IsDead()) co_return runner.Fail("the player has died");
        if (runner.Time().unscaledNow > end)
            co_return runner.Fail("the joystick is covered by " + cover->Path());
        co_await EndOfFrame{};
    }
    Sidestep sidestep;
    runner.FingerDown(WalkFinger, rest);
    while (true) {
        co_await EndOfFrame{};
        if (!joystick || !character || character->IsDead()) co_return runner.Fail("the character is gone");
        const Vector3 position = character->Position();
        const std::optional<Vector3> point = nextPoint();
        if (!point) break;
        if (runner.Time().unscaledNow > end) {
            co_return runner.Fail(FillText("did not arrive; the character is at {0} {1}, the goal at {2} {3}",
                                           FormatFixed(position.x, 1), FormatFixed(position.z, 1),
                                           FormatFixed(point->x, 1), FormatFixed(point->z, 1)));
        }
        const Vector3 direction = sidestep.Apply(Steer(world, position, *point), position);
        runner.GetInput().Move(WalkFinger, rest + joystick->SwipeFor(direction));
    }
    runner.FingerUp(WalkFinger);
    co_await runner.Wait(0.2);  // the last move action runs out
}

}  // namespace game
