/*
 * Collects quads on the CPU and uploads them as one indexed triangle list. Clear and Add fill the
 * corners, then Upload sends them all; the buffer it returns is reused by the next Upload.
 */
#include "platform/render/scene/FacingPieces.h"

#include <cstddef>

namespace platform {

void FacingPieces::Add(const Corner& a, const Corner& b, const Corner& c, const Corner& d) {
    _corners.insert(_corners.end(), {a, b, c, d});
}

const VertexBuffer& FacingPieces::Upload() {
    // The buffer belongs to one window's drawing context.
    if (_window != DrawingState::WindowNumber()) {
        _window = DrawingState::WindowNumber();
        _buffer = std::make_unique<VertexBuffer>(
            std::vector<VertexField>{
                {VertexPart::Position, VertexNumber::Float, 3, int(offsetof(Corner, position))},
                {VertexPart::Uv, VertexNumber::Float, 2, int(offsetof(Corner, uv))},
                {VertexPart::Color, VertexNumber::Float, 4, int(offsetof(Corner, color))},
            },
            int(sizeof(Corner)));
    }
    std::vector<uint32_t> triangles;
    triangles.reserve(_corners.size() / 4 * 6);
    for (uint32_t first = 0; first < _corners.size(); first += 4) {
        // Two triangles share the diagonal: the second piece gives 4 5 6 and 4 6 7.
        for (const uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u}) triangles.push_back(first + corner);
    }
    _buffer->SetVertices(std::span<const Corner>(_corners));
    _buffer->SetTriangles(triangles);
    return *_buffer;
}

}  // namespace platform
