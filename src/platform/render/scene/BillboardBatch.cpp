/*
 * Gathers quads on the CPU and uploads them as indexed triangles. Upload does not empty the batch,
 * so Clear has to precede each refill.
 */
#include "platform/render/scene/BillboardBatch.h"

#include <cstddef>

namespace platform {

void BillboardBatch::Add(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d) {
    _vertices.insert(_vertices.end(), {a, b, c, d});
}

const VertexBuffer& BillboardBatch::Upload() {
    // Buffers belong to a GL context, so a new context needs a new buffer with the same vertex
    // layout.
    if (_context != GlStateCache::ContextId()) {
        _context = GlStateCache::ContextId();
        _buffer = std::make_unique<VertexBuffer>(
            std::vector<AttributeLayout>{
                {VertexAttribute::Position, AttributeType::Float, 3, int(offsetof(Vertex, position))},
                {VertexAttribute::Uv, AttributeType::Float, 2, int(offsetof(Vertex, uv))},
                {VertexAttribute::Color, AttributeType::Float, 4, int(offsetof(Vertex, color))},
            },
            int(sizeof(Vertex)));
    }
    std::vector<uint32_t> triangles;
    triangles.reserve(_vertices.size() / 4 * 6);
    for (uint32_t first = 0; first < _vertices.size(); first += 4) {
        // Both triangles share the diagonal from first to third corner; the second quad gets 4 5 6
        // and 4 6 7.
        for (const uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u}) triangles.push_back(first + corner);
    }
    _buffer->SetVertices(std::span<const Vertex>(_vertices));
    _buffer->SetIndices(triangles);
    return *_buffer;
}

}  // namespace platform
