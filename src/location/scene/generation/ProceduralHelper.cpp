/*
 * Samples noise fields and builds the flat meshes of the generator. The constructor creates one
 * module per noise type, and the sampling methods only read them, each richer variant adding a
 * field to the result of the simpler one. The mesh builders are static and keep no state; they
 * return positions, normals, uvs and one triangle list whose indices depend on the order in which
 * vertices are appended.
 */
#include "location/scene/generation/ProceduralHelper.h"

#include "platform/base/random/Random.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/scene/Layers.h"
#include "platform/scene/World.h"

#include <cmath>

#include <libnoise/noise.h>

namespace game {
namespace {

constexpr Vector3 Up{0, 1, 0};

/// The corners are, from `first` on: bottom left, bottom right, top left, top right.
void AddQuad(std::vector<uint32_t>& triangles, uint32_t first) {
    // Both triangles share the diagonal and turn the same way. For `first` = 4 the indices are 4,
    // 6, 5 and 6, 7, 5.
    triangles.insert(triangles.end(), {first, first + 2, first + 1, first + 2, first + 3, first + 1});
}

}  // namespace

ProceduralHelper::ProceduralHelper() {
    for (size_t type = 0; type < _noiseDictionary.size(); ++type) {
        // The array index is the enum value, so a new noise type needs a larger array and its own
        // case in GetNoise; otherwise it would get ridged noise.
        _noiseDictionary[type] = GetNoise(static_cast<NoiseType>(type));
    }
}
// Defined here because the header only declares Module, and destroying the pointers needs the
// complete type.
ProceduralHelper::~ProceduralHelper() = default;

std::unique_ptr<noise::module::Module> ProceduralHelper::GetNoise(NoiseType type) {
    switch (type) {
        case NoiseType::Billow:
            return std::make_unique<noise::module::Billow>();
        case NoiseType::Checker:
            return std::make_unique<noise::module::Checkerboard>();
        case NoiseType::Perlin:
            return std::make_unique<noise::module::Perlin>();
        case NoiseType::Voronoi:
            return std::make_unique<noise::module::Voronoi>();
        default:
            return std::make_unique<noise::module::RidgedMulti>();
    }
}

float ProceduralHelper::Sample(NoiseType type, Vector3 position, const NoiseTransform& transform) const {
    // The shift is applied after scaling, so it is in noise units: x = 10 with scale 0.1 and shift
    // 5 samples at 6.
    const Vector3 point = position * transform.scale + transform.shift;
    return static_cast<float>(
        _noiseDictionary[static_cast<size_t>(type)]->GetValue(point.x, point.y, point.z));
}

float ProceduralHelper::GetRiggedValue(Vector3 position, const NoiseTransform& a) const {
    // Maps about -1 to 1 onto 0 to 1; a sample of 0 gives 0.5.
    return (Sample(NoiseType::RiggedMultifractal, position, a) + 1) * 0.5f;
}

NoiseValues ProceduralHelper::GetRiggedBillowValue(Vector3 position, const NoiseTransform& a,
                                                   const NoiseTransform& b) const {
    const float ridged = GetRiggedValue(position, a);
    // The factor fades billow noise out where the ridges are high. A billow sample of 0.5 becomes
    // 0.75, which leaves 0.6 at a ridged value of 0.2 but only 0.15 at 0.8.
    return {ridged, (Sample(NoiseType::Billow, position, b) + 1) * 0.5f * (1 - ridged)};
}

NoiseValues ProceduralHelper::GetRiggedBillowValue(Vector3 position, const NoiseTransform& a,
                                                   const NoiseTransform& b, const NoiseTransform& c) const {
    NoiseValues values = GetRiggedBillowValue(position, a, b);
    values.c = Sample(NoiseType::Perlin, position, c) * 4 + 4;
    return values;
}

MeshData ProceduralHelper::GeneratePlaneMesh(int resolution, float scale) {
    // A single vertex per side would make the uv division below divide by zero.
    if (resolution < 2) throw std::invalid_argument("a plane needs at least 2 vertices per side");
    const auto side = static_cast<uint32_t>(resolution);
    MeshData mesh;
    std::vector<uint32_t>& triangles = mesh.triangles.emplace_back();
    for (uint32_t row = 0; row < side; ++row) {
        for (uint32_t column = 0; column < side; ++column) {
            // With 3 vertices per side and scale 10, uv runs 0, 0.5, 1 and the positions -5, 0, 5.
            const Vector2 uv = Vector2(column, row) / static_cast<float>(side - 1);
            mesh.positions.emplace_back((uv.x - 0.5f) * scale, 0, (uv.y - 0.5f) * scale);
            mesh.uvs.push_back(uv);
            // Vertices of the last row and column start no cell, so 3 vertices per side give 2 x 2
            // cells and 8 triangles.
            if (row + 1 == side || column + 1 == side) continue;
            const uint32_t corner = column + row * side, above = corner + side;
            triangles.insert(triangles.end(), {above, corner + 1, corner, above, above + 1, corner + 1});
        }
    }
    mesh.normals.assign(mesh.positions.size(), Up);
    return mesh;
}

MeshData ProceduralHelper::GenerateQuadMesh(Vector3 center) {
    MeshData mesh;
    mesh.uvs = {{0, 0}, {1, 0}, {0, 1}, {1, 1}};
    // Positions follow the order of the uvs, which must be the corner order that AddQuad expects.
    for (const Vector2 uv : mesh.uvs) mesh.positions.push_back(center + Vector3(uv - 0.5f, 0));
    mesh.normals.assign(4, {0, 0, -1});
    AddQuad(mesh.triangles.emplace_back(), 0);
    return mesh;
}

MeshData ProceduralHelper::GenerateCircleMesh(float angle, float sectorsPerDegree, float radius) {
    // At least one sector, or the division below would fail and the fan be empty. An angle of 90
    // at 0.1 sectors per degree gives 9 sectors, with headings from -45 to 45 in steps of 10.
    const auto sectors = static_cast<uint32_t>(std::max(RoundToInt(angle * sectorsPerDegree), 1));
    MeshData mesh;
    std::vector<uint32_t>& triangles = mesh.triangles.emplace_back();
    mesh.positions.emplace_back(0, 0, 0);
    for (uint32_t k = 0; k <= sectors; ++k) {
        const float heading = -angle / 2 + static_cast<float>(k) * angle / static_cast<float>(sectors);
        mesh.positions.push_back(DirectionOf(heading) * radius);
        // The centre is vertex 0, so the rim point just added has index k + 1 and the one before
        // it k.
        if (k > 0) triangles.insert(triangles.end(), {0, k, k + 1});
    }
    // The uvs come from the position, not the radius: radius 1 just reaches the edges of the 0 to
    // 1 range, and a larger one goes beyond it.
    for (const Vector3 point : mesh.positions) mesh.uvs.push_back(Vector2(point.x, point.z) * 0.5f + 0.5f);
    mesh.normals.assign(mesh.positions.size(), Up);
    return mesh;
}

MeshData ProceduralHelper::GenerateGrassMesh(std::span<const GrassInfo> blades,
                                             std::span<const int32_t> tiling, Random& random) {
    // The tiling is checked only if there are blades, so a chunk without grass needs none.
    if (!blades.empty() && (tiling.size() < 2 || tiling[0] < 1 || tiling[1] < 1)) {
        throw std::invalid_argument("\"grass_atlas_tiling\" needs two positive numbers");
    }
    MeshData mesh;
    std::vector<uint32_t>& triangles = mesh.triangles.emplace_back();
    for (const GrassInfo& blade : blades) {
        // Must come before the corners are appended, while the vertex count is still the index of
        // the blade's first corner.
        AddQuad(triangles, static_cast<uint32_t>(mesh.positions.size()));
        const int column = random.Int(0, tiling[0]);
        const int row = random.Int(0, tiling[1]);
        const bool mirrored = random.Float(0, 1) <= 0.5f;
        for (const Vector2 corner : {Vector2(0, 0), Vector2(1, 0), Vector2(0, 1), Vector2(1, 1)}) {
            // The origin is the middle of the bottom edge, so rotation turns a blade about its
            // foot. Width 2 and height 3 span x from -1 to 1 and y from 0 to 3.
            const Vector3 offset((corner.x - 0.5f) * blade.Scale.x, corner.y * blade.Scale.y, 0);
            mesh.positions.push_back(blade.Position + blade.Rotation * offset);
            const Vector2 inCell(mirrored ? 1 - corner.x : corner.x, corner.y);
            // With 4 x 2 cells, column 3 and row 1, the bottom right corner gets (1, 0.5), or
            // (0.75, 0.5) when mirrored.
            mesh.uvs.push_back((Vector2(column, row) + inCell) / Vector2(tiling[0], tiling[1]));
            mesh.colors.push_back({corner.y, 1, 1, blade.IsBorder ? 1.0f : 0.0f});
        }
    }
    // The normals point up whatever the blade's rotation, not out of the quad.
    mesh.normals.assign(mesh.positions.size(), Up);
    return mesh;
}

SceneObject& ProceduralHelper::CreateEmptyObject(SceneObject& parent, MaterialPtr material, std::string name,
                                                 std::string_view layer) {
    SceneObject& object = *parent.GetWorld().Make(std::move(name), &parent);
    object.SetLayer(LayerByName(layer));
    object.Add<MeshRenderer>()->SetSharedMaterial(std::move(material));
    return object;
}

Vector3 DirectionOf(float heading) {
    // Heading 0 is +z and 90 is +x.
    const float radians = heading / DegreesPerRadian;
    return {std::sin(radians), 0, std::cos(radians)};
}

}  // namespace game
