#pragma once

#include "design/Namespace.h"

#include <set>
#include <utility>
#include <vector>

namespace platform {
class Random;
}

namespace game {

class CharacterModel;
class LocationModel;
class ResourceObjectModel;

/// The traces of a fight before the player's arrival: wounded characters and used-up resources.
struct LocationDamage {
    void ApplyToCharacters() const;

    std::vector<std::pair<CharacterModel*, double>> characters;
    std::set<const ResourceObjectModel*> resources;
};

/// Draws one weighted scenario of the description's "damage_location". A location in which anybody is hurt
/// already gets none. `random` must not be the layout's generator.
LocationDamage DamageLocation(const LocationModel& location, Random& random);

}  // namespace game
