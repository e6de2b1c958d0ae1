#pragma once

#include "location/scene/objects/ITargetController.h"
#include "location/scene/objects/LocationObjectContainer.h"
#include "ui/ControllerBase.h"

namespace platform {
class Material;
class MeshRenderer;
class RigidBody;
class SphereCollider;
}  // namespace platform

namespace game {

class GameManager;
class LocationController;
class ResourceObjectModel;
class ResourceObjectView;
struct LocationChunk;

struct LocationResourceContainer : LocationObjectContainer {
    void Read(Fields& fields);

    /// The part that gets the random rotation and scale.
    Handle<SceneObject> MeshTransform;
    Handle<MeshRenderer> ResourceRenderer;
    /// Of the batch that draws the object until it is gathered.
    std::shared_ptr<Material> ResourceMaterial;
    /// Blocks builder cells when its object has the tag "BuilderObstacle".
    Handle<platform::Collider> Collider;
    Handle<platform::Collider> ColliderDistance;
    Handle<SphereCollider> UseCollider;
    /// Dissolve progress per second.
    float DissolveSpeed = 1;

    // Optional.
    Handle<NavMeshObstacle> Obstacle;
    /// Shown instead of `ResourceRenderer` while the object dissolves. A `FractureRenderer` without a mesh
    /// borrows the mesh and material of the whole object.
    Handle<SceneObject> FractureObject;
    Handle<MeshRenderer> FractureRenderer;
    /// Topples when the object is gathered.
    Handle<RigidBody> ResourceRigidbody;
};

/// The scene object of a tree, rock or plant: a use target that leaves its batch, falls and dissolves when
/// its model runs out.
class LocationResourceController : public ControllerBase, public IUseTargetController {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager, LocationController& location, LocationChunk& chunk,
              ResourceObjectModel& model);
    void Dispose() override;

    void SetPosition(Vector3 position, Quaternion rotation, Vector3 scale);
    /// `instant`: without the animation.
    void SetGathered(bool gathered, bool instant);

    LocationResourceContainer Container;
    Event<LocationResourceController&> OnGathered;

    ResourceObjectModel* ResourceModel() const { return _model.Get(); }
    const ResourceObjectView& ResourceView() const { return *_view; }
    LocationChunk* Chunk() const { return _chunk; }
    bool IsBuilderObstacle() const;

    bool CheckUse() const override;
    float Radius() const override;
    const std::string& ControllerTag() const override;
    SceneObject* Transform() const override { return Object(); }
    platform::Collider* Collider() const override;
    NavMeshObstacle* Obstacle() const override;

 private:
    void OnAmountChanged(int oldAmount, int amount);
    void SetDissolved(bool dissolved);
    void SetShown(bool shown);
    MeshRenderer& DissolveRenderer() const;
    Routine Dissolve();

    GameManager* _manager = nullptr;
    Handle<LocationController> _location;
    LocationChunk* _chunk = nullptr;
    Handle<ResourceObjectModel> _model;
    const ResourceObjectView* _view = nullptr;
    bool _dissolveStarted = false;
};

}  // namespace game
