#pragma once

#include "platform/base/Vector.h"
#include "platform/render/GlStateCache.h"

#include <cstdint>
#include <span>
#include <vector>

namespace platform {

/// What a vertex may carry; shaders read each part by the same name in small letters. A part that the
/// vertices lack reads as zeros, a missing colour as white, a missing place as none.
enum class VertexAttribute { Position, Normal, Uv, Color, Light, Bones, Weights, Model0, Model1, Model2 };

/// How the numbers of a part are stored.
enum class AttributeType {
    Float,
    Half,
    Byte,   ///< 0 to 255, read as 0 to 1
    Index,  ///< 0 to 255, read as it is
};

struct AttributeLayout {
    VertexAttribute attribute;
    AttributeType type;
    int count;   ///< 1 to 4 numbers
    int offset;  ///< bytes from the start of the vertex
};

/// The three upper rows of a placement, as shaders take them.
struct TransformRows {
    Vector4 rows[3]{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}};
    TransformRows() = default;
    explicit TransformRows(const Matrix& transform);
};

/// Triangles on the graphics card, in any layout of vertices. Filling it anew every frame is fine.
class VertexBuffer {
 public:
    VertexBuffer(std::vector<AttributeLayout> layout, int vertexSize);

    template <class Vertex>
    void SetVertices(std::span<const Vertex> vertices) {
        SetVertices(vertices.data(), vertices.size_bytes());
    }
    void SetVertices(const void* data, size_t bytes);
    /// Three for each triangle, clockwise as seen from its front.
    void SetIndices(std::span<const uint32_t> indices);
    int IndexCount() const { return _indexCount; }

    /// Draws with the pass that a material has set, see `Material::Use`.
    void Draw() const { Draw(0, _indexCount); }
    void Draw(int firstIndex, int indexCount) const;
    /// Draws the same triangles once for each placement: `count` of them, from `first` on, in a buffer of the
    /// driver that holds TransformRows.
    void DrawInstanced(int firstIndex, int indexCount, unsigned instances, int first, int count) const;

    /// What the driver reads where vertices lack a part. The window calls it.
    static void SetDefaultAttributes();

 private:
    GlObject _vertexArray;
    GlObject _vertices;
    GlObject _indices;
    int _indexCount = 0;
    mutable bool _instanced = false;
};

}  // namespace platform
