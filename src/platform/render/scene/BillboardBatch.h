#pragma once

#include "platform/base/Vector.h"
#include "platform/render/VertexBuffer.h"

#include <memory>
#include <vector>

namespace platform {

/// Four-cornered pieces that turn towards a camera, made anew for each drawing: particles, lines.
class BillboardBatch {
 public:
    struct Vertex {
        Vector3 position;
        Vector2 uv;
        Color color;
    };

    void Clear() { _vertices.clear(); }
    /// Lower left, upper left, upper right, lower right.
    void Add(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d);
    bool IsEmpty() const { return _vertices.empty(); }
    /// Sends them to the graphics card.
    const VertexBuffer& Upload();

 private:
    std::vector<Vertex> _vertices;
    std::unique_ptr<VertexBuffer> _buffer;
    int _context = 0;
};

}  // namespace platform
