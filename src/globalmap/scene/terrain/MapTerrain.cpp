#include "globalmap/scene/terrain/MapTerrain.h"

#include "globalmap/scene/MapHelpers.h"
#include "platform/base/Math.h"
#include "platform/base/random/Noise.h"
#include "platform/base/random/Random.h"
#include "platform/render/models/Model.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

#include <cmath>
#include <limits>
#include <numbers>

namespace game {
namespace {

constexpr int ChunkCells = 14;
constexpr float ChunkSize = 16, CellSize = ChunkSize / ChunkCells;
// A landmark stands north of its location, where the player's marker does not cover it.
constexpr Vector2 LandmarkOffset{0, 1.8f};
constexpr float SiteRadius = 2.9f, SiteBlendRadius = 6;
constexpr float RiverDepth = 0.95f;
constexpr float TreeLine = 2.6f;  // no props above

/// Perlin noise in -1..1 with features about `size` units wide; each `channel` is independent.
float Noise(Vector2 point, float size, float channel) {
    return PerlinNoise(point.x / size + 100.3f + channel * 17.7f, point.y / size + 100.7f) * 2 - 1;
}

float Smooth(float from, float to, float value) {
    return glm::smoothstep(0.0f, 1.0f, (value - from) / (to - from));
}

}  // namespace

void MapTerrain::Region::Read(Fields& fields) {
    std::string name;  // for the reader of the template
    fields.Get("name", name);
    fields.Need("center", center);
    fields.Need("radius", radius);
    fields.Get("height", height);
    fields.Get("color", color);
    fields.Get("props", props);
    fields.Get("density", density);
}

float MapTerrain::Region::Weight(Vector2 point) const {
    const float distance = Length((point - center) / radius);
    if (distance > 1.5f) return 0;
    return Clamp01(1 - distance * (1 + 0.45f * Noise(point, 4.5f, 1)));
}

void MapTerrain::River::Read(Fields& fields) {
    fields.Need("points", points);
    fields.Get("width", width);
}

float MapTerrain::River::DistanceTo(Vector2 point) const {
    float nearest = std::numeric_limits<float>::max();
    for (size_t i = 1; i < points.size(); ++i) {
        const Vector2 along = points[i] - points[i - 1], offset = point - points[i - 1];
        const Vector2 away = offset - along * Clamp01(glm::dot(offset, along) / glm::dot(along, along));
        nearest = std::min(nearest, glm::dot(away, away));
    }
    return std::sqrt(nearest);
}

void MapTerrain::Read(Fields& fields) {
    fields.Need("origin", _origin);
    fields.Need("chunksPerSide", _chunksPerSide);
    fields.Need("waterLevel", _waterLevel);
    fields.Need("grass", _grass);
    fields.Need("dryGrass", _dryGrass);
    fields.Need("rock", _rock);
    fields.Need("shore", _shore);
    fields.Need("ambient", _ambient);
    fields.Need("groundMaterial", _groundMaterial);
    fields.Need("propMaterial", _propMaterial);
    fields.Get("regions", _regions);
    fields.Get("rivers", _rivers);
}

void MapTerrain::OnEnable() { GetWorld().Single<Renderer>().ambient = _ambient; }

void MapTerrain::Build(std::vector<Vector2> sites) {
    _sites = std::move(sites);
    _groundMaterial->SetFloat("_WaterLevel", _waterLevel);
    const Chunks props = ScatterProps();
    for (int z = 0; z < _chunksPerSide; ++z) {
        for (int x = 0; x < _chunksPerSide; ++x) {
            AddRenderer("Ground", BuildGround(x, z), _groundMaterial, 1);
            const std::vector<MeshInstance>& instances = props[size_t(z * _chunksPerSide + x)];
            if (!instances.empty()) AddRenderer("Props", Merge(instances), _propMaterial, 0);
        }
    }
}

void MapTerrain::AddRenderer(const char* name, MeshData mesh, const MaterialPtr& material, int sortingOrder) {
    auto* renderer = GetWorld().Make(name, Object())->Add<MeshRenderer>();
    renderer->SetMesh(std::make_shared<Mesh>(std::move(mesh)));
    renderer->SetSharedMaterial(material);
    renderer->SetSortingOrder(sortingOrder);
}

float MapTerrain::DistanceToSite(Vector2 point) const {
    float nearest = std::numeric_limits<float>::max();
    for (const Vector2 site : _sites) {
        const Vector2 away = point - site - LandmarkOffset;
        nearest = std::min(nearest, glm::dot(away, away));
    }
    return std::sqrt(nearest);
}

float MapTerrain::HeightAt(Vector2 point) const {
    float raised = 0;
    for (const Region& region : _regions) {
        if (region.height != 0) raised += region.height * Smooth(0, 1, region.Weight(point));
    }
    // High ground is rougher.
    float height = 0.3f + 0.55f * Noise(point, 7, 2) + raised +
                   (0.16f + 0.24f * std::max(raised, 0.0f)) * Noise(point, 2.3f, 3);
    const Vector2 meandering = point + 1.6f * Vector2(Noise(point, 7, 4), Noise(point, 7, 5));
    for (const River& river : _rivers) {
        const float distance = river.DistanceTo(meandering);
        height = Lerp(height, std::min(height, 0.1f),
                      Smooth(river.width * 4, river.width, distance));  // the valley
        height -= RiverDepth * Smooth(river.width * 1.6f, river.width * 0.5f, distance);
    }
    return height * Smooth(SiteRadius, SiteBlendRadius, DistanceToSite(point));
}

Color MapTerrain::ColorAt(Vector2 point, float height) const {
    Color color = Lerp(_grass, _dryGrass, 0.5f + 1.1f * Noise(point, 6, 6));
    for (const Region& region : _regions) {
        if (region.color.a > 0)
            color = Lerp(color, region.color, region.color.a * Smooth(0, 0.4f, region.Weight(point)));
    }
    color = Lerp(color, _rock, Smooth(1.7f, 3.2f, height));
    color = Lerp(color, _shore, 0.7f * Smooth(_waterLevel + 0.22f, _waterLevel, height));
    const float shade = 1 + 0.1f * Noise(point, 1.3f, 7);
    return {color.r * shade, color.g * shade, color.b * shade, 1};
}

/// A function of the grid coordinates alone, so that neighbouring chunks share their edge.
Vector3 MapTerrain::GridVertex(int x, int z) const {
    const Vector2 jitter = Random(uint64_t(x) << 32 | uint64_t(z)).InsideUnitCircle() * 0.33f;
    const Vector2 point = _origin + (Vector2(x, z) + jitter) * CellSize;
    return MapToWorld(point, HeightAt(point));
}

MeshData MapTerrain::BuildGround(int chunkX, int chunkZ) const {
    constexpr uint32_t Row = ChunkCells + 1;
    MeshData mesh;
    std::vector<uint32_t>& indices = mesh.triangles.emplace_back();
    for (int z = 0; z <= ChunkCells; ++z) {
        for (int x = 0; x <= ChunkCells; ++x) {
            const Vector3 vertex = GridVertex(chunkX * ChunkCells + x, chunkZ * ChunkCells + z);
            const auto a = uint32_t(mesh.positions.size()), b = a + Row, c = b + 1, d = a + 1;
            mesh.positions.push_back(vertex);
            mesh.colors.push_back(ColorAt({vertex.x, vertex.z}, vertex.y));
            if (x == ChunkCells || z == ChunkCells) continue;
            if ((x + z) % 2 == 0) {
                indices.insert(indices.end(), {a, b, c, a, c, d});
            } else {
                indices.insert(indices.end(), {a, b, d, b, c, d});
            }
        }
    }
    return mesh;
}

MapTerrain::Chunks MapTerrain::ScatterProps() const {
    Chunks chunks(size_t(_chunksPerSide * _chunksPerSide));
    for (const Region& region : _regions) {
        if (region.props.empty()) continue;
        // Seeded by the region's place, so that editing one region leaves the others as they are.
        Random random(uint64_t(RoundToInt(region.center.x * 1000 + region.center.y)));
        const int count =
            RoundToInt(region.density * std::numbers::pi_v<float> * region.radius.x * region.radius.y);
        for (int i = 0; i < count; ++i) {
            const Vector2 point = region.center + region.radius * random.InsideUnitCircle();
            const MeshPtr& prop = random.Pick(region.props);
            const Quaternion rotation = AngleAxis(random.Float(0, 360), {0, 1, 0});
            const Vector3 scale(random.Float(0.7f, 1.25f));
            const glm::ivec2 chunk = glm::floor((point - _origin) / ChunkSize);
            if (std::min(chunk.x, chunk.y) < 0 || std::max(chunk.x, chunk.y) >= _chunksPerSide) continue;
            if (!prop || region.Weight(point) <= 0 || DistanceToSite(point) < SiteRadius) continue;
            const float height = HeightAt(point);
            if (height < _waterLevel + 0.12f || height > TreeLine) continue;
            chunks[size_t(chunk.y * _chunksPerSide + chunk.x)].push_back(
                {&prop->Data(), TransformMatrix(MapToWorld(point, height - 0.04f), rotation, scale)});
        }
    }
    return chunks;
}

}  // namespace game
