/*
 * Lays a grid of candidate points over the playable chunks and hands them out, first to objects
 * and then to characters. PrepareObjectsSlots must run first, since it fills the slot list that
 * the two index lists refer to. For each kind of object, BeginKind then ranks what is still free
 * and Take walks down that ranking, marking slots as taken. GenerateCharactersSlots depends on
 * those marks, so it belongs after the last Take.
 */
#include "location/scene/generation/ObjectSlots.h"

#include "actors/Characters.h"
#include "location/model/BushObjectModel.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "location/model/ResourceObjectModel.h"
#include "location/scene/generation/LocationTerrain.h"
#include "platform/base/Log.h"
#include "platform/base/math/Heading.h"
#include "platform/base/random/Random.h"

#include <algorithm>
#include <numeric>

namespace game {
namespace {

/// Objects stand up to so far off their slot.
constexpr float PoolClearance = 1.2f;

/// The slots to reserve for characters, scaled up because they never spawn in the frontier ring.
int CountCharacterSlots(const LocationModel& location) {
    const int characters = location.Characters().Count();
    if (characters == 0) return 0;
    const LocationDescription& description = location.Description();
    const int x = description.ChunksCountX() - 2 * description.ChunkBorder();
    const int z = description.ChunksCountZ() - 2 * description.ChunkBorder();
    // With 2 playable chunks on a side the divisor below would be zero, and with fewer its factors
    // turn negative.
    if (x < 3 || z < 3) throw std::invalid_argument("a location with characters needs 3 x 3 playable chunks");
    // The ratio is all playable chunks to those without the outer ring. For 5 x 5 playable chunks
    // and 4 characters it is 25 / 9, and 11.1 is rounded up to 12 slots.
    const float ratio = static_cast<float>(x * z) / static_cast<float>((x - 2) * (z - 2));
    return TruncateToInt(std::ceil(ratio * static_cast<float>(characters)));
}

// The list must not be empty; the callers test that first.
int DrawIndex(const std::vector<size_t>& slots, Random& layout) {
    return layout.Int(0, static_cast<int>(slots.size()));
}

}  // namespace

ObjectSlots::ObjectSlots(LocationTerrain& terrain, std::span<const LocationSlot> entrances,
                         std::vector<Box> keepClear)
    : _terrain(terrain), _entrances(entrances), _keepClear(std::move(keepClear)) {}

void ObjectSlots::PrepareObjectsSlots(const LocationModel& location, int resolution) {
    _charactersCount = CountCharacterSlots(location);
    const int objectsCount =
        _charactersCount + location.ResourceObjects().Count() + location.BushObjects().Count();
    // Doubling the resolution gives four times the cells: starting at 4, a chunk gets 16, 64 and
    // then 256. If even the last grid is too small it stays in use, and Take falls back to its
    // default slot.
    for (int filling = 0; filling < CalculateObjectsSlotsIterations; ++filling, resolution *= 2) {
        FillObjectsSlotsList(resolution);
        if (objectsCount <= std::ssize(_slots)) return;
    }
    LogWarning("Location too small for this objects!");
}

void ObjectSlots::FillObjectsSlotsList(int resolution) {
    _slots.clear();
    _charactersSlots.clear();
    const std::vector<Vector3> cells = _terrain.CellCenters(resolution);
    for (LocationChunk& chunk : _terrain.Chunks()) {
        if (chunk.IsBorder || _terrain.EmptyZones.Contains(chunk.Center())) continue;
        for (const Vector3 cell : cells) {
            const Vector3 position = chunk.Center() + cell;
            if (!CheckPositionAvailable(position) || EntranceSlotsContains(position)) continue;
            if (!chunk.IsFrontier && _terrain.AvatarsZones.Contains(position)) {
                // The slot is appended just below, so the current size is the index it will get.
                // The same slot is also open to objects, and whoever needs it first wins.
                _charactersSlots.push_back(_slots.size());
            }
            const NoiseValues noise = _terrain.NoiseAt(position);
            _slots.push_back(
                {&chunk, position, noise.a, noise.b, _terrain.IsNearPool(position, PoolClearance)});
        }
    }
    // One slot must exist even if every cell was rejected, because the default indices start at 0
    // and are used without a check. This one skips the tests above.
    if (_slots.empty()) _slots.push_back({&_terrain.Chunks().front(), _terrain.Chunks().front().Center()});
    _objectsSlots.resize(_slots.size());
    std::iota(_objectsSlots.begin(), _objectsSlots.end(), 0);
    _defaultCharacterSlot = _charactersSlots.empty() ? 0 : _charactersSlots.front();
}

bool ObjectSlots::CheckPositionAvailable(Vector3 position) const {
    return std::ranges::none_of(_keepClear, [&](const Box& box) { return box.Contains(position); });
}

bool ObjectSlots::EntranceSlotsContains(Vector3 position) const {
    return std::ranges::any_of(_entrances, [&](const LocationSlot& entrance) {
        // Squared distances avoid the root. At equal height, a cell 3 units off along both x and z
        // stays free (18 > 16), while one exactly 4 units off along x is rejected.
        return SqrDistance(entrance.Position, position) <= EntranceEmptyZoneRadiusSqr;
    });
}

void ObjectSlots::BeginKind(bool setZoneA, bool needsDryGround, Random& layout) {
    // Slots taken by earlier kinds leave the list for good, so each kind ranks only what the
    // previous ones left.
    std::erase_if(_objectsSlots, [&](size_t slot) { return _slots[slot].IsTaken; });
    std::ranges::stable_sort(_objectsSlots, std::greater(), [&](size_t slot) {
        const ObjectSlot& it = _slots[slot];
        // Pairs compare the flag first, and the descending order puts true before false. Without
        // the need for dry ground the flag is true for all slots, so the noise value alone
        // decides; equal slots keep their order.
        return std::pair(!needsDryGround || !it.IsNearPool, setZoneA ? it.ValueA : it.ValueB);
    });
    _nextObjectSlot = 0;
    if (!_objectsSlots.empty()) _defaultObjectSlot = _objectsSlots[DrawIndex(_objectsSlots, layout)];
}

const ObjectSlot& ObjectSlots::Take() {
    const bool isLeft = _nextObjectSlot < _objectsSlots.size();
    // Past the end of the ranking, every further call returns the same default slot, which
    // BeginKind drew from this list and which may already be taken. The returned reference holds
    // until the grid is filled again.
    ObjectSlot& slot = _slots[isLeft ? _objectsSlots[_nextObjectSlot++] : _defaultObjectSlot];
    slot.IsTaken = true;
    return slot;
}

std::vector<LocationSlot> ObjectSlots::GenerateCharactersSlots(float translate, Random& layout) {
    std::erase_if(_charactersSlots, [&](size_t slot) { return _slots[slot].IsTaken; });
    if (!_charactersSlots.empty())
        _defaultCharacterSlot = _charactersSlots[DrawIndex(_charactersSlots, layout)];

    std::vector<LocationSlot> spawnPoints;
    // The larger number wins: 12 reserved and 20 free slots give 20 spawn points, while 12
    // reserved and 5 free give one on each free slot and 7 more around the default slot.
    for (int left = std::max(_charactersCount, static_cast<int>(_charactersSlots.size())); left > 0; --left) {
        size_t slot = _defaultCharacterSlot;
        if (!_charactersSlots.empty()) {
            const auto chosen = _charactersSlots.begin() + DrawIndex(_charactersSlots, layout);
            slot = *chosen;
            // Removing the drawn slot keeps it from being drawn twice.
            _charactersSlots.erase(chosen);
        }
        const Vector3 direction = DirectionOf(layout.Float(0, 360));
        const float offset = layout.Float(0, 1) * translate;
        const auto heading = static_cast<float>(layout.Int(0, 360));
        spawnPoints.emplace_back("", _slots[slot].Position + direction * offset, heading);
    }
    return spawnPoints;
}

}  // namespace game
