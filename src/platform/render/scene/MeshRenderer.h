#pragma once

#include "platform/render/Mesh.h"
#include "platform/render/scene/Drawable.h"

namespace platform {

/// Draws a mesh where its object stands.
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
    int _boundsMeshId = 0;  // the number of the mesh that they hold for
};

/// Merges the meshes of the object and of everything below it into one on the object itself: a whole group
/// then costs a single draw call. The merged renderers are switched off, the object's own one on. Objects
/// with the tag "IgnoreMeshCombine" stay as they are. The object keeps its place.
void CombineMeshes(SceneObject& object, bool includeInactive);

}  // namespace platform
