/*
 * Turns one design node into the typed, read-only view data of a location. The constructor does
 * all the reading in its initialiser list, and the small readers above it convert single values.
 * `ReadNamed` applies such a reader to the children of a node, which gives the id-keyed lists of
 * placements, spawns and decor. No field depends on another one, so a new setting needs just a
 * member, a getter and a line in the list.
 */
#include "location/model/LocationViewDescription.h"

#include "design/DesignVectors.h"

namespace game {
namespace {

/// `read(parent, key)` for each key of `parent`.
template <class Read>
auto ReadNamed(const NodePtr& parent, Read read) {
    // The element type follows from what `read` returns; the call inside `decltype` is not
    // executed. A vector of pairs keeps the design order, which a map sorted by key would lose.
    LocationViewDescription::Named<decltype(read(parent, ""))> values;
    for (const JsonEntry& entry : parent) values.emplace_back(entry.Key(), read(parent, entry.Key()));
    return values;
}

Vector3 ReadPlacement(const NodePtr& node, std::string_view key) { return ReadVector3(node, key); }

// Drops the middle component: [3, 90, 7] becomes (3, 7).
Vector2 ReadGroundPoint(const NodePtr& node, std::string_view key) {
    const Vector3 point = ReadVector3(node, key);
    return {point.x, point.z};
}

// `Amount` and `Places` are read independently, so their sizes may differ. With an amount of 5 and
// two places, the first two objects have fixed placements and three do not.
LocationDecorPlaceView ReadDecorPlace(const NodePtr& node, std::string_view key) {
    const NodePtr decor = Raw::GetNode(node, key);
    return {Raw::GetInt(decor, "amount", 0), ReadVector3List(decor, "places")};
}

std::string ReadTexture(const NodePtr& node, std::string_view key) {
    return Raw::TryGetId(node, key, "files");
}

}  // namespace

// Members are initialised in the order of their declaration in the class, so keep this list in the
// same order. Absent numbers fall back to 0, but `can_arrive` falls back to true: a location has
// to opt out of arrivals.
LocationViewDescription::LocationViewDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _objectsGridResolution(Raw::GetInt(node, "objects_grid_resolution", 0)),
      _layer0TexPath(ReadTexture(node, "layer_0_tex_path")),
      _layer1TexPath(ReadTexture(node, "layer_1_tex_path")),
      _layer2TexPath(ReadTexture(node, "layer_2_tex_path")),
      _layerWetTexPath(ReadTexture(node, "layer_wet_tex_path")),
      _layerMixTexPath(ReadTexture(node, "layer_mix_tex_path")),
      _layer0Scale(ReadVector2(node, "layer_0_scale")),
      _layer1Scale(ReadVector2(node, "layer_1_scale")),
      _layer2Scale(ReadVector2(node, "layer_2_scale")),
      _layerWetScale(ReadVector2(node, "layer_wet_scale")),
      _layerMixScale(ReadVector2(node, "layer_mix_scale")),
      _grassTexPath(ReadTexture(node, "grass_tex_path")),
      _grassAlphaPath(ReadTexture(node, "grass_alpha_path")),
      _grassAtlasTiling(Raw::GetIntList(node, "grass_atlas_tiling")),
      _grassDensity(Raw::GetFloat(node, "grass_density", 0)),
      _grassGridResolution(Raw::GetInt(node, "grass_grid_resolution", 0)),
      _grassScale(ReadVector2(node, "grass_scale")),
      _grassTranslate(Raw::GetFloat(node, "grass_translate", 0)),
      _emptyZones(ReadVector4List(node, "empty_zones")),
      _lootZones(ReadVector4List(node, "loot_zones")),
      _avatarsZones(ReadVector4List(node, "avatars_zones")),
      _decorZones(ReadVector4List(node, "decor_zones")),
      _grasslessZones(ReadVector4List(node, "grassless_zones")),
      _lootObjectsPlaces(
          ReadNamed(Raw::TryGetNodeById(node, "loot_objects_places", "loot_objects"), ReadVector3List)),
      _avatarsSpawn(ReadNamed(Raw::TryGetNodeById(node, "avatars_spawn", "avatars"), ReadGroundPoint)),
      _entranceSlots(ReadNamed(Raw::TryGetNode(node, "entrance_slots"), ReadPlacement)),
      _decorObjects(ReadNamed(Raw::TryGetNodeById(node, "decor_objects", "location_decor_object_views"),
                              ReadDecorPlace)),
      _ambientSounds(Raw::GetIdList(node, "ambient_sounds", "audio_views")),
      _foundamentTutorialStartPosition(LoadVector3(node, "foundament_tutorial_start_position")),
      _foundamentTutorialStartRotation(LoadVector3(node, "foundament_tutorial_start_rotation")),
      _musicTheme(Raw::TryGetId(node, "music_theme", "audio_views")),
      _difficulty(Raw::GetInt(node, "difficulty", 0)),
      _scene(Raw::GetString(node, "scene", "")),
      _canArrive(Raw::GetBool(node, "can_arrive", true)) {}

}  // namespace game
