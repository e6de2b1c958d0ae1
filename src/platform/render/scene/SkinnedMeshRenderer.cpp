/*
 * Draws a mesh whose vertices follow bones that are scene objects. SetModel sets the mesh and
 * creates the bones; SetMesh checks the weights and measures how far vertices lie from their
 * bones, which WorldBounds later adds around the current bone positions. Collect combines bones
 * and bind poses by index, so both must be in the same order.
 */
#include "platform/render/scene/SkinnedMeshRenderer.h"

#include "platform/render/Shader.h"
#include "platform/render/models/Model.h"
#include "platform/render/scene/DrawList.h"
#include "platform/scene/Fields.h"
#include "platform/scene/SceneObject.h"

#include <algorithm>
#include <stdexcept>

namespace platform {

void SkinnedMeshRenderer::Read(Fields& fields) {
    Drawable::Read(fields);
    // SetModel creates the bones below this parent, so it has to be read before the model. A mesh
    // named as well replaces the model's main mesh but keeps its bones.
    fields.Get("boneParent", _boneParent);
    fields.Get("model", _model);
    if (_model) SetModel(*_model);
    MeshPtr mesh;
    fields.Get("mesh", mesh);
    if (mesh) SetMesh(std::move(mesh));
}

void SkinnedMeshRenderer::SetModel(const Model& model) {
    SetMesh(model.meshes.at(model.mainMesh));
    _bones = MakeBones(model.skeleton, _boneParent ? *_boneParent : *Object());
}

void SkinnedMeshRenderer::SetMesh(MeshPtr mesh) {
    _mesh = std::move(mesh);
    _reach = 0;
    if (!_mesh) return;
    const MeshData& data = _mesh->Data();
    if (data.weights.size() != data.positions.size())
        throw std::invalid_argument("a skinned mesh needs bone weights");
    if (data.bindPoses.size() > MaxBones)
        throw std::invalid_argument("a mesh has more bones than the shader supports");
    for (size_t i = 0; i < data.positions.size(); ++i) {
        const size_t bone = data.weights[i].bones[0];
        if (bone >= data.bindPoses.size())
            throw std::invalid_argument("a vertex has a bone index out of range");
        // A bind pose takes a vertex into the space of its bone, so the length of the result is
        // its distance from that bone. Only the first bone of a vertex is considered.
        _reach = std::max(_reach, Length(Vector3(data.bindPoses[bone] * Vector4(data.positions[i], 1))));
    }
}

Box SkinnedMeshRenderer::WorldBounds() {
    const Vector3 location = Object()->Position();
    Box bounds{location, location};
    for (const Handle<SceneObject>& bone : _bones) {
        if (bone) bounds.Include(bone->Position());
    }
    // The first column's length is the scale along x, taken for all axes: a reach of 0.3 at scale
    // 2 becomes 0.6.
    const Vector3 scale(Object()->WorldMatrix()[0]);
    const float reach = _reach * Length(scale);
    return {bounds.min - reach, bounds.max + reach};
}

void SkinnedMeshRenderer::Collect(DrawList& list, const Camera&) {
    if (!_mesh) return;
    const std::vector<Matrix>& bindPoses = _mesh->Data().bindPoses;
    _rows.clear();
    for (size_t i = 0; i < bindPoses.size(); ++i) {
        // A bone that is absent or destroyed is replaced by the object itself, so its vertices
        // stay with the object in their bind pose.
        const SceneObject* bone = i < _bones.size() ? _bones[i].Get() : nullptr;
        _rows.emplace_back((bone ? bone : Object())->WorldMatrix() * bindPoses[i]);
    }
    const int submeshCount = int(_mesh->Ranges().size());
    for (int submesh = 0; submesh < submeshCount; ++submesh) {
        // The rows already lead to world space and are shared by all submeshes, so only a position
        // is passed, not a world matrix.
        list.AddSkinned(*this, *_mesh, submesh, Object()->Position(), _rows);
    }
}

}  // namespace platform
