/*
 * Queues the submeshes of a mesh at the world matrix of its object and caches the world-space box
 * around them. CombineMeshes folds the meshes below an object into that object's own renderer and
 * disables their former renderers.
 */
#include "platform/render/scene/MeshRenderer.h"

#include "platform/render/models/Model.h"
#include "platform/render/scene/DrawList.h"
#include "platform/scene/Fields.h"
#include "platform/scene/SceneObject.h"

#include <stdexcept>

#include <glm/matrix.hpp>

namespace platform {

void MeshRenderer::Read(Fields& fields) {
    Drawable::Read(fields);
    fields.Get("mesh", _mesh);
}

Box MeshRenderer::WorldBounds() {
    if (!_mesh) return {};
    // OnMoved sets the stored id to 0 and another mesh brings another id, so either change leads
    // to a new box without SetMesh having to reset anything.
    if (_boundsMeshId != _mesh->Id()) {
        _bounds = _mesh->Bounds().Transformed(Object()->WorldMatrix());
        _boundsMeshId = _mesh->Id();
    }
    return _bounds;
}

void MeshRenderer::Collect(DrawList& list, const Camera&) {
    if (!_mesh) return;
    const int submeshCount = int(_mesh->Ranges().size());
    for (int submesh = 0; submesh < submeshCount; ++submesh)
        list.AddMesh(*this, *_mesh, submesh, Object()->WorldMatrix());
}

void CombineMeshes(SceneObject& object, bool includeInactive) {
    auto* whole = object.Find<MeshRenderer>();
    if (!whole)
        throw std::logic_error("\"" + object.Name() + "\" has no mesh renderer to take a merged mesh");
    const Matrix toObject = glm::inverse(object.WorldMatrix());
    std::vector<MeshInstance> meshes;
    for (MeshRenderer* submesh :
         object.FindAllBelow<MeshRenderer>(includeInactive ? Inactive::Include : Inactive::Skip)) {
        if (submesh == whole || !submesh->GetMesh() || submesh->Object()->Tag() == "IgnoreMeshCombine")
            continue;
        // Drawing applies the object's world matrix again, so vertices are merged relative to it:
        // a child at x = 12 below an unrotated, unscaled object at x = 10 lands at x = 2. The
        // disabled renderer keeps its mesh, so the data pointer lasts until Merge.
        meshes.push_back({&submesh->GetMesh()->Data(), toObject * submesh->Object()->WorldMatrix()});
        submesh->SetEnabled(false);
    }
    whole->SetMesh(std::make_shared<Mesh>(Merge(meshes)));
    whole->SetEnabled(true);
    object.SetActive(true);
}

}  // namespace platform
