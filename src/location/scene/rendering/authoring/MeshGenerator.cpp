/*
 * Scatters grass points over a collider and turns them into flat quads. GenerateGrassMesh creates
 * the clusters, draws candidate points from two Halton sequences, drops those that miss the
 * collider or fail the noise test, and files the rest by grid cell. Each cluster's points then go
 * through AddData, and CreateMesh can later copy the result into a mesh. Points and meshes stay in
 * terrain coordinates; a cluster's Position is recorded but not subtracted.
 */
#include "location/scene/rendering/authoring/MeshGenerator.h"

#include "platform/base/Log.h"
#include "platform/base/random/Random.h"
#include "platform/physics/RaycastHit.h"
#include "platform/physics/colliders/Collider.h"
#include "platform/scene/Fields.h"

#include <algorithm>

namespace game {

void GrassData::Read(Fields& fields) {
    fields.Get("amount", Amount);
    fields.Get("growthNoise", GrassGrowthNoise);
    fields.Get("uvPos", UVPos);
    fields.Get("size", Size);
    fields.Get("scaleMinMax", ScaleMinMax);
    fields.Get("material", Material);
}

void PlaneGrassMeshData::AddData(std::vector<Vector3>& points, const GrassData& grass) {
    vertices.clear();
    triangles.clear();
    uvs.clear();
    normals.assign(points.size() * 4, Vector3(0, 1, 0));
    // Reorders the caller's own vector. The quads are sorted by the points before the random shift
    // below.
    std::ranges::stable_sort(points, std::greater{}, [](Vector3 point) { return point.z; });
    Random& random = Random::Shared();
    const Vector4 uv = grass.UVPos;
    for (const Vector3 point : points) {
        const float scale = Lerp(grass.ScaleMinMax.x, grass.ScaleMinMax.y, random.Float(0, 1));
        const float x = point.x + random.Float(-0.1f, 0.1f);
        const float z = point.z + random.Float(-0.1f, 0.1f);
        const float half = grass.Size.x / 2 * scale;
        // The card lies flat and stretches from the point towards larger z. With size 1 x 1 and
        // scale 1, a shifted point at x 2, z 3 covers x 1.5 to 2.5 and z 3 to 4.
        const float tip = z + scale * grass.Size.y;
        // Taken before the insertion, so it is the index of this quad's first corner: 8 for the
        // third point.
        const auto first = static_cast<uint32_t>(vertices.size());
        vertices.insert(vertices.end(),
                        {{x - half, 0, z}, {x + half, 0, z}, {x - half, 0, tip}, {x + half, 0, tip}});
        uvs.insert(uvs.end(), {{uv.x, uv.z}, {uv.y, uv.z}, {uv.x, uv.w}, {uv.y, uv.w}});
        // Two triangles that share the edge between corners 1 and 2. Their winding makes both face
        // up, in line with the normals set above.
        for (const uint32_t corner : {0u, 2u, 1u, 2u, 3u, 1u}) triangles.push_back(first + corner);
    }
}

MeshPtr PlaneGrassMeshData::CreateMesh() const {
    MeshData data;
    data.positions = vertices;
    data.uvs = uvs;
    data.colors = colors;
    data.normals = normals;
    data.triangles = {triangles};
    return std::make_shared<Mesh>(std::move(data));
}

// Mirrors the digits of `index` behind the point, lowest digit first. In base 3, 20 is 202, which
// gives 2/3 + 0/9 + 2/27, about 0.741. An index of 0 or less gives 0; the base must be at least 2
// or the loop would not end.
float MeshGenerator::HaltonSequence(int index, int base) {
    float result = 0;
    for (float weight = 1; index > 0; index /= base) {
        weight /= static_cast<float>(base);
        result += weight * static_cast<float>(index % base);
    }
    return result;
}

std::vector<ClusterData> MeshGenerator::CreateClusters(bool clusters, const std::vector<Vector3>& positions) {
    std::vector<ClusterData> result;
    for (const Vector3 position : clusters ? positions : std::vector{Vector3(0)}) {
        result.push_back({std::make_unique<PlaneGrassMeshData>(), position});
    }
    return result;
}

ClusterData& MeshGenerator::GetClusterByPos(std::vector<ClusterData>& clusters, float x, float z,
                                            Vector2Int size, Vector2Int offset, int clusterSize) {
    const auto cell = [&](float position, int extent, int shift) {
        // Rounds down before the conversion, so a point just before the near edge gets cell -1
        // instead of slipping into cell 0.
        return TruncateToInt(std::floor((extent / 2.0 + position - shift) / clusterSize));
    };
    const int columns = TruncateToInt(std::ceil(static_cast<double>(size.x) / clusterSize));
    // With size 30, no offset and cluster size 15, the point 7.5, 7.5 is in column 1 of row 1; two
    // columns per row make that index 3.
    return clusters.at(static_cast<size_t>(cell(x, size.x, offset.x) + cell(z, size.y, offset.y) * columns));
}

std::vector<ClusterData> MeshGenerator::GenerateGrassMesh(Vector2Int size, Vector2Int offset, int amount,
                                                          GrassData& grass, Collider& collider, bool clusters,
                                                          const std::vector<Vector3>& clusterPositions,
                                                          int clusterSize) {
    std::vector<ClusterData> result = CreateClusters(clusters, clusterPositions);
    NoiseParam& noise = grass.GrassGrowthNoise;
    // Writes the new offset into the caller's grass, once per call, so that all points are tested
    // against the same noise pattern.
    if (noise.RandomizeOffset)
        noise.Offset = {Random::Shared().Int(-10000, 10000), Random::Shared().Int(-10000, 10000)};

    const Vector2 half = Vector2(size.x, size.y) / 2.0f;
    for (int placed = 0, attempt = 0; placed < amount; ++attempt) {
        // Ends the loop when the collider or the noise rejects too many points. The product is 64
        // bits wide so that a large amount cannot overflow it.
        if (attempt > int64_t{amount} * 20) {
            Log("Can't fill all amount. Too many itteration.");
            break;
        }
        // Different bases for x and z keep the two coordinates from moving in step. For a width of
        // 30 the first x is -15 + 30 * 0.15625, or -10.3125.
        const float x = static_cast<float>(offset.x) + Lerp(-half.x, half.x, HaltonSequence(20 + attempt, 2));
        const float z = static_cast<float>(offset.y) + Lerp(-half.y, half.y, HaltonSequence(20 + attempt, 3));
        RaycastHit hit;
        // The ray runs from height 50 down to -50, so ground outside that range is missed. The
        // height of the hit is not used.
        if (!collider.Raycast({{x, 50, z}, {0, -1, 0}}, 100, hit)) continue;
        if (!NoiseTerrain::CheckValidNoiseValue(x, z, noise, nullptr, false)) continue;
        (clusters ? GetClusterByPos(result, x, z, size, offset, clusterSize) : result[0])
            .vertices.emplace_back(x, 0, z);
        ++placed;
    }
    for (ClusterData& cluster : result) cluster.MeshData->AddData(cluster.vertices, grass);
    return result;
}

}  // namespace game
