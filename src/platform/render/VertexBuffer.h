#pragma once

#include "platform/base/Vector.h"
#include "platform/render/GlStateCache.h"

#include <cstdint>
#include <span>
#include <vector>

namespace platform {

/// Shaders read each attribute by its name in lower case. A missing one reads as zero; a missing colour as
/// white and a missing model matrix as the identity.
enum class VertexAttribute { Position, Normal, Uv, Color, Light, Bones, Weights, Model0, Model1, Model2 };

enum class AttributeType {
    Float,
    Half,
    Byte,   ///< normalised to 0..1
    Index,  ///< byte, not normalised
};

struct AttributeLayout {
    VertexAttribute attribute;
    AttributeType type;
    int count;   ///< 1 to 4 components
    int offset;  ///< bytes from the start of the vertex
};

/// The upper three rows of an affine matrix, for instancing and skinning.
struct TransformRows {
    Vector4 rows[3]{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}};
    TransformRows() = default;
    explicit TransformRows(const Matrix& transform);
};

/// Vertex and index buffer with their vertex array object. May be refilled every frame.
class VertexBuffer {
 public:
    VertexBuffer(std::vector<AttributeLayout> layout, int vertexSize);

    template <class Vertex>
    void SetVertices(std::span<const Vertex> vertices) {
        SetVertices(vertices.data(), vertices.size_bytes());
    }
    void SetVertices(const void* data, size_t bytes);
    /// Triangle list, with clockwise front faces.
    void SetIndices(std::span<const uint32_t> indices);
    int IndexCount() const { return _indexCount; }

    /// Call `Material::Use` first.
    void Draw() const { Draw(0, _indexCount); }
    void Draw(int firstIndex, int indexCount) const;
    /// Draws `count` instances, starting at `first` in a GL buffer of TransformRows.
    void DrawInstanced(int firstIndex, int indexCount, unsigned instances, int first, int count) const;

    /// Sets the values of disabled attributes; called once per GL context.
    static void SetDefaultAttributes();

 private:
    GlObject _vertexArray;
    GlObject _vertices;
    GlObject _indices;
    int _indexCount = 0;
    mutable bool _instanced = false;
};

}  // namespace platform
