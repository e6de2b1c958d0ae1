#pragma once

#include "design/Namespace.h"
#include "platform/base/Vector.h"

#include <optional>
#include <string>

namespace platform {
class World;
}

namespace game {

class GameManager;
class GlobalMapLocationDescription;
class GlobalMapLocationViewDescription;
class GlobalOverlayDialogsController;

/// Roads and markers float this high over the ground plane.
inline constexpr float RoadHeight = 0.15f;

/// The world point of a map position.
inline Vector3 MapToWorld(Vector2 position, float height = 0) { return {position.x, height, position.y}; }

/// Raycasts straight down; empty where the map has no ground.
std::optional<float> GroundHeight(World& world, Vector2 position);

const GlobalMapLocationViewDescription& MapLocationView(const GameManager& manager,
                                                        const GlobalMapLocationDescription& location);
/// The translated name; an opponent's base is named after its owner.
std::string MapLocationCaption(const GameManager& manager, const GlobalMapLocationDescription& location);
/// The player may walk, run or ride there.
bool IsReachable(const GameManager& manager, const GlobalMapLocationDescription& location);
/// The enemies there are dead, and no others will have come when the player arrives on foot.
bool IsCleared(const GameManager& manager, const GlobalMapLocationDescription& location);
/// The same of its crates, chests and panniers, which are empty.
bool IsLooted(const GameManager& manager, const GlobalMapLocationDescription& location);

/// Throws unless the current overlay set is the map's.
GlobalOverlayDialogsController& MapOverlayDialogs(GameManager& manager);

}  // namespace game
