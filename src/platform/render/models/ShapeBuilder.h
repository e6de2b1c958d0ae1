#pragma once

#include "platform/base/Vector.h"
#include "platform/base/random/Random.h"
#include "platform/render/Mesh.h"

#include <vector>

namespace platform {

/// One cross-section of a tube.
struct Ring {
    Vector3 center{0, 0, 0};
    Vector2 radius{0, 0};  ///< sideways, and the other way; both zero: the tube ends in a point
    float twist = 0;       ///< degrees about the way that the tube takes
    Color color;           ///< above, and of an upright tube in front
    Color other;           ///< below and behind
    BoneWeights weights;
};

/// Builds low shapes out of few numbers. Vertices are shared, since shaders take the flat look from the
/// triangles themselves; fronts face outwards.
class ShapeBuilder {
 public:
    /// Where the next shapes stand. A mirrored placement keeps fronts in front.
    void SetTransform(const Matrix& transform) { _transform = transform; }
    /// Moves each vertex of the next shapes by up to this part of its radius; the same seed moves it alike.
    void SetJitter(float part, int seed);

    /// Joins the rings with `corners` sides. Ends that are no points are closed.
    void Tube(const std::vector<Ring>& rings, int corners);
    /// Corners in the order in which the front shows them, clockwise.
    void Face(const std::vector<Vector3>& corners, Color color, BoneWeights weights);

    void Blade(Vector3 foot, Vector3 tip, float width, Color footColor, Color tipColor, BoneWeights weights);
    /// A shape that was built before.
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
