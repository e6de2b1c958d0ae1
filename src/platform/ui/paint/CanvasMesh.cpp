/*
 * Collects a canvas's quads into batches that share a material and texture, then draws each batch
 * with one call from a common vertex buffer. Begin must come before the quads of a rebuild: it
 * resets a full atlas and records the generation that their coordinates belong to. Add looks for
 * an earlier batch that can take the quad without changing what covers what. The vertices are
 * uploaded at the first Draw after a rebuild, and later draws reuse them.
 */
#include "platform/ui/paint/CanvasMesh.h"

#include "platform/render/Material.h"
#include "platform/render/Shader.h"
#include "platform/render/VertexBuffer.h"
#include "platform/ui/paint/Atlas.h"

#include <algorithm>
#include <cstddef>
#include <span>

namespace platform {
namespace {

// Compared with the number of all live batches, textured ones included.
constexpr size_t MaxFlatBatches = 6;
constexpr float MinFlatArea = 64 * 64;  // of a solid quad that earns its own draw call

const MaterialPtr& DefaultMaterial(bool isFlat) {
    static const MaterialPtr textured = std::make_shared<Material>("UI");
    static const MaterialPtr flat = [] {
        auto made = std::make_shared<Material>("UI");
        made->EnableKeyword("FLAT");
        return made;
    }();
    return isFlat ? flat : textured;
}

}  // namespace

CanvasMesh::CanvasMesh() = default;
CanvasMesh::~CanvasMesh() = default;

bool CanvasMesh::IsStale() const {
    // A full atlas counts as well, because this mesh may lack regions that did not fit.
    return _atlasGeneration != Atlas::Instance().Generation() || Atlas::Instance().IsFull();
}

size_t CanvasMesh::Quads() const {
    size_t quads = 0;
    for (size_t i = 0; i < _used; ++i) quads += _batches[i].quads.size();
    return quads;
}

void CanvasMesh::Begin() {
    // The reset must precede reading the generation, or the mesh would be stale as soon as it was
    // built.
    Atlas::Instance().ResetIfFull();
    _atlasGeneration = Atlas::Instance().Generation();
    _used = _firstOpen = 0;
    _changed = true;
}

/// A quad may join an earlier batch if it overlaps no later one.
CanvasMesh::Batch* CanvasMesh::FindBatch(const BatchKey& key, const Coverage::Area& area) {
    // Searches from the newest batch back. The key is compared first because overlap within one
    // batch is harmless: its quads keep their order. With batches A, B, a new A quad joins the
    // first unless it overlaps something in B, which would then be drawn over it.
    for (size_t i = _used; i-- > _firstOpen;) {
        if (_batches[i].key == key) return &_batches[i];
        if (_batches[i].coverage.Overlaps(area)) return nullptr;
    }
    return nullptr;
}

CanvasMesh::Batch& CanvasMesh::NewBatch(const BatchKey& key) {
    // Reuses a batch left from an earlier build, so its quad vector keeps its memory.
    if (_used == _batches.size()) _batches.emplace_back();
    Batch& batch = _batches[_used++];
    batch.key = key;
    batch.quads.clear();
    batch.coverage.Clear();
    return batch;
}

void CanvasMesh::Add(const BatchKey& key, const Quad& quad) {
    // The bounding box also covers rotated quads, at the price of some overlaps that are not real.
    Vector2 low(quad[0].position), high = low;
    for (const QuadVertex& it : quad) {
        low = {std::min(low.x, it.position.x), std::min(low.y, it.position.y)};
        high = {std::max(high.x, it.position.x), std::max(high.y, it.position.y)};
    }
    const Coverage::Area area(low, high);
    Batch* batch = FindBatch(key, area);
    if (!batch && key.isFlat) {
        // Solid quads can be drawn as textured ones; small ones are not worth a draw call.
        const Vector2 size = high - low;
        // Size matters only when no open flat batch can take the quad. A quad of 50 by 50 is below
        // 4096 and turns textured. The empty key is not flat, so the call recurses just once.
        if (size.x * size.y < MinFlatArea || _used >= MaxFlatBatches) return Add({}, quad);
    }
    if (!batch) batch = &NewBatch(key);
    batch->quads.push_back(quad);
    batch->coverage.Add(area);
}

void CanvasMesh::Upload() {
    if (!_buffer) {
        _buffer = std::make_unique<VertexBuffer>(
            std::vector<AttributeLayout>{
                {VertexAttribute::Position, AttributeType::Float, 3, offsetof(QuadVertex, position)},
                {VertexAttribute::Uv, AttributeType::Float, 2, offsetof(QuadVertex, uv)},
                {VertexAttribute::Color, AttributeType::Byte, 4, offsetof(QuadVertex, color)}},
            static_cast<int>(sizeof(QuadVertex)));
    }
    // Shared scratch memory that keeps its capacity. Quads are joined in batch order, on which the
    // offsets in Draw rely.
    static std::vector<Quad> quads;
    quads.clear();
    for (size_t i = 0; i < _used; ++i) {
        quads.insert(quads.end(), _batches[i].quads.begin(), _batches[i].quads.end());
    }
    _buffer->SetVertices(std::span<const Quad>(quads));

    // The index pattern is the same for all quads, so the buffer only grows.
    if (Quads() <= _indexedQuads) return;
    // The spare room avoids new indices for every small increase: 100 quads reserve 214.
    _indexedQuads = Quads() * 3 / 2 + 64;
    std::vector<uint32_t> indices;
    indices.reserve(_indexedQuads * 6);
    for (uint32_t first = 0; first < _indexedQuads * 4; first += 4) {
        // Two triangles per quad share a diagonal; the second quad gets 4 5 6 and 4 6 7.
        for (const uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u}) indices.push_back(first + corner);
    }
    _buffer->SetIndices(indices);
}

void CanvasMesh::Draw(const Matrix& canvasToClip, Depth depth, size_t firstBatch, size_t endBatch) {
    if (_used == 0) return;
    // After an atlas reset the mesh keeps the old texture until it is rebuilt.
    if (_atlasGeneration == Atlas::Instance().Generation()) _atlas = Atlas::Instance().Upload();
    if (_changed) Upload();
    _changed = false;
    static const ShaderName viewProjection = "_ViewProjection";
    Uniforms values;
    values.SetMatrix(viewProjection, canvasToClip);
    int first = 0;
    // Skipped batches still occupy indices, six per quad. `firstBatch` must not exceed the number
    // of batches.
    for (size_t i = 0; i < firstBatch; ++i) first += static_cast<int>(_batches[i].quads.size()) * 6;
    for (size_t i = firstBatch; i < std::min(endBatch, _used); ++i) {
        const BatchKey& key = _batches[i].key;
        const MaterialPtr& material = key.material ? key.material : DefaultMaterial(key.isFlat);
        const int pass = depth == Depth::Tested ? 1 : 0;
        values.SetTexture(MainTexture, key.texture ? key.texture : _atlas);
        // A shader with a single pass uses it for depth-tested canvases too.
        material->Use(std::min(pass, material->GetShader()->PassCount() - 1), &values);
        const int count = static_cast<int>(_batches[i].quads.size()) * 6;
        _buffer->Draw(first, count);
        first += count;
    }
}

}  // namespace platform
