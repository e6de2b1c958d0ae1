#pragma once

#include "platform/render/Mesh.h"
#include "platform/render/scene/Drawable.h"

namespace platform {

/// Draws a static mesh.
class MeshRenderer final : public Drawable {
 public:
    void Read(Fields& fields) override;
    void OnMoved() override { _boundsMeshId = 0; }

    const MeshPtr& GetMesh() const { return _mesh; }
    void SetMesh(MeshPtr mesh) { _mesh = std::move(mesh); }

    Box WorldBounds() override;
    void Collect(DrawList& list, const Camera& camera) override;

 private:
    MeshPtr _mesh;
    Box _bounds;
    int _boundsMeshId = 0;  // the mesh that _bounds was computed for
};

/// Static batching: combines the meshes below the object into its own MeshRenderer, which it enables, and
/// disables the others. Objects tagged "IgnoreMeshCombine" are skipped.
void CombineMeshes(SceneObject& object, bool includeInactive);

}  // namespace platform
