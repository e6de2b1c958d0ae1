/*
 * Describes a vertex layout to GL once, then refills and draws its buffers. The constructor
 * records buffers and attributes in the vertex array; later uploads replace the contents but keep
 * the buffer names, so the recorded state stays valid. Draw and DrawInstanced share a flag that
 * says whether the model attributes are enabled, and switch them only when the kind of draw
 * changes. Attributes that are disabled read the constants from SetDefaultAttributes.
 */
#include "platform/render/VertexBuffer.h"

#include <epoxy/gl.h>
#include <glm/gtc/matrix_access.hpp>

namespace platform {
namespace {

GLuint Slot(VertexAttribute attribute) { return GLuint(attribute); }
// The enumerator value is the attribute index, and the loops below add a row number to it, so
// Model0, Model1 and Model2 must stay consecutive.
constexpr GLuint FirstModelSlot = GLuint(VertexAttribute::Model0);
constexpr GLsizei InstanceSize = sizeof(TransformRows);

GLenum TypeOf(AttributeType type) {
    switch (type) {
        case AttributeType::Float:
            return GL_FLOAT;
        case AttributeType::Half:
            return GL_HALF_FLOAT;
        default:
            return GL_UNSIGNED_BYTE;
    }
}

// GL takes offsets into a bound buffer as pointers.
const void* Offset(size_t bytes) { return reinterpret_cast<const void*>(bytes); }

}  // namespace

TransformRows::TransformRows(const Matrix& transform) {
    // The matrix is stored by columns, so each row has to be gathered. The fourth row of an affine
    // matrix is 0 0 0 1 and can be dropped.
    for (int i = 0; i < 3; ++i) rows[i] = glm::row(transform, i);
}

VertexBuffer::VertexBuffer(std::vector<AttributeLayout> layout, int vertexSize)
    : _vertexArray(GlObject::Kind::VertexArray),
      _vertices(GlObject::Kind::Buffer),
      _indices(GlObject::Kind::Buffer) {
    GlStateCache::BindVertexArray(_vertexArray.Name());
    glBindBuffer(GL_ARRAY_BUFFER, _vertices.Name());
    // This binding is recorded in the vertex array, so the array must be bound first.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indices.Name());
    for (const AttributeLayout& field : layout) {
        glEnableVertexAttribArray(Slot(field.attribute));
        // The call captures the buffer bound to GL_ARRAY_BUFFER at this moment. Only Byte is
        // normalised: 255 reads as 1.0, but as 255.0 for Index.
        glVertexAttribPointer(Slot(field.attribute), field.count, TypeOf(field.type),
                              field.type == AttributeType::Byte, vertexSize, Offset(size_t(field.offset)));
    }
}

void VertexBuffer::SetVertices(const void* data, size_t bytes) {
    const DriverTimer timed;
    glBindBuffer(GL_ARRAY_BUFFER, _vertices.Name());
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(bytes), data, GL_DYNAMIC_DRAW);
}

void VertexBuffer::SetIndices(std::span<const uint32_t> indices) {
    const DriverTimer timed;
    GlStateCache::BindVertexArray(_vertexArray.Name());  // the index binding is vertex array state
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size_bytes()), indices.data(), GL_DYNAMIC_DRAW);
    _indexCount = int(indices.size());
}

void VertexBuffer::Draw(int firstIndex, int indexCount) const {
    if (indexCount == 0) return;
    const DriverTimer timed;
    GlStateCache::BindVertexArray(_vertexArray.Name());
    // Left enabled, the model attributes would still be fetched from the last instance buffer
    // instead of reading the identity constants.
    if (_instanced) {
        for (GLuint row = 0; row < 3; ++row) glDisableVertexAttribArray(FirstModelSlot + row);
        _instanced = false;
    }
    glDrawElements(GL_TRIANGLES, indexCount, GL_UNSIGNED_INT, Offset(size_t(firstIndex) * sizeof(uint32_t)));
    GlStateCache::CountDraw(indexCount / 3);
}

void VertexBuffer::DrawInstanced(int firstIndex, int indexCount, unsigned instances, int first,
                                 int count) const {
    if (indexCount == 0 || count == 0) return;
    const DriverTimer timed;
    GlStateCache::BindVertexArray(_vertexArray.Name());
    glBindBuffer(GL_ARRAY_BUFFER, instances);
    for (GLuint row = 0; row < 3; ++row) {
        // Enabling and divisor persist in the vertex array, so consecutive instanced draws skip
        // them. Divisor 1 advances the attribute once per instance rather than per vertex.
        if (!_instanced) {
            glEnableVertexAttribArray(FirstModelSlot + row);
            glVertexAttribDivisor(FirstModelSlot + row, 1);
        }
        // Set on each call, as the buffer and the first instance may differ. An instance takes 48
        // bytes, so row 1 of instance 2 starts at 2 * 48 + 16 = 112.
        glVertexAttribPointer(FirstModelSlot + row, 4, GL_FLOAT, GL_FALSE, InstanceSize,
                              Offset(size_t(first) * InstanceSize + row * sizeof(Vector4)));
    }
    _instanced = true;
    glDrawElementsInstanced(GL_TRIANGLES, indexCount, GL_UNSIGNED_INT,
                            Offset(size_t(firstIndex) * sizeof(uint32_t)), count);
    GlStateCache::CountDraw(long(indexCount) / 3 * count);
}

// These constants belong to the context, not to a vertex array, so one call serves all buffers.
void VertexBuffer::SetDefaultAttributes() {
    for (const VertexAttribute attribute :
         {VertexAttribute::Position, VertexAttribute::Normal, VertexAttribute::Uv, VertexAttribute::Light,
          VertexAttribute::Bones, VertexAttribute::Weights}) {
        glVertexAttrib4f(Slot(attribute), 0, 0, 0, 0);
    }
    glVertexAttrib4f(Slot(VertexAttribute::Color), 1, 1, 1, 1);
    glVertexAttrib4f(Slot(VertexAttribute::Model0), 1, 0, 0, 0);
    glVertexAttrib4f(Slot(VertexAttribute::Model1), 0, 1, 0, 0);
    glVertexAttrib4f(Slot(VertexAttribute::Model2), 0, 0, 1, 0);
}

}  // namespace platform
