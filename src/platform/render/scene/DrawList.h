#pragma once

#include "platform/base/Math.h"
#include "platform/render/Material.h"
#include "platform/render/Mesh.h"
#include "platform/render/VertexBuffer.h"

#include <cstdint>
#include <span>
#include <vector>

namespace platform {

class Camera;
class Drawable;

/// What one camera draws in one frame. Equal meshes with the same material become one draw call.
class DrawList {
 public:
    /// Adds one part of a mesh.
    void AddMesh(const Drawable& drawable, const Mesh& mesh, int submesh, const Matrix& transform);
    /// The same for a mesh whose vertices follow bones: for each bone, where it moves them from where they
    /// rest.
    void AddSkinned(const Drawable& drawable, const Mesh& mesh, int submesh, Vector3 position,
                    std::span<const TransformRows> bones);
    /// Vertices that were made for this camera, with positions in the world.
    void AddVertices(const Drawable& drawable, const VertexBuffer& vertices, Vector3 position);

    void Begin(const Camera& camera);
    /// Opaque things grouped by what they share, transparent ones from back to front.
    void Draw(RenderQueue queue);

 private:
    struct Item {
        const Drawable* drawable = nullptr;
        const VertexBuffer* vertices = nullptr;
        Mesh::Range range = {};
        int mesh = 0;  // its number, 0 for vertices made for the camera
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
