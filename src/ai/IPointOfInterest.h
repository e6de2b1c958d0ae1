#pragma once

#include "design/Description.h"

namespace game {

class CharacterModel;
class LocationModel;
class Player;

// For the design check: a character gets its named points from "add_point_of_interest" nodes and from the
// spawn group that placed it.
inline constexpr std::string_view StoredPoints = "stored points";
inline constexpr std::string_view PointIds = "stored points or locations.*.avatars.*.points";

/// A recipe for a position in the location. Stateless, so all characters share it.
class IPointOfInterest : public TypedDescription {
 public:
    using Creation = std::unique_ptr<IPointOfInterest>(const NodePtr& node);

    virtual Vector3 Generate(Player& player, LocationModel& location, const CharacterModel& owner) const = 0;

 protected:
    using TypedDescription::TypedDescription;
};

/// A horizontal offset in a random direction, with a uniform random length of up to `radius`.
Vector3 RandomOffset(float radius);

}  // namespace game
