#pragma once

#include "platform/base/Vector.h"
#include "platform/render/VertexBuffer.h"

#include <memory>
#include <vector>

namespace platform {

/// Four-cornered pieces that turn towards a camera, made anew for each drawing: particles, lines.
class FacingPieces {
 public:
    struct Corner {
        Vector3 position;
        Vector2 uv;
        Color color;
    };

    void Clear() { _corners.clear(); }
    /// Lower left, upper left, upper right, lower right.
    void Add(const Corner& a, const Corner& b, const Corner& c, const Corner& d);
    bool IsEmpty() const { return _corners.empty(); }
    /// Sends them to the graphics card.
    const VertexBuffer& Upload();

 private:
    std::vector<Corner> _corners;
    std::unique_ptr<VertexBuffer> _buffer;
    int _window = 0;
};

}  // namespace platform
