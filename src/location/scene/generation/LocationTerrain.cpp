/*
 * Builds the ground as a grid of chunks centred on the origin, colours its vertices from three
 * noises and adds grass and the exit wall. The constructor creates the chunks, while
 * `GenerateGrass` and `CreateExitCollider` are separate calls that build on them. Chunks are
 * stored column by column, an order on which `GetChunk` relies. `NoiseAt` feeds both the ground
 * colours and `IsNearPool`, so the pools found by code match those that are drawn.
 */
#include "location/scene/generation/LocationTerrain.h"

#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "location/model/LocationViewDescription.h"
#include "platform/base/random/Random.h"
#include "platform/physics/colliders/MeshCollider.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/scene/World.h"

#include <algorithm>
#include <array>

namespace game {
namespace {

constexpr Color BorderColor{0, 0.098f, 0.176f, 1};
constexpr std::string_view GroundLayer = "ShadowCasterDynamic";
/// Opaque draw order: objects, grass, ground. Pixels that end up hidden are then never shaded.
constexpr int GrassSortingOrder = 1, GroundSortingOrder = 2;
constexpr float ExitWallHeight = 5;
/// Terrain.glsl draws water where noise C is below 3.4, give or take 0.35.
constexpr float HighestPoolNoise = 3.75f;

Vector2 HalfChunkCounts(const LocationDescription& description) {
    // The halves stay fractions: 5 chunks give 2.5, which puts the middle of the third chunk on
    // the origin.
    return Vector2(description.ChunksCountX(), description.ChunksCountZ()) * 0.5f;
}

}  // namespace

SpawnZones::SpawnZones(const LocationDescription& description, std::span<const Vector4> zones) {
    const auto toWorld = [&](Vector2 chunk) {
        const Vector2 point = (chunk - HalfChunkCounts(description)) * description.ChunkScale();
        return Vector2(RoundToInt(point.x), RoundToInt(point.y));
    };
    for (const Vector4 zone : zones) {
        // A zone names its first and last chunk, both inclusive, hence the + 1. With 10 chunks of
        // 10 units, chunks 2 to 3 give (2 - 5) * 10 = -30 and (4 - 5) * 10 = -10, a rectangle 20
        // wide.
        const Vector2 min = toWorld({zone.x, zone.y}), max = toWorld({zone.z + 1, zone.w + 1});
        _rects.push_back({min.x, min.y, max.x - min.x, max.y - min.y});
    }
}

bool SpawnZones::Contains(Vector3 position) const {
    return std::ranges::any_of(_rects,
                               [&](const Rect& rect) { return rect.Contains({position.x, position.z}); });
}

LocationTerrain::LocationTerrain(const LocationModel& location, const LocationViewDescription& view,
                                 SceneObject& parent)
    : EmptyZones(location.Description(), view.EmptyZones()),
      LootZones(location.Description(), view.LootZones()),
      AvatarsZones(location.Description(), view.AvatarsZones()),
      DecorZones(location.Description(), view.DecorZones()),
      GrasslessZones(location.Description(), view.GrasslessZones()),
      _description(location.Description()),
      _view(view),
      _parent(&parent),
      _noiseA{location.NoiseShiftA(), location.NoiseScaleA()},
      _noiseB{location.NoiseShiftB(), location.NoiseScaleB()},
      _noiseC{location.NoiseShiftC(), location.NoiseScaleC()} {
    // Comes last, since the chunks need the description, the view and the noise settings stored
    // above.
    GenerateChunks();
}

void LocationTerrain::Dispose() {
    for (const LocationChunk& chunk : _chunksList) chunk.Obj->Destroy();
    _chunksList.clear();
    if (_exitColliderObject) _exitColliderObject->Destroy();
}

void LocationTerrain::GenerateChunks() {
    const int countX = _description.ChunksCountX(), countZ = _description.ChunksCountZ();
    const MaterialPtr material = CreateMaterial("Vornk/Terrain");
    SetGroundTextures(*material);
    // The copy is made after the textures are set, so both materials share them and differ only in
    // the keyword.
    const MaterialPtr borderMaterial = std::make_shared<Material>(*material);
    borderMaterial->EnableKeyword("BORDER");
    // The plane is generated once and copied for each chunk, which adds its own colours.
    const MeshData plane =
        ProceduralHelper::GeneratePlaneMesh(_description.ChunkRes(), _description.ChunkScale());
    for (int x = 0; x < countX; ++x) {
        for (int z = 0; z < countZ; ++z) {
            // The ring is the distance to the nearest edge, in chunks. In a 10 by 10 grid with a
            // border of 2, chunk (1, 5) is in ring 1 and thus border, while (2, 5) is in ring 2,
            // the outermost playable one.
            const int ring = std::min({x, z, countX - 1 - x, countZ - 1 - z});
            const bool isBorder = ring < _description.ChunkBorder();
            // The added half moves from the chunk's corner to its centre: chunk 0 of 10, at 10
            // units each, lies at (0 - 5 + 0.5) * 10 = -45.
            const Vector2 center =
                (Vector2(x, z) - HalfChunkCounts(_description) + 0.5f) * _description.ChunkScale();
            const std::string name = "Chunk(" + std::to_string(x) + "," + std::to_string(z) + ")";
            SceneObject& object = ProceduralHelper::CreateEmptyObject(
                *_parent, isBorder ? borderMaterial : material, name, GroundLayer);
            object.SetPosition({center.x, 0, center.y});
            auto* renderer = object.Find<MeshRenderer>();
            renderer->SetMesh(std::make_shared<Mesh>(GenerateChunk(plane, object.Position(), isBorder)));
            renderer->SetSortingOrder(GroundSortingOrder);
            // z is the inner loop, so chunk (x, z) ends up at index x * countZ + z. `GetChunk`
            // computes the same index.
            _chunksList.push_back({&object, x, z, isBorder, ring == _description.ChunkBorder()});
        }
    }
}

MeshData LocationTerrain::GenerateChunk(MeshData plane, Vector3 center, bool isBorder) const {
    for (const Vector3 vertex : plane.positions) {
        // The noise is read at world positions, so the vertices along an edge shared by two chunks
        // get matching values.
        const auto [a, b, c] = NoiseAt(center + vertex);
        // Red gives way to green, so their sum stays within 1: a = 0.8 and b = 0.25 give 0.6 and
        // 0.25. c is not clamped, since the water threshold lies above 1. Alpha is 0 on border
        // chunks.
        plane.colors.push_back({Clamp01(a) * (1 - Clamp01(b)), Clamp01(b), c, isBorder ? 0.0f : 1.0f});
    }
    return plane;
}

MaterialPtr LocationTerrain::CreateMaterial(std::string_view shader) const {
    auto material = std::make_shared<Material>(shader);
    SetBorderUniforms(*material);
    return material;
}

void LocationTerrain::SetBorderUniforms(Material& material) const {
    material.SetColor("_BorderColor", BorderColor);
    material.SetVector("_PlayableExtent", {_description.MaxBorderX(), _description.MaxBorderZ(), 0, 0});
}

void LocationTerrain::SetGroundTextures(Material& material) const {
    const auto setLayer = [&](const char* name, const std::string& path, Vector2 scale,
                              Texture::Filter filter = Texture::Filter::Trilinear) {
        material.SetTexture(name, Texture::Load(path, filter));
        material.SetTextureScale(name, scale);
    };
    setLayer("_Layer0", _view.Layer0TexPath(), _view.Layer0Scale());
    setLayer("_Layer1", _view.Layer1TexPath(), _view.Layer1Scale());
    setLayer("_Layer2", _view.Layer2TexPath(), _view.Layer2Scale());
    setLayer("_LayerMix", _view.LayerMixTexPath(), _view.LayerMixScale(), Texture::Filter::Bilinear);
    // The wet layer is optional. Without its path there is no reflection, and `IsNearPool` answers
    // false by the same test.
    if (!_view.LayerWetTexPath().empty()) {
        setLayer("_LayerWet", _view.LayerWetTexPath(), _view.LayerWetScale());
        material.EnableKeyword("REFLECTION");
    }
}

void LocationTerrain::GenerateGrass(Random& layout) {
    const MaterialPtr material = CreateMaterial("Vornk/Grass");
    material->SetTexture(MainTexture, Texture::Load(_view.GrassTexPath()));
    material->SetTexture("_AlphaR", Texture::Load(_view.GrassAlphaPath(), Texture::Filter::Bilinear));
    for (LocationChunk& chunk : _chunksList) {
        // Such a chunk makes no draws and its GrassMesh stays null, which
        // `LocationChunk::FlexGrass` checks for.
        if (GrasslessZones.Contains(chunk.Center())) continue;
        const std::vector<GrassInfo> blades = PlaceBlades(chunk, layout);
        chunk.GrassMesh = std::make_shared<Mesh>(
            ProceduralHelper::GenerateGrassMesh(blades, _view.GrassAtlasTiling(), layout));
        auto* renderer = ProceduralHelper::CreateEmptyObject(*chunk.Obj, material, "Grass", GroundLayer)
                             .Find<MeshRenderer>();
        // The renderer and the chunk hold the same mesh, so blades moved later by `FlexGrass`
        // change on screen as well.
        renderer->SetMesh(chunk.GrassMesh);
        renderer->SetSortingOrder(GrassSortingOrder);
    }
}

std::vector<GrassInfo> LocationTerrain::PlaceBlades(const LocationChunk& chunk, Random& layout) const {
    const Vector3 center = chunk.Center();
    std::vector<GrassInfo> blades;
    for (const Vector3 cell : CellCenters(_view.GrassGridResolution())) {
        const float noise = _proceduralHelper.GetRiggedValue(center + cell, _noiseA);
        // With a density of 0.7 the product has to exceed 0.3. Noise 1 lets 70% of the draws pass,
        // noise 0.5 only those above 0.6, and noise of 0.3 or less none. A rejected cell uses up
        // one draw, a blade five.
        if (layout.Float(0, 1) * noise <= 1 - _view.GrassDensity()) continue;
        const float size = layout.Float(_view.GrassScale().x, _view.GrassScale().y) * noise;
        const Vector3 direction = DirectionOf(layout.Float(0, 360));
        const float offset = layout.Float(0, 1) * _view.GrassTranslate();
        const float yaw = layout.Float(30, 60);  // roughly toward the camera, whose yaw is fixed at 45
        // The position is relative to the chunk, because the grass object is its child.
        blades.push_back({cell + direction * offset, FromEuler({20, yaw, 0}), {size, size}, chunk.IsBorder});
    }
    return blades;
}

void LocationTerrain::FlexGrass(const Rect& zone, bool flex) {
    // Only the chunk under the centre of the rectangle is changed. A centre outside the grid makes
    // `GetChunk` throw.
    GetChunk(zone.Center()).FlexGrass(zone, flex);
}

Vector2 LocationTerrain::ExitWallExtent() const {
    // The wall stands a quarter of a chunk beyond the playable border, 2.5 units for chunks of 10.
    return Vector2(_description.MaxBorderX(), _description.MaxBorderZ()) + _description.ChunkScale() * 0.25f;
}

void LocationTerrain::CreateExitCollider() {
    const Vector2 extent = ExitWallExtent();
    MeshData walls;
    // Corners 0 to 3 are the upper ones and 4 to 7 the lower ones. Within each four, x changes
    // fastest, then z.
    for (const float y : {ExitWallHeight, 0.0f}) {
        for (const float z : {-extent.y, extent.y}) {
            for (const float x : {-extent.x, extent.x}) walls.positions.emplace_back(x, y, z);
        }
    }
    // Two triangles for each of the four sides, with no floor or roof. All are wound the same way
    // as seen from inside, and the indices depend on the order of the loops above.
    walls.triangles = {{0, 4, 1, 4, 5, 1, 5, 7, 3, 5, 3, 1, 6, 2, 7, 2, 3, 7, 0, 2, 6, 0, 6, 4}};
    _exitColliderObject = _parent->GetWorld().Make("exit_collider", _parent.Get());
    _exitColliderObject->Add<MeshCollider>()->SetMesh(Mesh(std::move(walls)));
}

LocationChunk& LocationTerrain::GetChunk(Vector2 groundPosition) {
    // Reverses the centre formula of `GenerateChunks`. With 10 chunks of 10 units, x = -41 gives
    // -4.1 + 5 - 0.5 = 0.4, which rounds to chunk 0.
    const Vector2 index = groundPosition / _description.ChunkScale() + HalfChunkCounts(_description) - 0.5f;
    const int x = RoundToInt(index.x), z = RoundToInt(index.y);
    if (x < 0 || z < 0 || x >= _description.ChunksCountX() || z >= _description.ChunksCountZ()) {
        throw std::out_of_range("the point is outside the chunk grid");
    }
    return _chunksList.at(static_cast<size_t>(x * _description.ChunksCountZ() + z));
}

std::vector<Vector3> LocationTerrain::CellCenters(int resolution) const {
    const auto cells = static_cast<float>(resolution);
    // With 4 cells on a chunk of 10 units, index 0 gives (0 - 2 + 0.5) / 4 * 10 = -3.75, the
    // middle of the first cell, measured from the chunk's centre.
    const auto center = [&](int index) {
        return (static_cast<float>(index) - cells * 0.5f + 0.5f) / cells * _description.ChunkScale();
    };
    std::vector<Vector3> centers;
    for (int row = 0; row < resolution; ++row) {
        for (int column = 0; column < resolution; ++column)
            centers.emplace_back(center(column), 0, center(row));
    }
    return centers;
}

bool LocationTerrain::IsNearPool(Vector3 position, float radius) const {
    if (_view.LayerWetTexPath().empty()) return false;
    // Five samples stand for the whole circle: its centre and the four points at `radius` along
    // the axes.
    const std::array around{Vector3(0), Vector3(radius, 0, 0), Vector3(-radius, 0, 0), Vector3(0, 0, radius),
                            Vector3(0, 0, -radius)};
    // The limit is the threshold plus its spread, 3.4 + 0.35, so a point that may be water already
    // counts as pool.
    return std::ranges::any_of(
        around, [&](Vector3 offset) { return NoiseAt(position + offset).c < HighestPoolNoise; });
}

NoiseValues LocationTerrain::NoiseAt(Vector3 position) const {
    return _proceduralHelper.GetRiggedBillowValue(position, _noiseA, _noiseB, _noiseC);
}

}  // namespace game
