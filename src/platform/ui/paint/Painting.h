#pragma once

#include "platform/base/Vector.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace platform {

class Material;
class Texture;
class VertexBuffer;

/// What a canvas painted last, ready to be drawn again and again. The canvas owns it and fills it with a
/// Painter whenever something on it looks different.
class Painting {
 public:
    Painting();
    ~Painting();
    Painting(const Painting&) = delete;
    Painting& operator=(const Painting&) = delete;

    /// True when the canvas has to paint again though nothing on it changed.
    bool IsStale() const;

    /// In the world, things in front of the canvas hide it.
    enum class Depth { Ignored, Tested };
    /// Draws into the present target. The matrix leads from the space of the canvas to the screen.
    void Draw(const Matrix& canvasToClip, Depth depth = Depth::Ignored);

    size_t DrawCalls() const { return _batches.size(); }
    int Quads() const { return static_cast<int>(_vertices.size() / 4); }

 private:
    friend class Painter;

    struct Vertex {
        Vector3 position;
        Vector2 uv;
        uint32_t color;
    };
    /// Quads that share a draw call.
    struct Batch {
        std::shared_ptr<Material> material;  // none: the usual one
        std::shared_ptr<Texture> texture;    // none: the atlas
        int first, count;
    };

    void Upload();

    std::vector<Vertex> _vertices;  // four for each quad
    std::vector<Batch> _batches;
    std::shared_ptr<Texture> _atlas;
    int _atlasGeneration = -1;
    bool _changed = true;
    int _indexedQuads = 0;
    std::unique_ptr<VertexBuffer> _buffer;
};

}  // namespace platform
