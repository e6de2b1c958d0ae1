#pragma once

#include "location/scene/LocationSlot.h"
#include "platform/base/Math.h"

#include <span>
#include <vector>

namespace platform {
class Random;
}

namespace game {

class LocationModel;
class LocationTerrain;
struct LocationChunk;

/// A candidate point for a resource, a bush or a character.
struct ObjectSlot {
    LocationChunk* Chunk = nullptr;
    /// In the world.
    Vector3 Position{0, 0, 0};
    float ValueA = 0, ValueB = 0;
    bool IsNearPool = false;
    bool IsTaken = false;
};

/// The placement grid over the playable chunks; lives only during generation. Each kind of object takes the
/// free slots with the highest value of "its" noise field, so objects cluster where the ground changes too.
/// When the slots run out, the remaining objects share a default slot.
class ObjectSlots {
 public:
    /// How often the grid may be filled, at twice the resolution each time.
    static constexpr int CalculateObjectsSlotsIterations = 3;
    static constexpr float EntranceEmptyZoneRadius = 4;
    static constexpr float EntranceEmptyZoneRadiusSqr = EntranceEmptyZoneRadius * EntranceEmptyZoneRadius;

    /// No slot lies near an entrance or inside one of `keepClear`.
    ObjectSlots(LocationTerrain& terrain, std::span<const LocationSlot> entrances,
                std::vector<Box> keepClear);

    /// Fills the grid, refining it until the location's objects and characters fit.
    void PrepareObjectsSlots(const LocationModel& location, int resolution);

    /// Ranks the free slots by noise A or B for the following calls of `Take`; with `needsDryGround`, those
    /// near pools come last.
    void BeginKind(bool setZoneA, bool needsDryGround, Random& layout);
    const ObjectSlot& Take();

    /// Spawn points on all character slots that no object took, up to `translate` units off their centre.
    std::vector<LocationSlot> GenerateCharactersSlots(float translate, Random& layout);

 private:
    void FillObjectsSlotsList(int resolution);
    bool CheckPositionAvailable(Vector3 position) const;
    bool EntranceSlotsContains(Vector3 position) const;

    LocationTerrain& _terrain;
    std::span<const LocationSlot> _entrances;
    std::vector<Box> _keepClear;

    int _charactersCount = 0;
    std::vector<ObjectSlot> _slots;
    // Indices into `_slots`.
    std::vector<size_t> _objectsSlots, _charactersSlots;
    size_t _defaultObjectSlot = 0, _defaultCharacterSlot = 0;
    size_t _nextObjectSlot = 0;  // in `_objectsSlots`
};

}  // namespace game
