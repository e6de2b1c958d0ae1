#pragma once

#include "design/Description.h"

#include <utility>
#include <vector>

namespace game {

/// How many objects of a decor kind a location has, and fixed placements for the first of them.
struct LocationDecorPlaceView {
    int Amount = 0;
    std::vector<Vector3> Places;
};

/// The look and layout of one location level, an entry of "locations_view".
///
/// A zone is (x1, z1, x2, z2) in chunk indices, inclusive. A placement is (x, yaw, z).
class LocationViewDescription : public Description {
 public:
    /// Values by id, in design order.
    template <class T>
    using Named = std::vector<std::pair<std::string, T>>;

    LocationViewDescription(const std::string& id, const NodePtr& node);

    /// Object slots along one side of a chunk.
    int ObjectsGridResolution() const { return _objectsGridResolution; }

    const std::string& Layer0TexPath() const { return _layer0TexPath; }
    const std::string& Layer1TexPath() const { return _layer1TexPath; }
    const std::string& Layer2TexPath() const { return _layer2TexPath; }
    /// Only a location that has one shows reflections.
    const std::string& LayerWetTexPath() const { return _layerWetTexPath; }
    const std::string& LayerMixTexPath() const { return _layerMixTexPath; }
    Vector2 Layer0Scale() const { return _layer0Scale; }
    Vector2 Layer1Scale() const { return _layer1Scale; }
    Vector2 Layer2Scale() const { return _layer2Scale; }
    Vector2 LayerWetScale() const { return _layerWetScale; }
    Vector2 LayerMixScale() const { return _layerMixScale; }

    const std::string& GrassTexPath() const { return _grassTexPath; }
    const std::string& GrassAlphaPath() const { return _grassAlphaPath; }
    /// Columns and rows.
    const std::vector<int32_t>& GrassAtlasTiling() const { return _grassAtlasTiling; }
    float GrassDensity() const { return _grassDensity; }
    int GrassGridResolution() const { return _grassGridResolution; }
    Vector2 GrassScale() const { return _grassScale; }
    float GrassTranslate() const { return _grassTranslate; }

    const std::vector<Vector4>& EmptyZones() const { return _emptyZones; }
    const std::vector<Vector4>& LootZones() const { return _lootZones; }
    const std::vector<Vector4>& AvatarsZones() const { return _avatarsZones; }
    const std::vector<Vector4>& DecorZones() const { return _decorZones; }
    const std::vector<Vector4>& GrasslessZones() const { return _grasslessZones; }

    const Named<std::vector<Vector3>>& LootObjectsPlaces() const { return _lootObjectsPlaces; }
    /// (x, z) by avatar id.
    const Named<Vector2>& AvatarsSpawn() const { return _avatarsSpawn; }
    const Named<Vector3>& EntranceSlots() const { return _entranceSlots; }
    const Named<LocationDecorPlaceView>& DecorObjects() const { return _decorObjects; }

    /// By day and by night.
    const std::vector<std::string>& AmbientSounds() const { return _ambientSounds; }
    const std::string& MusicTheme() const { return _musicTheme; }
    Vector3 FoundamentTutorialStartPosition() const { return _foundamentTutorialStartPosition; }
    Vector3 FoundamentTutorialStartRotation() const { return _foundamentTutorialStartRotation; }
    int Difficulty() const { return _difficulty; }
    const std::string& Scene() const { return _scene; }
    bool CanArrive() const { return _canArrive; }

 private:
    int _objectsGridResolution;
    std::string _layer0TexPath, _layer1TexPath, _layer2TexPath, _layerWetTexPath, _layerMixTexPath;
    Vector2 _layer0Scale, _layer1Scale, _layer2Scale, _layerWetScale, _layerMixScale;
    std::string _grassTexPath, _grassAlphaPath;
    std::vector<int32_t> _grassAtlasTiling;
    float _grassDensity;
    int _grassGridResolution;
    Vector2 _grassScale;
    float _grassTranslate;
    std::vector<Vector4> _emptyZones, _lootZones, _avatarsZones, _decorZones, _grasslessZones;
    Named<std::vector<Vector3>> _lootObjectsPlaces;
    Named<Vector2> _avatarsSpawn;
    Named<Vector3> _entranceSlots;
    Named<LocationDecorPlaceView> _decorObjects;
    std::vector<std::string> _ambientSounds;
    Vector3 _foundamentTutorialStartPosition, _foundamentTutorialStartRotation;
    std::string _musicTheme;
    int _difficulty;
    std::string _scene;
    bool _canArrive;
};

}  // namespace game
