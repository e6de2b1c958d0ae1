/*
 * Brings a named object of the map's 3D scene near the screen's centre by repeated drags. Each
 * round projects the object again, so a swipe that moved the map less than expected is made up for
 * by the next one. The outer lambdas take a command's arguments, and the inner ones do the work
 * once they are given the runner.
 */
#include "game/scripting/autopilot/MapCommands.h"

#include "app/GameManager.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "globalmap/model/events/GlobalMapEvent.h"
#include "platform/app/ScriptRunner.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvases.h"
#include "platform/ui/Pointers.h"
#include "world/player/Player.h"

namespace game {
namespace {

constexpr int MaxSwipes = 12;
constexpr float ViewRadius = 0.35f;  // of the screen's height: clear of the HUD, and the longest swipe

/// From the screen's centre to the 3D object, in pixels.
Vector2 ScreenOffset(World& world, const std::string& name, Vector2 center) {
    const SceneObject* object = world.Find(name);
    for (const Camera* camera : world.All<Camera>()) {
        // Cameras that render into a texture or do not draw the object's layer are passed over. A
        // missing object skips every camera and so ends in the throw below.
        if (!object || camera->target || !(camera->layers >> object->Layer() & 1)) continue;
        const Vector3 point = camera->WorldToScreen(object->Position());
        return (Vector2(point) - center) * (point.z > 0 ? 1.0f : -1.0f);  // mirrored behind the camera
    }
    throw std::runtime_error("the map has no \"" + name + "\"");
}

Routine PanTo(ScriptRunner& runner, std::string name) {
    World& world = runner.GetWorld();
    const Vector2 center = world.Single<Canvases>().ScreenSize() / 2.0f;
    const float radius = 2 * center.y * ViewRadius;
    for (int swipe = 0; swipe < MaxSwipes; ++swipe) {
        const Vector2 offset = ScreenOffset(world, name, center);
        if (glm::length(offset) <= radius) co_return;
        // Never a zero vector here, as the offset exceeds the radius. On a screen 1000 high the
        // radius is 350, so an offset of 900 shrinks to 550 and then 200, if the map follows the
        // finger one to one.
        const Vector2 step = glm::normalize(offset) * radius;
        // Centres the drag on the screen's centre, then shifts its start left until no UI lies
        // under it.
        Vector2 from = center + step / 2.0f;
        while (from.x > 0 && world.Single<Pointers>().HitTest(from)) from.x -= radius / 4;
        co_await runner.Drag(from, from - step, 0.5);
        co_await runner.Wait(1);  // the map comes to rest
    }
    // Out of swipes, an object outside the radius still passes if it is visible at all.
    if (!FindVisible(world, name)) runner.Fail("it stays out of view");
}

}  // namespace

void RegisterMapCommands(ScriptCommands& commands) {
    commands.Add("pan-to", [](ScriptArguments& arguments) -> ScriptAction {
        return [name = arguments.Word("the place")](ScriptRunner& runner) { return PanTo(runner, name); };
    });
    commands.checks.insert("lasts");
    commands.Add("lasts", [](ScriptArguments& arguments) -> ScriptAction {
        const std::string id = arguments.Word("the event");
        const double seconds = arguments.Number("the seconds");
        return [=](ScriptRunner&) {
            const GlobalMapEvent& event = Player::Current().GlobalMapMovement().Events()[id];
            if (event.Ts() - GameManager::Instance().TsNow().Now() < seconds)
                throw std::runtime_error("the event ends too soon");
        };
    });
}

}  // namespace game
