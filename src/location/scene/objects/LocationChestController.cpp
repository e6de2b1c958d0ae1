/*
 * Connects a loot model to a chest in the scene: Init keeps the model and opens the lid when
 * nothing is left to unlock, and Container supplies the template objects behind the use-target
 * queries. Init must run before the chest can be used, since CheckUse tests for the model.
 */
#include "location/scene/objects/LocationChestController.h"

#include "inventory/progress/UnlockModel.h"
#include "location/model/LocationModel.h"
#include "location/model/LootObjectModel.h"
#include "platform/navigation/NavMeshObstacle.h"
#include "platform/physics/colliders/BoxCollider.h"
#include "platform/physics/colliders/SphereCollider.h"
#include "platform/scene/Fields.h"

namespace game {

void LocationChestContainer::Read(Fields& fields) {
    LocationObjectContainer::Read(fields);
    // The three Need references are the ones Radius, Transform and Collider hand out; Radius
    // follows its pointer without a null test.
    fields.Need("collider", Collider);
    fields.Need("useCollider", UseCollider);
    fields.Need("useTransform", UseTransform);
    fields.Get("targetTransform", TargetTransform);
    fields.Get("obstacle", Obstacle);
    fields.Get("resourceChecker", ResourceChecker);
    fields.Get("chestLidTransform", ChestLidTransform);
    fields.Get("chestLidOpenRotation", ChestLidOpenRotation);
}

void LocationChestController::Init(LocationModel& location, LootObjectModel& model, int prefabIndex) {
    _location = &location;
    _model = &model;
    _prefabIndex = prefabIndex;
    // A duration of 0 or less counts as unlocked even while the unlock state is still false.
    if (model.UnlockModel().State() || model.UnlockModel().Description().UnlockDuration() <= 0) SetOpen();
}

void LocationChestController::SetPosition(Vector3 position, Quaternion rotation, Vector3 scale) {
    Object()->SetPosition(position);
    Object()->SetRotation(rotation);
    Object()->SetLocalScale(scale);
}

void LocationChestController::SetOpen() {
    // A template without a separate lid is valid and stays as it is.
    if (Container.ChestLidTransform)
        Container.ChestLidTransform->SetLocalEuler(Container.ChestLidOpenRotation);
}

float LocationChestController::Radius() const { return Container.UseCollider->Radius(); }

const std::string& LocationChestController::ControllerTag() const {
    static const std::string tag = "loot";
    return tag;
}

}  // namespace game
