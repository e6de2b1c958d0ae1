#pragma once

#include "platform/base/Vector.h"
#include "platform/render/VertexBuffer.h"

#include <memory>
#include <vector>

namespace platform {

/// A dynamic batch of world-space quads, refilled for each camera: particles, lines, trails.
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
    const VertexBuffer& Upload();

 private:
    std::vector<Vertex> _vertices;
    std::unique_ptr<VertexBuffer> _buffer;
    int _context = 0;
};

}  // namespace platform
