/*
 * Generates the map's ground, tracks and props as meshes. Build first samples HeightAt into one
 * shared grid of vertices; ground chunks are cut from that grid, and whatever stands on the ground
 * asks SurfaceHeight, which reads the same triangles. Props from regions, paths and set pieces are
 * collected per chunk and merged at the end. Height, colour and placement derive from the
 * template, the sites and fixed seeds, so the same input gives the same scenery.
 */
#include "globalmap/scene/terrain/MapTerrain.h"

#include "globalmap/scene/MapHelpers.h"
#include "platform/base/Math.h"
#include "platform/base/math/Heading.h"
#include "platform/base/random/Random.h"
#include "platform/render/models/Model.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <numbers>
#include <optional>

namespace game {
namespace {

constexpr int ChunkCells = 14;
// A cell is 16 / 14, about 1.14 units wide.
constexpr float ChunkSize = 16, CellSize = ChunkSize / ChunkCells;
// A landmark stands north of its location, where the player's marker does not cover it.
constexpr Vector2 LandmarkOffset{0, 1.8f};
// Ground is flat within the first radius of a landmark and has its full height again from the
// second.
constexpr float SiteRadius = 2.9f, SiteBlendRadius = 6;
constexpr float RiverDepth = 0.95f;
constexpr float TreeLine = 2.6f;  // no props above

// `from` may exceed `to`, which gives a falling ramp: Smooth(4, 1, d) is 0 from d = 4 on, 0.5 at
// 2.5 and 1 up to d = 1.
float Smooth(float from, float to, float value) {
    return glm::smoothstep(0.0f, 1.0f, (value - from) / (to - from));
}

Vector2 RightOf(Vector2 direction) { return {direction.y, -direction.x}; }

/// The indices of a grid cell's two triangles; the diagonal alternates from cell to cell.
std::array<uint32_t, 6> CellTriangles(int x, int z, uint32_t firstIndex, uint32_t rowLength) {
    // Counted from the south-west corner: b is north of a, c is diagonally opposite and d is east.
    // `rowLength` is in vertices, so the same code serves the whole grid and a single chunk.
    const uint32_t a = firstIndex, b = a + rowLength, c = b + 1, d = a + 1;
    return (x + z) % 2 == 0 ? std::array{a, b, c, a, c, d} : std::array{a, b, d, b, c, d};
}

/// Barycentric interpolation; empty outside the triangle.
std::optional<float> HeightInTriangle(Vector2 point, Vector3 a, Vector3 b, Vector3 c) {
    const auto area = [point](Vector3 from, Vector3 to) {
        return (to.x - point.x) * (from.z - point.y) - (from.x - point.x) * (to.z - point.y);
    };
    // Twice the signed areas opposite a, b and c. They are positive inside for the winding of
    // CellTriangles; the opposite winding would be rejected everywhere.
    const float u = area(b, c), v = area(c, a), w = area(a, b);
    // Zero is allowed for a single weight, so a point on a shared edge finds a triangle. A sum of
    // zero means a degenerate triangle and would divide by zero.
    if (std::min({u, v, w}) < 0 || u + v + w == 0) return {};
    return (u * a.y + v * b.y + w * c.y) / (u + v + w);
}

}  // namespace

void MapTerrain::Read(Fields& fields) {
    fields.Need("origin", _origin);
    fields.Need("chunksPerSide", _chunksPerSide);
    fields.Need("waterLevel", _waterLevel);
    fields.Need("grass", _grass);
    fields.Need("dryGrass", _dryGrass);
    fields.Need("rock", _rock);
    fields.Need("shore", _shore);
    fields.Need("snow", _snow);
    fields.Need("track", _track);
    fields.Need("bridge", _bridge);
    fields.Need("ambient", _ambient);
    fields.Need("groundMaterial", _groundMaterial);
    fields.Need("propMaterial", _propMaterial);
    fields.Get("regions", _regions);
    fields.Get("rivers", _rivers);
    fields.Get("paths", _paths);
    fields.Get("setPieces", _setPieces);
}

void MapTerrain::OnEnable() {
    Renderer& renderer = GetWorld().Single<Renderer>();
    renderer.ambient = _ambient;
    renderer.saturation = 1;
}

// The order matters: heights depend on the sites, and props and tracks need the finished grid.
// BuildGrid appends, so a second call would leave the old vertices in front.
void MapTerrain::Build(std::vector<Vector2> sites) {
    _sites = std::move(sites);
    _groundMaterial->SetFloat("_WaterLevel", _waterLevel);
    BuildGrid();
    Chunks props(size_t(_chunksPerSide * _chunksPerSide));
    // The instances point into the meshes' data, which the features and `_bridge` keep alive until
    // the merge.
    for (const MapRegion& region : _regions) Scatter(props, region);
    for (const MapPath& path : _paths) LinePath(props, path);
    for (const MapSetPiece& piece : _setPieces) AddProp(props, piece.mesh, piece.position, piece.heading);

    AddRenderer("Tracks", BuildTracks(), _groundMaterial, 0);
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
        // The distance is to the landmark, not to the location itself. The location lies 1.8 south
        // of the levelled circle's centre, which leaves 1.1 flat units beyond it.
        const Vector2 away = point - site - LandmarkOffset;
        nearest = std::min(nearest, glm::dot(away, away));
    }
    return std::sqrt(nearest);
}

float MapTerrain::HeightAt(Vector2 point) const {
    float raised = 0;
    for (const MapRegion& region : _regions) {
        // Smoothing the weight rounds off both the foot and the top of a hill.
        if (region.height != 0) raised += region.height * Smooth(0, 1, region.Weight(point));
    }
    // High ground is rougher.
    float height = 0.3f + 0.55f * MapNoise(point, 7, 2) + raised +
                   (0.16f + 0.24f * std::max(raised, 0.0f)) * MapNoise(point, 2.3f, 3);
    // Moves the point that is looked up by up to 1.6 per axis, so rivers wind although their
    // points are joined by straight lines.
    const Vector2 meandering = point + 1.6f * Vector2(MapNoise(point, 7, 4), MapNoise(point, 7, 5));
    for (const MapRiver& river : _rivers) {
        const float distance = river.DistanceTo(meandering);
        // Lowers the surroundings to at most 0.1, starting four widths away; ground that is
        // already lower stays.
        height = Lerp(height, std::min(height, 0.1f),
                      Smooth(river.width * 4, river.width, distance));  // the valley
        // The bed is cut after the valley. For a width of 1, at distance 0.5 the valley leaves at
        // most 0.1 and the bed takes off 0.95, so the ground is at -0.85 or below.
        height -= RiverDepth * Smooth(river.width * 1.6f, river.width * 0.5f, distance);
    }
    // Applied last, so that neither a hill nor a river disturbs a site.
    return height * Smooth(SiteRadius, SiteBlendRadius, DistanceToSite(point));
}

// Later layers cover earlier ones: region paint over grass, then rock, snow and shore. BuildTracks
// blends its own colour over the result.
Color MapTerrain::ColorAt(Vector2 point, float height) const {
    Color color = Lerp(_grass, _dryGrass, 0.5f + 1.1f * MapNoise(point, 6, 6));
    for (const MapRegion& region : _regions) {
        if (region.color.a > 0)
            color = Lerp(color, region.color, region.color.a * Smooth(0, 0.4f, region.Weight(point)));
    }
    color = Lerp(color, _rock, Smooth(1.7f, 3.2f, height));
    // Noise makes the snow line ragged. Without it, a height of 4.1 is half covered.
    color = Lerp(color, _snow, Smooth(3.7f, 4.5f, height + 0.7f * MapNoise(point, 2, 8)));
    // A falling ramp: the tint reaches its full 0.7 at the water level and fades out 0.22 above
    // it.
    color = Lerp(color, _shore, 0.7f * Smooth(_waterLevel + 0.22f, _waterLevel, height));
    const float shade = 1 + 0.1f * MapNoise(point, 1.3f, 7);
    return {color.r * shade, color.g * shade, color.b * shade, 1};
}

void MapTerrain::BuildGrid() {
    for (int z = 0; z < GridSide(); ++z) {
        for (int x = 0; x < GridSide(); ++x) {
            // Seeded by the vertex's indices, so its place does not depend on the order of
            // generation. With shifts below 0.33 cells, neighbours stay at least 0.34 cells apart.
            const Vector2 jitter = Random(uint64_t(x) << 32 | uint64_t(z)).InsideUnitCircle() * 0.33f;
            const Vector2 point = _origin + (Vector2(x, z) + jitter) * CellSize;
            _grid.push_back(MapToWorld(point, HeightAt(point)));
        }
    }
}

// One vertex more than there are cells: 3 chunks make 42 cells and 43 vertices. Adjacent chunks
// share their border row.
int MapTerrain::GridSide() const { return _chunksPerSide * ChunkCells + 1; }

float MapTerrain::SurfaceHeight(Vector2 point) const {
    // The jitter can move the point's triangle into a neighbouring cell.
    const glm::ivec2 cell = glm::floor((point - _origin) / CellSize);
    // The last cell is GridSide() - 2, since its far corners use the next row and column.
    for (int z = std::max(cell.y - 1, 0); z <= std::min(cell.y + 1, GridSide() - 2); ++z) {
        for (int x = std::max(cell.x - 1, 0); x <= std::min(cell.x + 1, GridSide() - 2); ++x) {
            const auto corners = CellTriangles(x, z, uint32_t(z * GridSide() + x), uint32_t(GridSide()));
            for (const size_t i : {0u, 3u}) {
                const auto height =
                    HeightInTriangle(point, _grid[corners[i]], _grid[corners[i + 1]], _grid[corners[i + 2]]);
                if (height) return *height;
            }
        }
    }
    // Beyond the grid there are no triangles, so the formula answers.
    return HeightAt(point);
}

MeshData MapTerrain::BuildGround(int chunkX, int chunkZ) const {
    MeshData mesh;
    std::vector<uint32_t>& indices = mesh.triangles.emplace_back();
    for (int z = 0; z <= ChunkCells; ++z) {
        for (int x = 0; x <= ChunkCells; ++x) {
            // The last row and column add vertices but start no cell. The index is taken before
            // the vertex is pushed, so it is the cell's south-west corner.
            if (x < ChunkCells && z < ChunkCells) {
                const auto corners = CellTriangles(x, z, uint32_t(mesh.positions.size()), ChunkCells + 1);
                indices.insert(indices.end(), corners.begin(), corners.end());
            }
            // Border vertices come from the shared grid, so neighbouring chunks meet without
            // cracks.
            const Vector3 vertex =
                _grid[size_t((chunkZ * ChunkCells + z) * GridSide() + chunkX * ChunkCells + x)];
            mesh.positions.push_back(vertex);
            mesh.colors.push_back(ColorAt({vertex.x, vertex.z}, vertex.y));
        }
    }
    return mesh;
}

/// Ribbons draped over the ground. The ground's shader turns what lies under water into water.
MeshData MapTerrain::BuildTracks() const {
    constexpr float Lift = 0.06f;
    MeshData mesh;
    std::vector<uint32_t>& indices = mesh.triangles.emplace_back();
    for (const MapPath& path : _paths) {
        if (path.width == 0) continue;
        for (const MapPath::Sample& sample : path.samples) {
            const auto next = uint32_t(mesh.positions.size());
            // Joins the previous sample's left and right vertices to this one's. The first sample
            // of a path only adds vertices, which keeps separate paths unconnected.
            if (&sample != &path.samples.front())
                indices.insert(indices.end(), {next - 2, next, next + 1, next - 2, next + 1, next - 1});
            for (const float side : {-0.5f, 0.5f}) {
                // The side changes the noise channel, so the two edges vary independently. With a
                // width of 1, an edge lies between 0.2 and 0.8 from the middle.
                const float width = path.width * (1 + 0.6f * MapNoise(sample.point, 1.1f, 9 + side));
                const Vector2 point = sample.point + RightOf(sample.direction) * width * side;
                const float height = SurfaceHeight(point) + Lift;
                mesh.positions.push_back(MapToWorld(point, height));
                mesh.colors.push_back(Lerp(ColorAt(point, height), _track, 0.75f));
            }
        }
    }
    return mesh;
}

void MapTerrain::AddProp(Chunks& chunks, const MeshPtr& prop, Vector2 point, float heading,
                         Vector3 scale) const {
    const glm::ivec2 chunk = glm::floor((point - _origin) / ChunkSize);
    // A missing prop is ignored, so paths without one need no check of their own. Points off the
    // map would index outside the chunks.
    if (!prop || std::min(chunk.x, chunk.y) < 0 || std::max(chunk.x, chunk.y) >= _chunksPerSide) return;
    // Sinks the prop slightly, so that its base does not hover on a slope, but never below the
    // water's surface; this is what holds bridges up.
    const Vector3 position = MapToWorld(point, std::max(SurfaceHeight(point) - 0.04f, _waterLevel));
    chunks[size_t(chunk.y * _chunksPerSide + chunk.x)].push_back(
        {&prop->Data(), TransformMatrix(position, AngleAxis(heading, {0, 1, 0}), scale)});
}

void MapTerrain::LinePath(Chunks& chunks, const MapPath& path) const {
    const auto isDry = [this](const MapPath::Sample& it) { return SurfaceHeight(it.point) > _waterLevel; };
    // The step cannot be 0 here: MapPath::Read leaves a path with an interval below 1 without
    // samples. An interval of 5 puts props about 2 units apart.
    for (size_t i = 0; i < path.samples.size(); i += size_t(path.propInterval)) {
        const auto& [point, direction] = path.samples[i];
        if (!isDry(path.samples[i])) continue;
        AddProp(chunks, path.prop, point + RightOf(direction) * path.propOffset,
                Heading(MapToWorld(direction)));
    }
    if (path.width == 0) return;

    // A bridge spans each run of samples under water.
    const auto end = path.samples.end();
    for (auto wet = path.samples.begin(); (wet = std::find_if_not(wet, end, isDry)) != end;) {
        const auto dry = std::find_if(wet, end, isDry);
        // A bridge needs a dry sample on both banks, so a run that touches either end of the path
        // gets none. If samples 10 to 13 are wet, it reaches from 9 to 14, about 2 units on a
        // straight path.
        if (wet != path.samples.begin() && dry != end) {
            const Vector2 from = std::prev(wet)->point, span = dry->point - from;
            // The bridge mesh is one unit long, so its z scale is the length of the span.
            AddProp(chunks, _bridge, from + span / 2.0f, Heading(MapToWorld(span)), {1, 1, Length(span)});
        }
        wet = dry;
    }
}

bool MapTerrain::IsKeptClear(Vector2 point) const {
    // Larger than half the sample spacing of 0.4, so the circles overlap and leave no gap along
    // the path.
    constexpr float PathClearance = 0.6f;
    const auto isWithin = [point](Vector2 center, float radius) {
        return glm::dot(point - center, point - center) < radius * radius;
    };
    const auto isOnPath = [&](const MapPath& path) {
        return std::ranges::any_of(path.samples, [&](auto& it) { return isWithin(it.point, PathClearance); });
    };
    return DistanceToSite(point) < SiteRadius || std::ranges::any_of(_paths, isOnPath) ||
           std::ranges::any_of(_setPieces, [&](auto& it) { return isWithin(it.position, it.clearance); });
}

void MapTerrain::Scatter(Chunks& chunks, const MapRegion& region) const {
    if (region.props.empty()) return;
    // Seeded by the region's place, so that editing one region leaves the others as they are.
    Random random(uint64_t(RoundToInt(region.center.x * 1000 + region.center.y)));
    // Density times the ellipse's area: radii 4 and 2 at density 0.5 give 13. These are attempts;
    // a rejected one is not repeated.
    const int count =
        RoundToInt(region.density * std::numbers::pi_v<float> * region.radius.x * region.radius.y);
    for (int i = 0; i < count; ++i) {
        const Vector2 point = region.center + region.radius * random.InsideUnitCircle();
        const MeshPtr& prop = random.Pick(region.props);
        const float heading = random.Float(0, 360), scale = random.Float(0.7f, 1.25f);
        // Tested after all the draws, so a rejected point uses up the same random numbers as an
        // accepted one and the later props stay put.
        if (region.Weight(point) <= 0 || IsKeptClear(point)) continue;
        const float height = SurfaceHeight(point);
        // Keeps props off the wet shore and the high peaks.
        if (height >= _waterLevel + 0.12f && height <= TreeLine)
            AddProp(chunks, prop, point, heading, Vector3(scale));
    }
}

}  // namespace game
