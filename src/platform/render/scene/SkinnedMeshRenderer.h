#pragma once

#include "platform/base/Life.h"
#include "platform/render/Mesh.h"
#include "platform/render/VertexBuffer.h"
#include "platform/render/scene/Drawable.h"

#include <vector>

namespace platform {

class SceneObject;
struct Model;

/// Draws a mesh that bends with its bones. Bones are scene objects: animations turn them, physics may take
/// them over, and a tool in a hand is a child of that hand.
class SkinnedMeshRenderer final : public Drawable {
 public:
    void Read(Fields& fields) override;

    /// Makes the bones of the model as objects below this one and shows the whole. In a template this
    /// component stands before those that refer to a bone by name.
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
    std::vector<Handle<SceneObject>> _bones;
    std::vector<TransformRows> _rows;  // what the bones do to the vertices, for the camera that draws now
    float _reach = 0;                  // how far a vertex lies from its bone at most
};

}  // namespace platform
