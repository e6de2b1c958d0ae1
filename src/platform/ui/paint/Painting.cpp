#include "platform/ui/paint/Painting.h"

#include "platform/render/Material.h"
#include "platform/render/VertexBuffer.h"
#include "platform/ui/paint/Atlas.h"

#include <algorithm>
#include <cstddef>
#include <span>

namespace platform {
namespace {

const MaterialPtr& UsualMaterial() {
    static const MaterialPtr material = std::make_shared<Material>("Interface");
    return material;
}

}  // namespace

Painting::Painting() = default;
Painting::~Painting() = default;

bool Painting::IsStale() const {
    return _atlasGeneration != Atlas::Instance().Generation() || Atlas::Instance().IsFull();
}

void Painting::Upload() {
    if (!_buffer) {
        _buffer = std::make_unique<VertexBuffer>(
            std::vector<VertexField>{
                {VertexPart::Position, VertexNumber::Float, 3, offsetof(Vertex, position)},
                {VertexPart::Uv, VertexNumber::Float, 2, offsetof(Vertex, uv)},
                {VertexPart::Color, VertexNumber::Byte, 4, offsetof(Vertex, color)}},
            static_cast<int>(sizeof(Vertex)));
    }
    _buffer->SetVertices(std::span<const Vertex>(_vertices));
    if (Quads() <= _indexedQuads) return;
    // All quads look alike, so the indices only ever grow.
    _indexedQuads = Quads() * 3 / 2 + 64;
    std::vector<uint32_t> indices;
    indices.reserve(static_cast<size_t>(_indexedQuads) * 6);
    for (uint32_t first = 0; first < static_cast<uint32_t>(_indexedQuads) * 4; first += 4) {
        for (const uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u}) indices.push_back(first + corner);
    }
    _buffer->SetTriangles(indices);
}

void Painting::Draw(const Matrix& canvasToClip, Depth depth) {
    if (_vertices.empty()) return;
    // Once the atlas began anew, this painting goes on with the old one until its canvas paints again.
    if (_atlasGeneration == Atlas::Instance().Generation()) _atlas = Atlas::Instance().Upload();
    if (_changed) Upload();
    _changed = false;
    static const ShaderName viewProjection = "_ViewProjection";
    ShaderValues values;
    values.SetMatrix(viewProjection, canvasToClip);
    for (const Batch& it : _batches) {
        values.SetTexture(MainTexture, it.texture ? it.texture : _atlas);
        const MaterialPtr& material = it.material ? it.material : UsualMaterial();
        const int lastPass = material->GetShader()->PassCount() - 1;
        material->Use(std::min(depth == Depth::Tested ? 1 : 0, lastPass), &values);
        _buffer->Draw(it.first * 6, it.count * 6);
    }
}

}  // namespace platform
