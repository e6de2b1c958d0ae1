/*
 * Puts the player, the camera's view and other characters where a script wants them, and switches
 * between map locations. The arguments are parsed when an action is built, while the scene, the
 * camera and the player are looked up when it runs, because an earlier command may have loaded
 * another location. CurrentLocationScene is the common entry to the running location and throws
 * when there is none. Aim is a coroutine that spreads its touches over several frames.
 */
#include "game/scripting/LocationCommands.h"

#include "actors/Characters.h"
#include "app/GameManager.h"
#include "app/scenes/GameSceneManager.h"
#include "battle/BattleController.h"
#include "battle/camera/CameraSystemController.h"
#include "design/References.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "location/model/LocationViewDescription.h"
#include "platform/app/Script.h"
#include "platform/app/ScriptRunner.h"
#include "platform/base/math/Heading.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvases.h"
#include "platform/ui/Pointers.h"
#include "world/player/Player.h"

namespace game {

namespace {

// The two script numbers are x and z; the height is 0.
Vector3 GroundPoint(ScriptArguments& arguments) {
    const Vector2 point = arguments.Point();
    return {point.x, 0, point.y};
}

/// Moves the builder's preview to a ground point. While that is off the screen or under the preview's own
/// buttons, it touches other ground first, and the camera follows the preview there.
Routine Aim(ScriptRunner& runner, Vector3 point) {
    const Camera& camera = *CurrentLocationScene(runner).CameraSystemController->LocationCamera;
    const Vector2 size = runner.GetWorld().Single<Canvases>().ScreenSize();
    // A spot is free when it lies on the screen and no interface element is hit there.
    const auto isFree = [&](Vector2 at) {
        return Rect{0, 0, size.x, size.y}.Contains(at) && !runner.GetWorld().Single<Pointers>().HitTest(at);
    };
    for (int attempt = 0; attempt < 10; ++attempt) {
        co_await runner.Wait(1);  // the camera comes to rest
        // Projected anew in each attempt, because the touch before it may have moved the camera.
        const Vector2 target = camera.WorldToScreen(point);
        if (isFree(target)) {
            co_await runner.Hold(target, 0);
            co_return;
        }
        const Vector2 center = size / 2.0f;
        // A touch on furniture moves nothing: the next one goes farther.
        const float distance = size.y / (attempt % 2 == 0 ? 4.0f : 3.0f);
        // Steps from the centre of the screen towards the target. On a screen 1200 high the step
        // is 300 in even attempts and 400 in odd ones. If that spot is covered, the touch goes the
        // same distance to the right of the centre.
        const Vector2 towards = center + glm::normalize(target - center) * distance;
        co_await runner.Hold(isFree(towards) ? towards : center + Vector2(distance, 0), 0);
    }
    // Reached after ten attempts, each of which waited for the camera first.
    runner.Fail("the point stays covered");
}

}  // namespace

// If several scenes exist, the first one listed is used.
BattleController& CurrentLocationScene(const ScriptRunner& runner) {
    const std::vector<BattleController*> scenes = runner.GetWorld().All<BattleController>();
    if (scenes.empty()) throw std::runtime_error("the player is not in a location");
    return *scenes.front();
}

void Visit(const std::string& place) {
    GlobalMapMovement& movement = Player::Current().GlobalMapMovement();
    const auto& destination = movement.GlobalMapDescription().Locations()[place];
    // The old location is left before the new one is set. The scene to load is then looked up by
    // the id of the location just set, so that lookup has to come last.
    movement.LeaveCurrentLocation();
    movement.SetLocation(destination, 0, "");
    const LocationViewDescription& view = References::Instance().LocationsView()[movement.GetLocation().Id()];
    GameManager::Instance().GameSceneManager->SwitchLevel(view.Scene());
}

void RegisterLocationCommands(ScriptCommands& commands) {
    commands.Add("teleport", [](ScriptArguments& arguments) -> ScriptAction {
        return [point = GroundPoint(arguments)](ScriptRunner& runner) {
            CurrentLocationScene(runner).Character().SetPosition(point, true);
        };
    });
    commands.Add("visit", [](ScriptArguments& arguments) -> ScriptAction {
        return [place = arguments.Word("a map location")](ScriptRunner&) { Visit(place); };
    });
    commands.Add("touch", [](ScriptArguments& arguments) -> ScriptAction {
        Vector3 point = GroundPoint(arguments);
        // An optional third number is the height of the touched point, 0 by default.
        point.y = static_cast<float>(arguments.TryNumber().value_or(0));
        return [point](ScriptRunner& runner) {
            // The point is projected when the command runs, so it follows wherever the camera is
            // by then.
            const Camera& camera = *CurrentLocationScene(runner).CameraSystemController->LocationCamera;
            return runner.Hold(camera.WorldToScreen(point), 0);
        };
    });
    commands.Add("aim", [](ScriptArguments& arguments) -> ScriptAction {
        return [point = GroundPoint(arguments)](ScriptRunner& runner) { return Aim(runner, point); };
    });
    commands.Add("spawn", [](ScriptArguments& arguments) -> ScriptAction {
        const std::string avatar = arguments.Word("an avatar");
        // Relative to the player: an offset of 3, 0 spawns the avatar 3 to the side along x,
        // wherever the player stands at that time.
        const Vector3 offset = GroundPoint(arguments);
        // Without a heading the avatar faces the player, since the reversed offset points from it
        // back to them.
        const auto heading = static_cast<float>(arguments.TryNumber().value_or(Heading(-offset)));
        return [=](ScriptRunner& runner) {
            const BattleController& scene = CurrentLocationScene(runner);
            scene.Location().Characters().CreateAvatar(avatar, scene.Character().Position() + offset,
                                                       &Player::Current(), heading, "", 0);
        };
    });
}

}  // namespace game
