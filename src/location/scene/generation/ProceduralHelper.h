#pragma once

#include "design/Namespace.h"
#include "platform/render/Material.h"
#include "platform/render/Mesh.h"

#include <array>
#include <memory>
#include <span>

namespace noise::module {
class Module;
}

namespace platform {
class Random;
class SceneObject;
}  // namespace platform

namespace game {

/// `RiggedMultifractal` is ridged multifractal noise.
enum class NoiseType { Billow, Checker, Perlin, RiggedMultifractal, Voronoi };

/// A noise field is sampled at position * scale + shift.
struct NoiseTransform {
    Vector3 shift;
    float scale;
};

/// The terrain noise at a point: A is ridged, about 0 to 1; B is billow noise that fills the valleys of A; C
/// is Perlin noise, about 0 to 8.
struct NoiseValues {
    float a = 0, b = 0, c = 0;
};

/// One grass billboard in the space of its chunk.
struct GrassInfo {
    Vector3 Position;
    Quaternion Rotation;
    Vector2 Scale;  // width, height
    bool IsBorder;
};

/// The noise modules (libnoise, default settings) and procedural meshes of the location generator.
class ProceduralHelper {
 public:
    ProceduralHelper();
    ~ProceduralHelper();

    static std::unique_ptr<noise::module::Module> GetNoise(NoiseType type);
    float GetRiggedValue(Vector3 position, const NoiseTransform& a) const;
    NoiseValues GetRiggedBillowValue(Vector3 position, const NoiseTransform& a,
                                     const NoiseTransform& b) const;
    NoiseValues GetRiggedBillowValue(Vector3 position, const NoiseTransform& a, const NoiseTransform& b,
                                     const NoiseTransform& c) const;

    /// A flat square grid around the origin, with `resolution` vertices per side.
    static MeshData GeneratePlaneMesh(int resolution, float scale);
    /// A unit quad that faces -z.
    static MeshData GenerateQuadMesh(Vector3 center);
    /// A flat sector of `angle` degrees, centred on +z.
    static MeshData GenerateCircleMesh(float angle, float sectorsPerDegree, float radius);
    /// One quad per blade, showing a random cell of an atlas of `tiling` (columns, rows). Vertex colours: red
    /// marks the tip, alpha the border.
    static MeshData GenerateGrassMesh(std::span<const GrassInfo> blades, std::span<const int32_t> tiling,
                                      Random& random);

    /// A child of `parent` with a MeshRenderer but no mesh. `material` may be null.
    static SceneObject& CreateEmptyObject(SceneObject& parent, MaterialPtr material, std::string name,
                                          std::string_view layer);

 private:
    float Sample(NoiseType type, Vector3 position, const NoiseTransform& transform) const;

    std::array<std::unique_ptr<noise::module::Module>, 5> _noiseDictionary;  // by NoiseType
};

/// The unit vector of a yaw in degrees.
Vector3 DirectionOf(float heading);

}  // namespace game
