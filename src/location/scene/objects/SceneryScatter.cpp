/*
 * Fills each terrain chunk with merged scenery when the component starts. OnStart drops unusable
 * layers, then passes one Scatterer over the chunks; Fill adds the accepted points of each layer
 * to the chunk's Batch, whose mesh goes to a new child object. One random stream runs through all
 * of it, so the order of chunks, layers and cells is part of the result: adding a layer or
 * changing a spacing alters what is drawn after it.
 */
#include "location/scene/objects/SceneryScatter.h"

#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "location/scene/LocationController.h"
#include "location/scene/generation/LocationObjects.h"
#include "location/scene/generation/LocationTerrain.h"
#include "location/scene/objects/LocationResourceController.h"
#include "platform/base/random/Noise.h"
#include "platform/base/random/Random.h"
#include "platform/render/models/Model.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/scene/Fields.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

/// Side of the square around a resource that stays bare, so that it stands out.
constexpr float ResourceClearance = 2.6f;
// One noise unit spans 8 world units, which sets the size of the bare patches.
constexpr float GapFrequency = 1 / 8.0f;

// Both ends belong to the range.
bool IsWithin(Vector2 range, float value) { return value >= range.x && value <= range.y; }

/// Instances that will become one mesh.
class Batch {
 public:
    bool IsEmpty() const { return _instances.empty(); }
    // Keeps a pointer to the mesh data, so the mesh must live until Build. Tinted colours are
    // appended in instance order and keep their alpha: a red of 0.5 with a tint of 0.8 becomes
    // 0.4.
    void Add(const Mesh& mesh, const Matrix& transform, Color tint) {
        _instances.push_back({&mesh.Data(), transform});
        for (const Color color : mesh.Data().colors) {
            _colors.push_back({color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a});
        }
    }
    // Replaces the merged colours with the tinted ones, which must match the merged vertices one
    // for one. It moves the colours out, so a batch is built once.
    MeshPtr Build() {
        MeshData merged = Merge(_instances);
        merged.colors = std::move(_colors);
        return std::make_shared<Mesh>(std::move(merged));
    }

 private:
    std::vector<MeshInstance> _instances;
    std::vector<Color> _colors;
};

class Scatterer {
 public:
    // The same location seed gives the same scenery, while inverting its bits keeps this
    // generator's seed different from the plain one. The boxes to keep clear are collected here
    // once, so the resources must already exist.
    explicit Scatterer(const LocationController& location)
        : _terrain(location.Terrain()),
          _description(location.Location().Description()),
          _random(~static_cast<uint64_t>(location.Location().Seed())),
          _keepClear(location.Objects().ResourceCheckerBounds()) {
        for (const auto& resource : location.Objects().Resources()) {
            _keepClear.push_back(Box::Around(resource->Transform()->Position(), Vector3(ResourceClearance)));
        }
    }

    /// `gapOffset` gives each layer its own patches.
    void Fill(Batch& batch, const SceneryScatter::Layer& layer, const LocationChunk& chunk, float gapOffset) {
        // A chunk scale of 40 with a spacing of 4 gives a resolution of 10. The minimum of 1 keeps
        // a spacing wider than the chunk from giving 0.
        const int resolution = std::max(RoundToInt(_description.ChunkScale() / layer.spacing), 1);
        for (const Vector3 cell : _terrain.CellCenters(resolution)) {
            // Drawn for rejected points too: felling a tree must not reshuffle the next visit's scenery.
            Random random(_random.Bits());
            // The offset is at most 0.45 of the spacing, 1.8 for a spacing of 4, so a point stays
            // within its own cell, which reaches 2 from its centre.
            const Vector2 jitter = random.InsideUnitCircle() * (layer.spacing * 0.45f);
            const Vector3 local = cell + Vector3(jitter.x, 0, jitter.y);
            // The tests need the world position, while the instance keeps the local one because
            // the mesh hangs below the chunk. Skipping here leaves later points unchanged, as each
            // has its own generator.
            if (!IsFree(layer, chunk.Center() + local, gapOffset)) continue;

            const Mesh& mesh = *random.Pick(layer.meshes);
            const float yaw = random.Float(layer.yaw.x, layer.yaw.y);
            const float scale = random.Float(layer.scale.x, layer.scale.y);
            // Blends the first and last tint; a single tint serves as both.
            batch.Add(mesh, TransformMatrix(local, FromEuler({0, yaw, 0}), Vector3(scale)),
                      Lerp(layer.tints.front(), layer.tints.back(), random.Float(0, 1)));
        }
    }

 private:
    bool IsFree(const SceneryScatter::Layer& layer, Vector3 point, float gapOffset) const {
        // The larger of the two axis distances decides. With borders at 50, the point (30, 45)
        // gives max(-20, -5) = -5, inside; (60, 0) gives 10, outside.
        const float beyondEdge = std::max(std::abs(point.x) - _description.MaxBorderX(),
                                          std::abs(point.z) - _description.MaxBorderZ());
        // Perlin noise rarely leaves 0.25 to 0.75.
        const float patch = PerlinNoise(point.x * GapFrequency + gapOffset, point.z * GapFrequency);
        // Stretches 0.25 to 0.75 onto 0 to 1, so `gaps` is roughly a share of the ground. With
        // gaps at 0.3, noise below 0.4 is rejected; with 0, none is.
        return IsWithin(layer.band, beyondEdge) && Clamp01(patch * 2 - 0.5f) >= layer.gaps &&
               std::ranges::none_of(_keepClear, [&](const Box& box) { return box.Contains(point); }) &&
               layer.Accepts(_terrain.NoiseAt(point));
    }

    LocationTerrain& _terrain;
    const LocationDescription& _description;
    Random _random;
    std::vector<Box> _keepClear;
};

}  // namespace

void SceneryScatter::Layer::Read(Fields& fields) {
    fields.Need("meshes", meshes);
    fields.Need("tints", tints);
    fields.Get("spacing", spacing);
    fields.Get("scale", scale);
    fields.Get("yaw", yaw);
    fields.Get("band", band);
    fields.Get("gaps", gaps);
    fields.Get("noiseA", noiseA);
    fields.Get("noiseB", noiseB);
    fields.Get("noiseC", noiseC);
}

bool SceneryScatter::Layer::Accepts(const NoiseValues& noise) const {
    return IsWithin(noiseA, noise.a) && IsWithin(noiseB, noise.b) && IsWithin(noiseC, noise.c);
}

void SceneryScatter::Read(Fields& fields) {
    fields.Need("borderMaterial", BorderMaterial);
    fields.Need("coverMaterial", CoverMaterial);
    fields.Get("layers", Layers);
    fields.Get("grassless", Grassless);
}

void SceneryScatter::OnStart() {
    const auto* location = Object()->FindAbove<LocationController>();
    // Without a location above it or a border material, the component does nothing.
    if (!location || !BorderMaterial) return;
    // The template reader has reported what these lack.
    std::erase_if(Layers, [](const Layer& it) {
        // Fill takes the first and last tint and dereferences a picked mesh, so a layer lacking
        // either, or holding a null mesh, is removed. Later layers move up and take the gap offset
        // of their new index.
        return it.tints.empty() || it.meshes.empty() || std::ranges::count(it.meshes, nullptr) > 0;
    });
    // Works on a copy, so the border uniforms do not end up in the template's material.
    const auto borderMaterial = std::make_shared<Material>(*BorderMaterial);
    location->Terrain().SetBorderUniforms(*borderMaterial);

    Scatterer scatterer(*location);
    for (const LocationChunk& chunk : location->Terrain().Chunks()) {
        // Lowers the grass before the batch is looked at, so it also happens in chunks that get no
        // scenery.
        for (const Rect& zone : Grassless) chunk.FlexGrass(zone, true);
        Batch batch;
        for (size_t i = 0; i < Layers.size(); ++i)
            scatterer.Fill(batch, Layers[i], chunk, 7.3f * static_cast<float>(i));
        if (batch.IsEmpty()) continue;
        // Ground cover casts no shadow, which sets it apart from what can be picked up.
        const SceneObject& object =
            chunk.IsBorder
                ? ProceduralHelper::CreateEmptyObject(*chunk.Obj, borderMaterial, "Scenery", "NotMirrored")
                : ProceduralHelper::CreateEmptyObject(*chunk.Obj, CoverMaterial, "Scenery", "ShadowReciever");
        object.Find<MeshRenderer>()->SetMesh(batch.Build());
    }
}

}  // namespace game
