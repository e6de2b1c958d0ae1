#pragma once

#include "platform/base/Math.h"
#include "platform/render/Material.h"
#include "platform/render/Mesh.h"
#include "platform/render/VertexBuffer.h"

#include <cstdint>
#include <span>
#include <vector>

namespace platform {

enum class RenderQueue;
class Camera;
class Drawable;

/// The sorted draw calls of one camera. Equal meshes with the same material are instanced.
class DrawList {
 public:
    void AddMesh(const Drawable& drawable, const Mesh& mesh, int submesh, const Matrix& transform);
    /// `bones`: the skinning matrices; they must stay valid until Draw.
    void AddSkinned(const Drawable& drawable, const Mesh& mesh, int submesh, Vector3 position,
                    std::span<const TransformRows> bones);
    /// World-space geometry built for this camera.
    void AddVertices(const Drawable& drawable, const VertexBuffer& vertices, Vector3 position);

    void Begin(const Camera& camera);
    /// Opaque items are sorted by material and mesh, transparent ones back to front.
    void Draw(RenderQueue queue);

 private:
    struct Item {
        const Drawable* drawable = nullptr;
        const VertexBuffer* vertices = nullptr;
        Mesh::Range range = {};
        int mesh = 0;  // mesh id; 0 for dynamic geometry
        std::span<const TransformRows> bones = {};
        TransformRows transform = {};
        bool mirrored = false;
        const Material* material = nullptr;
    };
    struct Entry {
        uint64_t order;
        uint32_t item;
        auto operator<=>(const Entry&) const = default;
    };

    void Add(Item item, int submesh, Vector3 position);
    bool CanBatch(const Item& a, const Item& b) const;
    void DrawItems(std::span<const Entry> entries, int firstInstance);
    void UploadInstances(const std::vector<Entry>& entries);

    Matrix _toCamera{1};
    const ShaderPtr* _replacement = nullptr;
    std::string_view _replacementTag;
    std::vector<Item> _items;
    std::vector<Entry> _opaque;
    std::vector<Entry> _transparent;
    std::vector<TransformRows> _rows;
    GlObject _instanceBuffer;
    int _context = 0;
};

}  // namespace platform
