#pragma once

#include "platform/base/Vector.h"
#include "platform/render/DrawingState.h"

#include <cstdint>
#include <span>
#include <vector>

namespace platform {

/// What a vertex may carry; shaders read each part by the same name in small letters. A part that the
/// vertices lack reads as zeros, a missing colour as white, a missing place as none.
enum class VertexPart { Position, Normal, Uv, Color, Light, Bones, Weights, Place0, Place1, Place2 };

/// How the numbers of a part are stored.
enum class VertexNumber {
    Float,
    Half,
    Byte,   ///< 0 to 255, read as 0 to 1
    Index,  ///< 0 to 255, read as it is
};

struct VertexField {
    VertexPart part;
    VertexNumber number;
    int count;   ///< 1 to 4 numbers
    int offset;  ///< bytes from the start of the vertex
};

/// The three upper rows of a placement, as shaders take them.
struct PlacementRows {
    Vector4 rows[3]{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}};
    PlacementRows() = default;
    explicit PlacementRows(const Matrix& placement);
};

/// Triangles on the graphics card, in any layout of vertices. Filling it anew every frame is fine.
class VertexBuffer {
 public:
    VertexBuffer(std::vector<VertexField> layout, int vertexSize);

    template <class Vertex>
    void SetVertices(std::span<const Vertex> vertices) {
        SetVertices(vertices.data(), vertices.size_bytes());
    }
    void SetVertices(const void* data, size_t bytes);
    /// Three for each triangle, clockwise as seen from its front.
    void SetTriangles(std::span<const uint32_t> indices);
    int IndexCount() const { return _indexCount; }

    /// Draws with the pass that a material has set, see `Material::Use`.
    void Draw() const { Draw(0, _indexCount); }
    void Draw(int firstIndex, int indexCount) const;
    /// Draws the same triangles once for each placement: `count` of them, from `first` on, in a buffer of the
    /// driver that holds PlacementRows.
    void DrawPlaced(int firstIndex, int indexCount, unsigned placements, int first, int count) const;

    /// What the driver reads where vertices lack a part. The window calls it.
    static void SetAbsentValues();

 private:
    DriverObject _vertexArray;
    DriverObject _vertices;
    DriverObject _indices;
    int _indexCount = 0;
    mutable bool _placed = false;
};

}  // namespace platform
