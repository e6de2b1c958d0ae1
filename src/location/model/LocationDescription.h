#pragma once

#include "design/Description.h"

#include <set>
#include <vector>

namespace game {

class BuildingGradeLocationDescription;
class IAmount;
class IBuildingFurnitureLocationDescription;
class IEntity;
class ILocationEventDescription;
class LocationCharacterDescription;
struct PrebuiltBase;
class LocationTransportDescription;

/// The design data of one location level, an entry of "locations": its size, the ranges of its terrain noise
/// and what a new one is filled with. All lists are in design order, which the layout depends on.
class LocationDescription : public Description {
 public:
    struct ObjectAmount {
        std::string id;
        std::unique_ptr<const IAmount> amount;
    };
    struct UniquePlace {
        Vector3 position;
        Vector3 rotation;  // Euler angles
    };
    struct UniqueAvatar {
        std::string id;
        std::vector<UniquePlace> places;
    };

    LocationDescription(const std::string& id, const NodePtr& node);
    ~LocationDescription() override;

    /// -1: every new location draws its own.
    int Seed() const { return _seed; }
    /// The state is kept when the player leaves.
    bool Serializable() const { return _serializable; }
    /// A saved location of a lower version is generated again.
    int Version() const { return _version; }
    const std::vector<int32_t>& RewardsSet() const { return _rewardsSet; }

    Vector3 GenerateNoiseShiftA(const IEntity* location) const { return _noiseA.GenerateShift(location); }
    Vector3 GenerateNoiseShiftB(const IEntity* location) const { return _noiseB.GenerateShift(location); }
    Vector3 GenerateNoiseShiftC(const IEntity* location) const { return _noiseC.GenerateShift(location); }
    float GenerateNoiseScaleA(const IEntity* location) const { return _noiseA.GenerateScale(location); }
    float GenerateNoiseScaleB(const IEntity* location) const { return _noiseB.GenerateScale(location); }
    float GenerateNoiseScaleC(const IEntity* location) const { return _noiseC.GenerateScale(location); }

    const Descriptions<ILocationEventDescription>& Events() const { return _events; }

    // The ground is a grid of square chunks centred on the origin. The outer `ChunkBorder` rings are scenery;
    // the rest is the playable area.

    /// Vertices along one side of a chunk mesh.
    int ChunkRes() const { return _chunkRes; }
    /// Side of a chunk in world units.
    float ChunkScale() const { return _chunkScale; }
    int ChunksCountX() const { return _chunksCountX; }
    int ChunksCountZ() const { return _chunksCountZ; }
    int ChunkBorder() const { return _chunkBorder; }
    /// A character this far beyond the playable area has left the location.
    float LeaveBorder() const { return _leaveBorder; }
    float XRange() const { return _chunkScale * static_cast<float>(InnerChunks(_chunksCountX)); }
    float ZRange() const { return _chunkScale * static_cast<float>(InnerChunks(_chunksCountZ)); }
    float MinBorderX() const { return XRange() * -0.5f; }
    float MaxBorderX() const { return XRange() * 0.5f; }
    float MinBorderZ() const { return ZRange() * -0.5f; }
    float MaxBorderZ() const { return ZRange() * 0.5f; }

    // The builder grid, in cells.
    int GridSizeX() const { return InnerChunks(_chunksCountX) * _chunkGridSize - 2 * _gridBorder; }
    int GridSizeZ() const { return InnerChunks(_chunksCountZ) * _chunkGridSize - 2 * _gridBorder; }
    /// The world position of the centre of a builder cell.
    Vector3 GridPointToReal(int x, int z) const;

    const std::vector<ObjectAmount>& ResourceObjects() const { return _resourceObjects; }
    const std::vector<ObjectAmount>& BushObjects() const { return _bushObjects; }
    const std::vector<ObjectAmount>& LootObjects() const { return _lootObjects; }
    /// Parked vehicles by placement id.
    const Descriptions<LocationTransportDescription>& Transports() const { return _transports; }

    const std::vector<std::unique_ptr<const LocationCharacterDescription>>& Avatars() const {
        return _avatars;
    }
    const std::vector<UniqueAvatar>& UniqueAvatars() const { return _uniqueAvatars; }
    bool IsUnique(std::string_view avatarId) const;
    /// The avatars whose corpses survive a load.
    const std::set<std::string, std::less<>>& AlwaysShowCorpse() const { return _alwaysShowCorpse; }

    // The prebuilt structures.
    const PrebuiltBase& Buildings() const { return *_buildings; }
    const std::vector<BuildingGradeLocationDescription>& Foundaments() const;
    const std::vector<BuildingGradeLocationDescription>& Walls() const;
    const std::vector<std::unique_ptr<const IBuildingFurnitureLocationDescription>>& Furnitures() const;
    /// Seconds after which the prebuilt structures are restored; 0 or less: never.
    double BuilderUpdatePeriod() const { return _builderUpdatePeriod; }
    /// The weighted table of pre-damage, interpreted by the scene.
    const std::vector<NodePtr>& DamageLocation() const { return _damageLocation; }

 private:
    /// The ranges from which one noise field is drawn.
    struct NoiseRanges {
        NoiseRanges(const NodePtr& node, const std::string& field);
        Vector3 GenerateShift(const IEntity* location) const;
        float GenerateScale(const IEntity* location) const;

        std::unique_ptr<const IAmount> shiftX, shiftY, shiftZ, scale;
    };

    int InnerChunks(int count) const { return count - 2 * _chunkBorder; }
    void ReadAvatars(const NodePtr& node);
    void ReadUniqueAvatars(const NodePtr& node);

    int _seed;
    bool _serializable;
    int _version;
    std::vector<int32_t> _rewardsSet;
    NoiseRanges _noiseA, _noiseB, _noiseC;
    int _chunkRes;
    float _chunkScale;
    int _chunksCountX, _chunksCountZ, _chunkGridSize, _gridBorder, _chunkBorder;
    float _leaveBorder;
    Descriptions<ILocationEventDescription> _events;
    std::vector<ObjectAmount> _resourceObjects, _bushObjects, _lootObjects;
    Descriptions<LocationTransportDescription> _transports;
    std::vector<std::unique_ptr<const LocationCharacterDescription>> _avatars;
    std::vector<UniqueAvatar> _uniqueAvatars;
    std::set<std::string, std::less<>> _alwaysShowCorpse;
    std::unique_ptr<const PrebuiltBase> _buildings;
    double _builderUpdatePeriod;
    std::vector<NodePtr> _damageLocation;
};

}  // namespace game
