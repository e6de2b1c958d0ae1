#pragma once

#include "platform/base/Vector.h"
#include "platform/ui/paint/Coverage.h"
#include "platform/ui/paint/Quad.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace platform {

class Material;
class Texture;
class VertexBuffer;

/// What a canvas painted last, ready to be drawn again and again. The canvas owns it and fills it with a
/// Painter whenever something on it looks different.
class CanvasMesh {
 public:
    CanvasMesh();
    ~CanvasMesh();
    CanvasMesh(const CanvasMesh&) = delete;
    CanvasMesh& operator=(const CanvasMesh&) = delete;

    /// True when the canvas has to paint again though nothing on it changed.
    bool IsStale() const;

    /// In the world, things in front of the canvas hide it.
    enum class Depth { Ignored, Tested };
    /// Draws into the present target. The matrix leads from the space of the canvas to the screen.
    void Draw(const Matrix& canvasToClip, Depth depth = Depth::Ignored, size_t firstBatch = 0,
              size_t endBatch = SIZE_MAX);
    /// Later quads join no earlier batch, so that something else can be drawn in between. Returns the index
    /// of the next batch.
    size_t BreakBatches() { return _firstOpen = _used; }

    size_t DrawCalls() const { return _used; }
    size_t Quads() const;

 private:
    friend class Painter;

    /// What quads must have in common to share a draw call.
    struct BatchKey {
        std::shared_ptr<Material> material;  // none: the usual one
        std::shared_ptr<Texture> texture;    // none: the atlas
        bool isFlat = false;                 // of one colour, which costs a fraction of a textured pixel
        friend bool operator==(const BatchKey&, const BatchKey&) = default;
    };
    struct Batch {
        BatchKey key;
        std::vector<Quad> quads;
        Coverage coverage;
    };

    void Begin();
    void Add(const BatchKey& key, const Quad& quad);
    Batch* FindBatch(const BatchKey& key, const Coverage::Area& area);
    Batch& NewBatch(const BatchKey& key);
    void Upload();

    std::vector<Batch> _batches;  // the first `_used`; the others wait with their memory for the next time
    size_t _used = 0;
    size_t _firstOpen = 0;  // earlier batches take no more quads
    std::shared_ptr<Texture> _atlas;
    int _atlasGeneration = -1;
    bool _changed = true;
    size_t _indexedQuads = 0;
    std::unique_ptr<VertexBuffer> _buffer;
};

}  // namespace platform
