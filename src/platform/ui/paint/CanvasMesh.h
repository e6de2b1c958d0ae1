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

/// The batched quads of a canvas and their vertex buffer. Owned by the Canvas, filled by a Painter.
class CanvasMesh {
 public:
    CanvasMesh();
    ~CanvasMesh();
    CanvasMesh(const CanvasMesh&) = delete;
    CanvasMesh& operator=(const CanvasMesh&) = delete;

    /// The atlas was reset, so the canvas must rebuild.
    bool IsStale() const;

    /// Canvases in the scene are depth-tested.
    enum class Depth { Ignored, Tested };
    /// Draws a range of batches into the current render target.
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
        std::shared_ptr<Material> material;  // null: the default
        std::shared_ptr<Texture> texture;    // null: the atlas
        bool isFlat = false;                 // untextured, which is much cheaper per pixel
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

    std::vector<Batch> _batches;  // the first `_used` are live; the rest keep their capacity
    size_t _used = 0;
    size_t _firstOpen = 0;  // earlier batches take no more quads
    std::shared_ptr<Texture> _atlas;
    int _atlasGeneration = -1;
    bool _changed = true;
    size_t _indexedQuads = 0;
    std::unique_ptr<VertexBuffer> _buffer;
};

}  // namespace platform
