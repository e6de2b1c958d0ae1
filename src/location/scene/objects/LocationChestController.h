#pragma once

#include "location/scene/objects/ITargetController.h"
#include "location/scene/objects/LocationObjectContainer.h"
#include "ui/ControllerBase.h"

namespace platform {
class BoxCollider;
class SphereCollider;
}  // namespace platform

namespace game {

class LocationModel;
class LootObjectModel;

struct LocationChestContainer : LocationObjectContainer {
    void Read(Fields& fields);

    Handle<platform::Collider> Collider;
    Handle<SphereCollider> UseCollider;
    /// Where a character walks to.
    Handle<SceneObject> UseTransform;

    // Optional.
    /// Where a character aims.
    Handle<SceneObject> TargetTransform;
    Handle<NavMeshObstacle> Obstacle;
    /// The ground that is kept clear of other objects.
    Handle<BoxCollider> ResourceChecker;
    Handle<SceneObject> ChestLidTransform;
    /// Euler angles.
    Vector3 ChestLidOpenRotation{0, 0, 0};
};

/// The scene object of a loot container.
class LocationChestController : public ControllerBase, public IUseTargetController {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    /// `prefabIndex`: which of its view's prefabs it is.
    void Init(LocationModel& location, LootObjectModel& model, int prefabIndex);

    void SetPosition(Vector3 position, Quaternion rotation, Vector3 scale);
    /// Opens the lid, for good.
    void SetOpen();

    LocationChestContainer Container;

    LootObjectModel* LootModel() const { return _model.Get(); }
    /// The entity for which the unlock requirement is checked.
    LocationModel* LootEntity() const { return _location.Get(); }
    int PrefabIndex() const { return _prefabIndex; }
    SceneObject* TargetTransform() const { return Container.TargetTransform.Get(); }

    bool CheckUse() const override { return static_cast<bool>(_model); }
    float Radius() const override;
    const std::string& ControllerTag() const override;
    SceneObject* Transform() const override { return Container.UseTransform.Get(); }
    platform::Collider* Collider() const override { return Container.Collider.Get(); }
    NavMeshObstacle* Obstacle() const override { return Container.Obstacle.Get(); }

 private:
    Handle<LocationModel> _location;
    Handle<LootObjectModel> _model;
    int _prefabIndex = 0;
};

}  // namespace game
