#pragma once

#include "platform/base/Vector.h"
#include "platform/base/random/Random.h"
#include "platform/render/Mesh.h"

#include <vector>

namespace platform {

/// One cross-section of a tube.
struct Ring {
    Vector3 center{0, 0, 0};
    Vector2 radius{0, 0};  ///< across and up; zero makes a tip
    float twist = 0;       ///< degrees about the tangent
    Color color;           ///< top, or front of an upright tube
    Color other;           ///< underside, or back
    BoneWeights weights;
};

/// Builds low-poly meshes from primitives, with outward front faces. Vertices are shared, since flat shading
/// happens in the fragment shader.
class ShapeBuilder {
 public:
    /// Transform of the following shapes; a mirroring one flips their winding.
    void SetTransform(const Matrix& transform) { _transform = transform; }
    /// Displaces the vertices of the following tubes by up to this fraction of their radius,
    /// deterministically.
    void SetJitter(float part, int seed);

    /// Lofts the rings with `corners` sides and caps the open ends.
    void Tube(const std::vector<Ring>& rings, int corners);
    /// A convex polygon, clockwise from the front.
    void Face(const std::vector<Vector3>& corners, Color color, BoneWeights weights);

    void Blade(Vector3 foot, Vector3 tip, float width, Color footColor, Color tipColor, BoneWeights weights);
    /// Appends an existing mesh.
    void Add(const MeshData& mesh);

    MeshData Take();

 private:
    uint32_t Add(Vector3 position, Color color, BoneWeights weights);
    void Triangle(uint32_t a, uint32_t b, uint32_t c);

    MeshData _mesh;
    Matrix _transform{1};
    float _jitter = 0;
    Random _random{0};
};

}  // namespace platform
