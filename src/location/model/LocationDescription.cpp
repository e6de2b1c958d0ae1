/*
 * Reads the design entry of one location into typed fields and answers geometry and lookup
 * questions about it. All reading happens in the constructor: plain values in the initializer
 * list, the avatar lists, buildings and corpse exceptions in its body. Amounts and noise ranges
 * are kept as rules instead of numbers, so a value is drawn only when a caller passes in an
 * entity, and two calls may give different results.
 */
#include "location/model/LocationDescription.h"

#include "builder/model/prebuilt/BuildingLocationDescriptions.h"
#include "design/DesignVectors.h"
#include "location/model/LocationCharacterDescription.h"
#include "location/model/events/ILocationEvent.h"
#include "rules/IAmount.h"
#include "rules/Rule.h"
#include "transport/TransportDescription.h"

#include <algorithm>

namespace game {
namespace {

/// The products of these sizes are allocated, so a wild one must not get that far.
int ReadGridSize(const NodePtr& node, std::string_view key) {
    constexpr int MaxSize = 256;
    // A missing key reads as 0, which passes the check below.
    const int size = Raw::GetInt(node, key, 0);
    // Both bounds are inclusive: 0 and 256 pass, while -1 and 257 throw.
    if (size < 0 || size > MaxSize)
        throw JsonError("\"" + std::string(key) + "\" is not between 0 and " + std::to_string(MaxSize));
    return size;
}

/// The key is also the section that lists the ids.
std::vector<LocationDescription::ObjectAmount> ReadAmounts(const NodePtr& node, std::string_view key) {
    const NodePtr amounts = Raw::TryGetNodeById(node, key, key);
    std::vector<LocationDescription::ObjectAmount> objects;
    for (const JsonEntry& entry : amounts) {
        objects.push_back({std::string(entry.Key()),
                           AtPlace(key, [&] { return BuildRule<IAmount>(amounts, entry.Key()); })});
    }
    return objects;
}

}  // namespace

// The field name is spliced into the keys: "a" reads "noise_shift_a_x", "noise_shift_a_y",
// "noise_shift_a_z" and "noise_scale_a".
LocationDescription::NoiseRanges::NoiseRanges(const NodePtr& node, const std::string& field)
    : shiftX(BuildRule<IAmount>(node, "noise_shift_" + field + "_x")),
      shiftY(BuildRule<IAmount>(node, "noise_shift_" + field + "_y")),
      shiftZ(BuildRule<IAmount>(node, "noise_shift_" + field + "_z")),
      scale(BuildRule<IAmount>(node, "noise_scale_" + field)) {}

Vector3 LocationDescription::NoiseRanges::GenerateShift(const IEntity* location) const {
    // Braces evaluate left to right.
    return {shiftX->Generate(location), shiftY->Generate(location), shiftZ->Generate(location)};
}

float LocationDescription::NoiseRanges::GenerateScale(const IEntity* location) const {
    return static_cast<float>(scale->Generate(location));
}

// Members are initialized in the order the header declares them, whatever the order written here,
// so keep the two lists in step when adding a field. An exception from any read leaves no object
// behind.
LocationDescription::LocationDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _seed(Raw::GetInt(node, "seed", -1)),
      _serializable(Raw::GetBool(node, "serializable", false)),
      _version(Raw::GetInt(node, "version", 0)),
      _rewardsSet(Raw::GetIntList(node, "rewards_set")),
      _noiseA(node, "a"),
      _noiseB(node, "b"),
      _noiseC(node, "c"),
      _chunkRes(Raw::GetInt(node, "chunk_res", 0)),
      _chunkScale(Raw::GetFloat(node, "chunk_scale", 0)),
      _chunksCountX(ReadGridSize(node, "chunks_count_x")),
      _chunksCountZ(ReadGridSize(node, "chunks_count_z")),
      _chunkGridSize(ReadGridSize(node, "chunk_grid_size")),
      _gridBorder(ReadGridSize(node, "grid_border")),
      _chunkBorder(ReadGridSize(node, "chunk_border")),
      _leaveBorder(Raw::GetFloat(node, "leave_border", 0)),
      _events(AtPlace("events",
                      [&] {
                          return BuildTypedDictionaryDescription<ILocationEventDescription>(
                              Raw::TryGetNode(node, "events"));
                      })),
      _resourceObjects(ReadAmounts(node, "resource_objects")),
      _bushObjects(ReadAmounts(node, "bush_objects")),
      _lootObjects(ReadAmounts(node, "loot_objects")),
      _transports(
          BuildDictionaryDescription<LocationTransportDescription>(Raw::TryGetNode(node, "transports"))),
      _builderUpdatePeriod(Raw::GetDouble(node, "builder_update_period", 0)),
      _damageLocation(Raw::GetNodeList(node, "damage_location")) {
    AtPlace("avatars", [&] { ReadAvatars(node); });
    AtPlace("unique_avatars", [&] { ReadUniqueAvatars(node); });
    AtPlace("buildings",
            [&] { _buildings = std::make_unique<PrebuiltBase>(Raw::TryGetNode(node, "buildings")); });
    // Each id is moved out of the temporary list into a set, so repeated ids collapse into one.
    for (std::string& avatar : Raw::GetIdList(node, "always_show_corpse", "avatars")) {
        _alwaysShowCorpse.insert(std::move(avatar));
    }
}
// Placed where the forward-declared element types are complete, as the owning pointers need that
// to delete them.
LocationDescription::~LocationDescription() = default;

void LocationDescription::ReadAvatars(const NodePtr& node) {
    const NodePtr avatars = Raw::TryGetNodeById(node, "avatars", "avatars");
    for (const JsonEntry& avatar : avatars) {
        const std::string id(avatar.Key());
        // One avatar id can hold several groups, and each becomes its own description with that
        // same id: two groups under one id add two entries to _avatars.
        for (const NodePtr& group : Raw::GetNodeList(avatars, id)) {
            AtPlace(id, [&] {
                _avatars.push_back(BuildTypedDescription<LocationCharacterDescription>(id, group));
            });
        }
    }
}

void LocationDescription::ReadUniqueAvatars(const NodePtr& node) {
    const NodePtr avatars = Raw::TryGetNodeById(node, "unique_avatars", "avatars");
    for (const JsonEntry& avatar : avatars) {
        // The entry is added first and filled through the reference, which stays valid because
        // nothing else is appended to _uniqueAvatars until the inner loop ends.
        UniqueAvatar& unique = _uniqueAvatars.emplace_back(std::string(avatar.Key()));
        for (const NodePtr& place : Raw::GetNodeList(avatars, unique.id)) {
            unique.places.push_back({ReadVector3(place, "position"), ReadVector3(place, "rotation")});
        }
    }
}

// Not inline in the header, where PrebuiltBase is only declared; the same holds for Walls and
// Furnitures.
const std::vector<BuildingGradeLocationDescription>& LocationDescription::Foundaments() const {
    return _buildings->foundaments;
}

const std::vector<BuildingGradeLocationDescription>& LocationDescription::Walls() const {
    return _buildings->walls;
}

const std::vector<std::unique_ptr<const IBuildingFurnitureLocationDescription>>&
LocationDescription::Furnitures() const {
    return _buildings->furnitures;
}

// Looks at ids alone, so an avatar listed without any place still counts as unique.
bool LocationDescription::IsUnique(std::string_view avatarId) const {
    return std::ranges::find(_uniqueAvatars, avatarId, &UniqueAvatar::id) != _uniqueAvatars.end();
}

// Both chunk_grid_size and chunk_res are divisors and must not be 0. With chunk scale 10,
// resolution 10, 5 cells per chunk, 4 inner chunks and a grid border of 1, a cell is 2 wide and
// the factor is 1. The width is 40 - 4 = 36, so index 0 lands at 1 - 18 = -17 and the last index,
// 17, at 35 - 18 = 17.
Vector3 LocationDescription::GridPointToReal(int x, int z) const {
    const float cell = _chunkScale / static_cast<float>(_chunkGridSize);
    const float factor = _chunkScale / static_cast<float>(_chunkRes);
    const auto toWorld = [&](int index, float range) {
        // The border is taken off both sides, hence twice; index 0 is the first cell inside it.
        const float width = range - cell * static_cast<float>(2 * _gridBorder);
        return (static_cast<float>(index) * cell + cell * 0.5f) - (factor * width) * 0.5f;
    };
    return {toWorld(x, XRange()), 0, toWorld(z, ZRange())};
}

}  // namespace game
