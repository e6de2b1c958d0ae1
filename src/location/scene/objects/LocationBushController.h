#pragma once

#include "location/scene/objects/LocationObjectContainer.h"
#include "ui/ControllerBase.h"

namespace platform {
class Material;
}

namespace game {

class BushObjectModel;
class CharacterModel;
struct LocationChunk;

struct LocationBushContainer : LocationObjectContainer {
    void Read(Fields& fields);

    /// The part that gets the random rotation and scale.
    Handle<SceneObject> MeshTransform;
    /// Of the batch that draws the bush.
    std::shared_ptr<Material> ResourceMaterial;
    /// Optional: the parent of what lies in the bush.
    Handle<SceneObject> Items;
};

/// The scene object of a bush. Its trigger keeps the bush lists of the characters inside up to date.
class LocationBushController : public ControllerBase {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(LocationChunk& chunk, BushObjectModel& model);
    /// Takes every character out of the bush.
    void Dispose() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

    void SetPosition(Vector3 position, Quaternion rotation, Vector3 scale);

    LocationBushContainer Container;

    BushObjectModel* BushModel() const { return _model.Get(); }
    LocationChunk* Chunk() const { return _chunk; }
    SceneObject* Transform() const { return Object(); }
    static std::string_view ControllerTag() { return "bush"; }

 private:
    /// Null unless the collider belongs to a living character.
    CharacterModel* VisitorOf(const Collider& other) const;

    LocationChunk* _chunk = nullptr;
    Handle<BushObjectModel> _model;
    std::vector<Handle<CharacterModel>> _inside;
};

}  // namespace game
