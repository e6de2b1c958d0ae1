#include "platform/render/VertexBuffer.h"

#include <epoxy/gl.h>
#include <glm/gtc/matrix_access.hpp>

namespace platform {
namespace {

GLuint Slot(VertexPart part) { return GLuint(part); }
constexpr GLuint FirstPlaceSlot = GLuint(VertexPart::Place0);
constexpr GLsizei PlacementSize = sizeof(PlacementRows);

GLenum TypeOf(VertexNumber number) {
    switch (number) {
        case VertexNumber::Float:
            return GL_FLOAT;
        case VertexNumber::Half:
            return GL_HALF_FLOAT;
        default:
            return GL_UNSIGNED_BYTE;
    }
}

const void* Offset(size_t bytes) { return reinterpret_cast<const void*>(bytes); }

}  // namespace

PlacementRows::PlacementRows(const Matrix& placement) {
    for (int i = 0; i < 3; ++i) rows[i] = glm::row(placement, i);
}

VertexBuffer::VertexBuffer(std::vector<VertexField> layout, int vertexSize)
    : _vertexArray(DriverObject::Kind::VertexArray),
      _vertices(DriverObject::Kind::Buffer),
      _indices(DriverObject::Kind::Buffer) {
    DrawingState::UseVertices(_vertexArray.Name());
    glBindBuffer(GL_ARRAY_BUFFER, _vertices.Name());
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indices.Name());
    for (const VertexField& field : layout) {
        glEnableVertexAttribArray(Slot(field.part));
        glVertexAttribPointer(Slot(field.part), field.count, TypeOf(field.number),
                              field.number == VertexNumber::Byte, vertexSize, Offset(size_t(field.offset)));
    }
}

void VertexBuffer::SetVertices(const void* data, size_t bytes) {
    const DriverTime timed;
    glBindBuffer(GL_ARRAY_BUFFER, _vertices.Name());
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(bytes), data, GL_DYNAMIC_DRAW);
}

void VertexBuffer::SetTriangles(std::span<const uint32_t> indices) {
    const DriverTime timed;
    DrawingState::UseVertices(_vertexArray.Name());  // the index buffer belongs to it
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size_bytes()), indices.data(), GL_DYNAMIC_DRAW);
    _indexCount = int(indices.size());
}

void VertexBuffer::Draw(int firstIndex, int indexCount) const {
    if (indexCount == 0) return;
    const DriverTime timed;
    DrawingState::UseVertices(_vertexArray.Name());
    if (_placed) {
        for (GLuint row = 0; row < 3; ++row) glDisableVertexAttribArray(FirstPlaceSlot + row);
        _placed = false;
    }
    glDrawElements(GL_TRIANGLES, indexCount, GL_UNSIGNED_INT, Offset(size_t(firstIndex) * sizeof(uint32_t)));
    DrawingState::CountDraw(indexCount / 3);
}

void VertexBuffer::DrawPlaced(int firstIndex, int indexCount, unsigned placements, int first,
                              int count) const {
    if (indexCount == 0 || count == 0) return;
    const DriverTime timed;
    DrawingState::UseVertices(_vertexArray.Name());
    glBindBuffer(GL_ARRAY_BUFFER, placements);
    for (GLuint row = 0; row < 3; ++row) {
        if (!_placed) {
            glEnableVertexAttribArray(FirstPlaceSlot + row);
            glVertexAttribDivisor(FirstPlaceSlot + row, 1);
        }
        glVertexAttribPointer(FirstPlaceSlot + row, 4, GL_FLOAT, GL_FALSE, PlacementSize,
                              Offset(size_t(first) * PlacementSize + row * sizeof(Vector4)));
    }
    _placed = true;
    glDrawElementsInstanced(GL_TRIANGLES, indexCount, GL_UNSIGNED_INT,
                            Offset(size_t(firstIndex) * sizeof(uint32_t)), count);
    DrawingState::CountDraw(long(indexCount) / 3 * count);
}

void VertexBuffer::SetAbsentValues() {
    for (const VertexPart part : {VertexPart::Position, VertexPart::Normal, VertexPart::Uv, VertexPart::Light,
                                  VertexPart::Bones, VertexPart::Weights}) {
        glVertexAttrib4f(Slot(part), 0, 0, 0, 0);
    }
    glVertexAttrib4f(Slot(VertexPart::Color), 1, 1, 1, 1);
    glVertexAttrib4f(Slot(VertexPart::Place0), 1, 0, 0, 0);
    glVertexAttrib4f(Slot(VertexPart::Place1), 0, 1, 0, 0);
    glVertexAttrib4f(Slot(VertexPart::Place2), 0, 0, 1, 0);
}

}  // namespace platform
