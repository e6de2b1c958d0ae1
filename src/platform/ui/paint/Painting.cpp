/*
 * Collects the quads of a canvas in batches that share a look, and replays them with one draw call
 * for each batch. Begin starts a new painting, Add sorts each quad into a batch, and Draw uploads
 * the vertices once and then reuses them. Begin marks the painting as changed and Add does not, so
 * the adding has to be finished before the next Draw. The atlas generation noted in Begin tells
 * whether the texture coordinates still fit the present atlas.
 */
#include "platform/ui/paint/Painting.h"

#include "platform/render/Material.h"
#include "platform/render/VertexBuffer.h"
#include "platform/ui/paint/Atlas.h"

#include <algorithm>
#include <cstddef>
#include <span>

namespace platform {
namespace {

// Compared with the number of all batches, flat or not.
constexpr size_t MostFlatBatches = 6;
// Measured on the bounding box: 64 by 64 is just enough, 100 by 40 is not.
constexpr float WorthACall = 64 * 64;  // units covered by a flat quad

const MaterialPtr& UsualMaterial(bool isFlat) {
    static const MaterialPtr textured = std::make_shared<Material>("Interface");
    static const MaterialPtr flat = [] {
        auto made = std::make_shared<Material>("Interface");
        made->EnableKeyword("FLAT");
        return made;
    }();
    return isFlat ? flat : textured;
}

}  // namespace

Painting::Painting() = default;
Painting::~Painting() = default;

bool Painting::IsStale() const {
    // A full atlas counts as stale too, because painting again goes through Begin, which makes
    // room.
    return _atlasGeneration != Atlas::Instance().Generation() || Atlas::Instance().IsFull();
}

size_t Painting::Quads() const {
    size_t quads = 0;
    for (size_t i = 0; i < _used; ++i) quads += _batches[i].quads.size();
    return quads;
}

void Painting::Begin() {
    // Has to come before the generation is read; if making room raised it afterwards, the new
    // painting would be stale at once.
    Atlas::Instance().MakeRoom();
    _atlasGeneration = Atlas::Instance().Generation();
    // The batches stay allocated, and NewBatch empties them when it takes them up again.
    _used = 0;
    _changed = true;
}

/// A quad may join an earlier batch when nothing painted since then lies under it.
Painting::Batch* Painting::FindBatch(const Look& look, const Coverage::Area& area) {
    for (size_t i = _used; i-- > 0;) {
        // The look is compared before the overlap, since quads within one batch keep their order
        // and may cover each other.
        if (_batches[i].look == look) return &_batches[i];
        if (_batches[i].coverage.Overlaps(area)) return nullptr;
    }
    return nullptr;
}

Painting::Batch& Painting::NewBatch(const Look& look) {
    // Growing may move the batches, so no reference to one may be kept across this call.
    if (_used == _batches.size()) _batches.emplace_back();
    Batch& batch = _batches[_used++];
    batch.look = look;
    batch.quads.clear();
    batch.coverage.Clear();
    return batch;
}

void Painting::Add(const Look& look, const Quad& quad) {
    // The box of a rotated quad is larger than the quad. That can cost a merge but cannot upset
    // the order.
    Vector2 low(quad[0].position), high = low;
    for (const QuadCorner& it : quad) {
        low = {std::min(low.x, it.position.x), std::min(low.y, it.position.y)};
        high = {std::max(high.x, it.position.x), std::max(high.y, it.position.y)};
    }
    const Coverage::Area area(low, high);
    Batch* batch = FindBatch(look, area);
    if (!batch && look.isFlat) {
        // Flat quads can be drawn like textured ones: a few small ones are not worth a draw call.
        const Vector2 size = high - low;
        // A flat quad of 300 by 10 covers 3000 units and goes in with the textured ones. The
        // default look is not flat, so the recursion ends after one step.
        if (size.x * size.y < WorthACall || _used >= MostFlatBatches) return Add({}, quad);
    }
    if (!batch) batch = &NewBatch(look);
    batch->quads.push_back(quad);
    batch->coverage.Add(area);
}

void Painting::Upload() {
    if (!_buffer) {
        _buffer = std::make_unique<VertexBuffer>(
            std::vector<VertexField>{
                {VertexPart::Position, VertexNumber::Float, 3, offsetof(QuadCorner, position)},
                {VertexPart::Uv, VertexNumber::Float, 2, offsetof(QuadCorner, uv)},
                {VertexPart::Color, VertexNumber::Byte, 4, offsetof(QuadCorner, color)}},
            static_cast<int>(sizeof(QuadCorner)));
    }
    // Shared by all paintings to keep its capacity, so two uploads must not run at the same time.
    static std::vector<Quad> quads;
    quads.clear();
    for (size_t i = 0; i < _used; ++i) {
        quads.insert(quads.end(), _batches[i].quads.begin(), _batches[i].quads.end());
    }
    _buffer->SetVertices(std::span<const Quad>(quads));

    // All quads are alike, so the indices only ever grow.
    if (Quads() <= _indexedQuads) return;
    // Leaves room to grow: 100 quads make indices for 214, and the next rebuild comes with the
    // 215th.
    _indexedQuads = Quads() * 3 / 2 + 64;
    std::vector<uint32_t> indices;
    indices.reserve(_indexedQuads * 6);
    for (uint32_t first = 0; first < _indexedQuads * 4; first += 4) {
        // Two triangles along the diagonal from the first corner to the third; the second quad
        // gets 4, 5, 6, 4, 6, 7.
        for (const uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u}) indices.push_back(first + corner);
    }
    _buffer->SetTriangles(indices);
}

void Painting::Draw(const Matrix& canvasToClip, Depth depth) {
    if (_used == 0) return;
    // Once the atlas began anew, this painting goes on with the old one until its canvas paints again.
    if (_atlasGeneration == Atlas::Instance().Generation()) _atlas = Atlas::Instance().Upload();
    if (_changed) Upload();
    _changed = false;
    static const ShaderName viewProjection = "_ViewProjection";
    ShaderValues values;
    values.SetMatrix(viewProjection, canvasToClip);
    // Counted in indices, six for each quad, in the batch order of Upload. Batches of 2 and 3
    // quads draw 12 from 0 and 18 from 12.
    int first = 0;
    for (size_t i = 0; i < _used; ++i) {
        const Look& look = _batches[i].look;
        const MaterialPtr& material = look.material ? look.material : UsualMaterial(look.isFlat);
        const int pass = depth == Depth::Tested ? 1 : 0;
        values.SetTexture(MainTexture, look.texture ? look.texture : _atlas);
        // A shader with a single pass uses it for both depths.
        material->Use(std::min(pass, material->GetShader()->PassCount() - 1), &values);
        const int count = static_cast<int>(_batches[i].quads.size()) * 6;
        _buffer->Draw(first, count);
        first += count;
    }
}

}  // namespace platform
