#pragma once

#include "location/scene/rendering/authoring/NoiseTerrain.h"
#include "location/scene/rendering/authoring/Vector2Int.h"
#include "platform/render/Material.h"
#include "platform/render/Mesh.h"

#include <memory>
#include <vector>

namespace platform {
class Collider;
}

namespace game {

// Authoring helpers that scatter flat grass cards over a terrain mesh. The game does not call them: a
// location's grass comes from its generator.

/// One kind of grass.
struct GrassData {
    int Amount = 1000;
    NoiseParam GrassGrowthNoise;
    Vector4 UVPos{0, 0, 0, 0};  ///< in the atlas: u left, u right, v bottom, v top
    Vector2 Size{1, 1};         ///< width and length of a card
    Vector2 ScaleMinMax{1, 1};
    MaterialPtr Material;

    void Read(Fields& fields);
};

/// Builds a mesh from scattered points.
class GrassMeshData {
 public:
    virtual ~GrassMeshData() = default;
    virtual void AddData(std::vector<Vector3>& points, const GrassData& grass) = 0;
    virtual MeshPtr CreateMesh() const = 0;
};

/// One flat quad per point. AddData replaces earlier data and sorts the points by z, largest first.
class PlaneGrassMeshData final : public GrassMeshData {
 public:
    void AddData(std::vector<Vector3>& points, const GrassData& grass) override;
    MeshPtr CreateMesh() const override;

    std::vector<Vector3> vertices;
    std::vector<uint32_t> triangles;
    std::vector<Vector2> uvs;
    std::vector<Color> colors;  ///< stays empty
    std::vector<Vector3> normals;
};

/// The grass of one square of the terrain.
struct ClusterData {
    std::unique_ptr<GrassMeshData> MeshData;
    Vector3 Position{0, 0, 0};
    std::vector<Vector3> vertices{};
};

namespace MeshGenerator {

/// The radical inverse of `index`: a low-discrepancy sequence in 0 to 1.
float HaltonSequence(int index, int base);
/// One cluster per position, or without `clusters` a single one at the origin.
std::vector<ClusterData> CreateClusters(bool clusters, const std::vector<Vector3>& positions);
/// Clusters lie in rows along x. Throws for a point beyond the last one.
ClusterData& GetClusterByPos(std::vector<ClusterData>& clusters, float x, float z, Vector2Int size,
                             Vector2Int offset, int clusterSize);
/// Places `amount` cards at Halton points that lie over the collider and pass the growth noise; gives up
/// after 20 attempts per card.
std::vector<ClusterData> GenerateGrassMesh(Vector2Int size, Vector2Int offset, int amount, GrassData& grass,
                                           Collider& collider, bool clusters,
                                           const std::vector<Vector3>& clusterPositions, int clusterSize);

}  // namespace MeshGenerator

}  // namespace game
