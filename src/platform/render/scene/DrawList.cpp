/*
 * Gathers what one camera draws, sorts it by a packed 64-bit key and draws equal neighbours in one
 * instanced call. Begin comes first, then drawables add their items, then Draw runs for a queue.
 * Items hold plain pointers to drawables, vertices and materials, so these must stay alive and
 * unchanged until Draw has finished.
 */
#include "platform/render/scene/DrawList.h"

#include "platform/render/RenderTarget.h"
#include "platform/render/Shader.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/Drawable.h"

#include <algorithm>
#include <bit>

#include <epoxy/gl.h>
#include <glm/geometric.hpp>
#include <glm/matrix.hpp>

namespace platform {

void DrawList::Begin(const Camera& camera) {
    _toCamera = camera.WorldToCamera();
    // Points into the camera, as does the tag's view, so the replacement must not be changed
    // before Draw.
    _replacement = camera.ReplacementShader() ? &camera.ReplacementShader() : nullptr;
    _replacementTag = camera.ReplacementTag();
    _items.clear();
    _opaque.clear();
    _transparent.clear();
}

void DrawList::AddMesh(const Drawable& drawable, const Mesh& mesh, int submesh, const Matrix& transform) {
    Item item{.drawable = &drawable, .vertices = &mesh.Vertices(), .range = mesh.Ranges()[size_t(submesh)]};
    item.mesh = mesh.Id();
    item.transform = TransformRows(transform);
    // A negative determinant means an odd number of mirrored axes, which reverses the winding:
    // scale (-1, 1, 1) does, (-1, -1, 1) does not.
    item.mirrored = glm::determinant(glm::mat3(transform)) < 0;
    Add(item, submesh, transform * Vector4(mesh.Bounds().Center(), 1));
}

void DrawList::AddSkinned(const Drawable& drawable, const Mesh& mesh, int submesh, Vector3 position,
                          std::span<const TransformRows> bones) {
    Item item{.drawable = &drawable, .vertices = &mesh.Vertices(), .range = mesh.Ranges()[size_t(submesh)]};
    item.mesh = mesh.Id();
    item.bones = bones;
    Add(item, submesh, position);
}

void DrawList::AddVertices(const Drawable& drawable, const VertexBuffer& vertices, Vector3 position) {
    Add({.drawable = &drawable, .vertices = &vertices, .range = {0, vertices.IndexCount()}}, 0, position);
}

void DrawList::Add(Item item, int submesh, Vector3 position) {
    item.material = item.drawable->SharedMaterial(submesh).get();
    if (!item.material || item.range.count == 0) return;
    if (_replacement &&
        (*_replacement)->PassWithTag(_replacementTag, item.material->Tag(_replacementTag)) < 0)
        return;

    // The index the item gets at the end of this method; nothing may return between here and
    // there.
    const auto index = uint32_t(_items.size());
    // With a replacement, transparent materials land here too, and the transparent list stays
    // empty.
    if (_replacement || item.material->GetShader()->GetQueue() == RenderQueue::Opaque) {
        // What writes the stencil is drawn last, since nothing that covers it clears the stencil again.
        const int sorting =
            item.material->stencil ? 255 : std::clamp(item.drawable->SortingOrder() + 128, 0, 254);
        // From the top: 8 bits of order, 24 of material id, 24 of mesh id, 8 of submesh. Equal
        // materials and meshes thus become neighbours. Order 0 is stored as 128, and 255 is kept
        // for the stencil.
        const uint64_t order = uint64_t(sorting) << 56;
        const uint64_t number = uint64_t(item.material->Id()) << 32;
        _opaque.push_back({order | number | uint64_t(item.mesh) << 8 | uint64_t(submesh), index});
    } else {
        // Non-negative floats sort like their bits; inverted, the farthest comes first.
        const float distance = std::max((_toCamera * Vector4(position, 1)).z, 0.0f);
        const uint64_t layer = uint64_t(item.drawable->SortingLayer()) << 56;
        // The offset keeps negative orders in sequence: -1 becomes 4194303, just below 4194304 for
        // 0. The clamp keeps the sum out of the layer's bits.
        const uint64_t order =
            uint64_t(std::clamp(item.drawable->SortingOrder() + (1 << 22), 0, (1 << 23) - 1)) << 32;
        _transparent.push_back({layer | order | ~std::bit_cast<uint32_t>(distance), index});
    }
    _items.push_back(item);
}

// DrawItems takes all but the transform from the first item, so whatever else could differ must
// match here.
bool DrawList::CanBatch(const Item& a, const Item& b) const {
    return a.material == b.material && a.vertices == b.vertices && a.range.first == b.range.first &&
           a.mirrored == b.mirrored && a.bones.empty() && b.bones.empty() && !a.drawable->FindOwnUniforms() &&
           !b.drawable->FindOwnUniforms();
}

void DrawList::Draw(RenderQueue queue) {
    std::vector<Entry>& entries = queue == RenderQueue::Opaque ? _opaque : _transparent;
    if (entries.empty()) return;
    // Equal keys fall back to the item index, so such items keep the order in which they were
    // added.
    std::ranges::sort(entries);
    UploadInstances(entries);
    for (size_t first = 0, next; first < entries.size(); first = next) {
        const Item& item = _items[entries[first].item];
        // Only neighbours are joined, which preserves the sorted order: materials A, A, B, A take
        // three calls.
        for (next = first + 1; next < entries.size(); ++next) {
            if (!CanBatch(item, _items[entries[next].item])) break;
        }
        // The rows were uploaded in sorted order, so the entry's position is also its first
        // instance.
        DrawItems(std::span(entries).subspan(first, next - first), int(first));
    }
}

void DrawList::UploadInstances(const std::vector<Entry>& entries) {
    _rows.clear();
    for (const Entry& entry : entries) _rows.push_back(_items[entry.item].transform);
    const DriverTimer timed;
    // The buffer belongs to one GL context and has to be made again in another.
    if (_context != GlStateCache::ContextId()) {
        _context = GlStateCache::ContextId();
        _instanceBuffer = GlObject(GlObject::Kind::Buffer);
    }
    glBindBuffer(GL_ARRAY_BUFFER, _instanceBuffer.Name());
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(_rows.size() * sizeof(TransformRows)), _rows.data(),
                 GL_STREAM_DRAW);
}

void DrawList::DrawItems(std::span<const Entry> entries, int firstInstance) {
    const Item& item = _items[entries[0].item];
    const bool swapped = IsWindingFlipped();
    // Toggles instead of setting, so a mirrored object in a mirrored view cancels out. The old
    // state is restored below.
    if (item.mirrored) SetWindingFlipped(!swapped);
    const DrawParams object{item.drawable->FindOwnUniforms(), item.bones};
    const auto draw = [&](int pass) {
        if (_replacement) {
            item.material->UseWith(**_replacement, pass, object);
        } else {
            item.material->Use(pass, object);
        }
        item.vertices->DrawInstanced(item.range.first, item.range.count, _instanceBuffer.Name(),
                                     firstInstance, int(entries.size()));
    };
    if (_replacement) {
        // Add has already rejected materials without a matching pass, so this is not negative.
        draw((*_replacement)->PassWithTag(_replacementTag, item.material->Tag(_replacementTag)));
    } else {
        for (int pass = 0; pass < item.material->GetShader()->PassCount(); ++pass) draw(pass);
    }
    SetWindingFlipped(swapped);
}

}  // namespace platform
