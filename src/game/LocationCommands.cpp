/*
 * Adds the commands that act on the location the player is in. Each outer lambda takes its
 * arguments from the script line and returns an action. The action captures them by value and
 * looks up the scene only when it runs, because the player may enter the location in between.
 */
#include "game/LocationCommands.h"

#include "actors/Characters.h"
#include "battle/BattleController.h"
#include "location/model/LocationModel.h"
#include "platform/app/Script.h"
#include "platform/app/ScriptRunner.h"
#include "platform/base/math/Heading.h"
#include "platform/scene/World.h"
#include "world/player/Player.h"

namespace game {

namespace {

BattleController& CurrentLocationScene(const ScriptRunner& runner) {
    const std::vector<BattleController*> scenes = runner.GetWorld().All<BattleController>();
    if (scenes.empty()) throw std::runtime_error("the player is not in a location");
    return *scenes.front();
}

// Script points are flat: (3, 5) becomes x 3, height 0, z 5.
Vector3 GroundPoint(ScriptArguments& arguments) {
    const Vector2 point = arguments.Point();
    return {point.x, 0, point.y};
}

}  // namespace

void RegisterLocationCommands(ScriptCommands& commands) {
    commands.Add("teleport", [](ScriptArguments& arguments) -> ScriptAction {
        return [point = GroundPoint(arguments)](ScriptRunner& runner) {
            CurrentLocationScene(runner).Character().SetPosition(point, true);
        };
    });
    commands.Add("spawn", [](ScriptArguments& arguments) -> ScriptAction {
        const std::string avatar = arguments.Word("an avatar");
        const Vector3 offset = GroundPoint(arguments);
        // The heading is optional. Without it the avatar faces the player: at offset (0, 0, 5) it
        // looks along (0, 0, -5).
        const auto heading = static_cast<float>(arguments.TryNumber().value_or(Heading(-offset)));
        return [=](ScriptRunner& runner) {
            const BattleController& scene = CurrentLocationScene(runner);
            // The offset counts from where the player stands when the action runs.
            scene.Location().Characters().CreateAvatar(avatar, scene.Character().Position() + offset,
                                                       &Player::Current(), heading, "", 0);
        };
    });
}

}  // namespace game
