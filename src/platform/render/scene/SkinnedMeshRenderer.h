#pragma once

#include "platform/base/Life.h"
#include "platform/render/Mesh.h"
#include "platform/render/VertexBuffer.h"
#include "platform/render/scene/Drawable.h"

#include <vector>

namespace platform {

class SceneObject;
struct Model;

/// Draws a GPU-skinned mesh. Bones are scene objects, so animation or physics can drive them and a tool can
/// be a child of a hand.
class SkinnedMeshRenderer final : public Drawable {
 public:
    void Read(Fields& fields) override;

    /// Creates the model's bones below its object, or below the one that the template names as "boneParent",
    /// and shows its main mesh. In a template, put this component before those that refer to a bone.
    void SetModel(const Model& model);

    /// The model that the template names; none after a plain SetModel.
    const Model* GetModel() const { return _model.get(); }

    const MeshPtr& GetMesh() const { return _mesh; }
    void SetMesh(MeshPtr mesh);
    /// In the order of the mesh's bind poses.
    const std::vector<Handle<SceneObject>>& Bones() const { return _bones; }
    void SetBones(std::vector<Handle<SceneObject>> bones) { _bones = std::move(bones); }

    Box WorldBounds() override;
    void Collect(DrawList& list, const Camera& camera) override;

 private:
    std::shared_ptr<const Model> _model;
    MeshPtr _mesh;
    Handle<SceneObject> _boneParent;  // its own object by default
    std::vector<Handle<SceneObject>> _bones;
    std::vector<TransformRows> _rows;  // skinning matrices
    float _reach = 0;                  // largest distance of a vertex from its bone
};

}  // namespace platform
