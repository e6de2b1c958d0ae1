/*
 * Plays at random for a given time to exercise the game. RunMonkey draws one action per round, a
 * tap, drag, key or back press, carries it out through the runner and pauses briefly. Points come
 * from RandomPoint, and IsBlocked keeps presses away from the script's blocklist.
 */
#include "platform/app/Monkey.h"

#include "platform/app/ScriptRunner.h"
#include "platform/base/random/Random.h"
#include "platform/input/Input.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvases.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/elements/KeyBinding.h"

#include <algorithm>

namespace platform {
namespace {

// Cumulative probabilities of the next action; the rest is a back press.
constexpr double TapChance = 0.55;
constexpr double DragChance = 0.8;
// Leaves 55% taps, 25% drags, 15% keys and 5% back presses.
constexpr double KeyChance = 0.95;

// 3D objects always qualify; a UI object needs a handler for clicks, presses or drags.
bool IsInteractive(const VisibleObject& visible) {
    const SceneObject& object = *visible.object;
    return !visible.isUi || object.Find<ClickHandler>() || object.Find<PressHandler>() ||
           object.Find<DragHandler>();
}

/// Mostly a point on a control or a 3D object, otherwise anywhere on the screen.
Vector2 RandomPoint(World& world, Random& random) {
    std::vector<VisibleObject> candidates = VisibleObjects(world);
    const bool wantsUi = random.Fraction() < 0.75;
    std::erase_if(candidates,
                  [&](const VisibleObject& it) { return it.isUi != wantsUi || !IsInteractive(it); });
    // A candidate without a touch point is removed and another drawn, so the loop ends at the
    // latest when the list is empty. The fallback is then any point on the screen.
    while (!candidates.empty()) {
        const auto it = candidates.begin() + random.Int(0, static_cast<int>(candidates.size()));
        if (const std::optional<Vector2> point = it->FindTouchPoint()) return *point;
        candidates.erase(it);
    }
    const Vector2 screen = world.Single<Canvases>().ScreenSize();
    const float x = random.Float(0, screen.x);
    return {x, random.Float(0, screen.y)};
}

// A point that hits nothing is not blocked, and a blocklist entry counts just while its object is
// visible.
bool IsBlocked(ScriptRunner& runner, Vector2 point) {
    const SceneObject* hit = runner.GetWorld().Single<Pointers>().HitTest(point);
    return hit && std::ranges::any_of(runner.GetScript().monkeyBlocklist, [&](const std::string& path) {
               const std::optional<VisibleObject> blocked = FindVisible(runner.GetWorld(), path);
               return blocked && hit->IsBelow(blocked->object.Get());
           });
}

std::vector<Scancode> BoundKeys(const World& world) {
    std::vector<Scancode> keys;
    for (const KeyBinding* binding : world.All<KeyBinding>()) binding->AppendKeys(keys);
    return keys;
}

}  // namespace

Routine RunMonkey(ScriptRunner& runner, double seconds) {
    Random random;
    World& world = runner.GetWorld();
    // Tested between actions, so the last one may run past the end.
    const double end = world.Time().unscaledNow + seconds;
    while (world.Time().unscaledNow < end) {
        const double action = random.Fraction();
        if (action < DragChance) {
            const Vector2 from = RandomPoint(world, random);
            const bool isTap = action < TapChance;
            const Vector2 to = isTap ? from : RandomPoint(world, random);
            // A tap is a drag of 0 seconds that ends where it starts. The start alone is checked:
            // a drag may still end on a blocked object.
            if (!IsBlocked(runner, from)) co_await runner.Drag(from, to, isTap ? 0 : random.Float(0.1f, 1));
        } else if (action >= KeyChance) {
            runner.GetInput().GoBack();
        } else if (const std::vector<Scancode> keys = BoundKeys(world); !keys.empty()) {
            const Scancode key = random.Pick(keys);
            co_await runner.HoldKey(key, random.Float(0, 2));
        }
        // Lets a frame pass even when the round did nothing, because the point was blocked or no
        // key is bound.
        co_await EndOfFrame{};
        co_await runner.Wait(random.Float(0, 0.4f));
    }
}

}  // namespace platform
