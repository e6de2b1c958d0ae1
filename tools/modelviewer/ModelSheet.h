#pragma once

#include "platform/base/Vector.h"

#include <optional>
#include <string>
#include <vector>

namespace platform {
class World;
}

/// Contact sheets of models and clips. Each function fills the world and returns the sheet's size in units; a
/// model is a mesh path, or several joined by "+".
namespace modelviewer {

/// One row per clip.
struct Strip {
    std::string clip;         ///< "people/moves:walk"
    std::string right, left;  ///< meshes in the hands
    /// Where the left hand grips the right hand's item, in that item's space.
    std::optional<platform::Vector3> secondHand;
};

/// One model from five sides and at the game camera's slant.
platform::Vector2 ShowModel(platform::World& world, const std::string& model);
/// Several models at the same scale: from the front, at the slant, and as small as in the game.
platform::Vector2 ShowLineUp(platform::World& world, const std::vector<std::string>& models);
/// Evenly spaced frames of each clip, from the side and at the slant.
platform::Vector2 ShowClips(platform::World& world, const std::string& model,
                            const std::vector<Strip>& strips);

}  // namespace modelviewer
