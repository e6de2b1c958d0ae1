#pragma once

#include "globalmap/scene/terrain/MapFeatures.h"
#include "platform/render/Material.h"
#include "platform/scene/Component.h"

#include <vector>

namespace game {

/// The scenery of the global map, generated from the features that its template lists: a jittered heightfield
/// with vertex colours, and the tracks and props on it. Ground and props are merged into square chunks for
/// frustum culling.
///
/// It is only a picture. Travel, taps and drags use the flat collider at height 0, so the ground is levelled
/// to 0 around every map location and should stay low between them.
class MapTerrain final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnEnable() override;
    /// Call once. `sites` are the map locations, which are levelled and kept free of props.
    void Build(std::vector<Vector2> sites);

 private:
    using Chunks = std::vector<std::vector<MeshInstance>>;

    float DistanceToSite(Vector2 point) const;
    float HeightAt(Vector2 point) const;
    Color ColorAt(Vector2 point, float height) const;
    int GridSide() const;
    void BuildGrid();
    /// The height of the triangulated ground, which differs from HeightAt between the vertices.
    float SurfaceHeight(Vector2 point) const;
    MeshData BuildGround(int chunkX, int chunkZ) const;
    MeshData BuildTracks() const;
    bool IsKeptClear(Vector2 point) const;
    void Scatter(Chunks& chunks, const MapRegion& region) const;
    /// Adds the path's row of props and its bridges.
    void LinePath(Chunks& chunks, const MapPath& path) const;
    void AddProp(Chunks& chunks, const MeshPtr& prop, Vector2 point, float heading,
                 Vector3 scale = Vector3(1)) const;
    void AddRenderer(const char* name, MeshData mesh, const MaterialPtr& material, int sortingOrder);

    Vector2 _origin{0, 0};  // the south-west corner
    int _chunksPerSide = 1;
    float _waterLevel = 0;
    Color _grass, _dryGrass, _rock, _shore, _snow, _track;
    Color _ambient;
    MaterialPtr _groundMaterial, _propMaterial;
    MeshPtr _bridge;  // one unit long, along z
    std::vector<MapRegion> _regions;
    std::vector<MapRiver> _rivers;
    std::vector<MapPath> _paths;
    std::vector<MapSetPiece> _setPieces;
    std::vector<Vector2> _sites;
    std::vector<Vector3> _grid;  // the heightfield's vertices, row by row from the south
};

}  // namespace game
