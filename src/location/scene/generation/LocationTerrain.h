#pragma once

#include "location/scene/generation/LocationChunk.h"
#include "location/scene/generation/ProceduralHelper.h"

namespace game {

class LocationDescription;
class LocationModel;
class LocationViewDescription;

/// Rectangles of whole chunks that reserve ground for one purpose.
class SpawnZones {
 public:
    /// `zones`: (x1, z1, x2, z2) in chunk indices, inclusive.
    SpawnZones(const LocationDescription& description, std::span<const Vector4> zones);
    /// The min edges are inside, the max edges outside; the height is ignored.
    bool Contains(Vector3 position) const;

 private:
    std::vector<Rect> _rects;
};

/// The ground of a location: a grid of flat chunks whose vertex colours carry the terrain noise, their grass,
/// the zones and the wall around the playable area. Owned by LocationController.
class LocationTerrain {
 public:
    /// Generates the chunks below `parent`.
    LocationTerrain(const LocationModel& location, const LocationViewDescription& view, SceneObject& parent);
    /// Destroys the chunks and everything that stands on them.
    void Dispose();

    void GenerateGrass(Random& layout);
    /// Only the chunk under the zone's centre changes.
    void FlexGrass(const Rect& zone, bool flex);

    void CreateExitCollider();
    /// The distance of that wall from the origin along x and z.
    Vector2 ExitWallExtent() const;

    /// Ordered by x, then z.
    std::span<LocationChunk> Chunks() { return _chunksList; }
    /// The chunk under a world (x, z); outside the grid is an error.
    LocationChunk& GetChunk(Vector2 groundPosition);
    /// The centres of a grid of `resolution` squared cells over a chunk, relative to its centre, row by row.
    std::vector<Vector3> CellCenters(int resolution) const;
    /// The three noise fields at a world position.
    NoiseValues NoiseAt(Vector3 position) const;
    /// Whether a pool covers a point within about `radius` of that one.
    bool IsNearPool(Vector3 position, float radius) const;
    /// Sets the uniforms of include/Border.glsl.
    void SetBorderUniforms(Material& material) const;

    const SpawnZones EmptyZones, LootZones, AvatarsZones, DecorZones, GrasslessZones;

 private:
    void GenerateChunks();
    MeshData GenerateChunk(MeshData plane, Vector3 center, bool isBorder) const;
    MaterialPtr CreateMaterial(std::string_view shader) const;
    void SetGroundTextures(Material& material) const;
    std::vector<GrassInfo> PlaceBlades(const LocationChunk& chunk, Random& layout) const;

    const LocationDescription& _description;
    const LocationViewDescription& _view;
    Handle<SceneObject> _parent;
    ProceduralHelper _proceduralHelper;
    NoiseTransform _noiseA, _noiseB, _noiseC;
    std::vector<LocationChunk> _chunksList;
    Handle<SceneObject> _exitColliderObject;
};

}  // namespace game
