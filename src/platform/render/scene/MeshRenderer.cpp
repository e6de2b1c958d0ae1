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
    if (_boundsMesh != _mesh->Number()) {
        _bounds = _mesh->Bounds().Transformed(Object()->WorldMatrix());
        _boundsMesh = _mesh->Number();
    }
    return _bounds;
}

void MeshRenderer::Collect(DrawList& list, const Camera&) {
    if (!_mesh) return;
    const int parts = int(_mesh->Ranges().size());
    for (int part = 0; part < parts; ++part) list.AddMesh(*this, *_mesh, part, Object()->WorldMatrix());
}

void MergeMeshesBelow(SceneObject& object, bool includeInactive) {
    auto* whole = object.Find<MeshRenderer>();
    if (!whole)
        throw std::logic_error("\"" + object.Name() + "\" has no mesh renderer to take a merged mesh");
    const Matrix toObject = glm::inverse(object.WorldMatrix());
    std::vector<PlacedMesh> meshes;
    for (MeshRenderer* part :
         object.FindAllBelow<MeshRenderer>(includeInactive ? Inactive::Include : Inactive::Skip)) {
        if (part == whole || !part->GetMesh() || part->Object()->Tag() == "IgnoreMeshCombine") continue;
        meshes.push_back({&part->GetMesh()->Data(), toObject * part->Object()->WorldMatrix()});
        part->SetEnabled(false);
    }
    whole->SetMesh(std::make_shared<Mesh>(Merge(meshes)));
    whole->SetEnabled(true);
    object.SetActive(true);
}

}  // namespace platform
