#pragma once

#include "design/Namespace.h"
#include "platform/base/Life.h"
#include "platform/base/Math.h"

#include <unordered_map>
#include <vector>

namespace platform {
class Random;
}

namespace game {

class GameManager;
class LocationBushController;
class LocationChestController;
class LocationController;
class LocationDecorController;
class LocationResourceController;
class ObjectSlots;
class ResourceObjectModel;
struct LocationChunk;
struct LocationDamage;

/// Instantiates and keeps the chests, decor, resources and bushes of a location. Each chest and decor object
/// takes a whole chunk of its zone; resources and bushes take slots and are batched per chunk and kind.
/// Owned by LocationController, which calls the steps in the order in which they are declared.
class LocationObjects {
 public:
    LocationObjects(GameManager& manager, LocationController& location)
        : _manager(manager), _location(location) {}
    void Dispose();

    void GenerateChunkPlaces();
    void GenerateChests(Random& layout);
    void GenerateDecorations(Random& layout);
    void GenerateResources(ObjectSlots& slots, const LocationDamage& damage, Random& layout);
    void GenerateBushes(ObjectSlots& slots, Random& layout);

    /// The ground that chests and decor keep clear of other objects.
    std::vector<Box> ResourceCheckerBounds() const;
    /// What chests and decor themselves take up.
    std::vector<Box> BodyBounds() const;

    const std::vector<Handle<LocationChestController>>& Chests() const { return _locationLoots; }
    /// Those that had units left when the scene was built.
    const std::vector<Handle<LocationResourceController>>& Resources() const { return _locationResources; }
    const std::vector<Handle<LocationBushController>>& Bushes() const { return _locationBushes; }
    /// Null when the model has no object.
    LocationResourceController* Find(const ResourceObjectModel& model) const;

 private:
    /// The chunks of a zone that are still free.
    struct Places {
        std::vector<LocationChunk*> free;
        /// Shared by all that come when none is free; null for a location without such a zone.
        LocationChunk* fallback = nullptr;
    };

    LocationChunk* TakePlace(const Places& places, Random& layout);

    GameManager& _manager;
    LocationController& _location;
    Places _chestPlaces, _decorPlaces;
    std::vector<Handle<LocationChestController>> _locationLoots;
    std::vector<Handle<LocationDecorController>> _locationDecors;
    std::vector<Handle<LocationResourceController>> _locationResources;
    std::vector<Handle<LocationBushController>> _locationBushes;
    std::unordered_map<const ResourceObjectModel*, Handle<LocationResourceController>> _resourcesByModel;
};

}  // namespace game
