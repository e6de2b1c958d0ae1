/*
 * Reads a decor object's optional ground boxes and places the object as a whole, with position,
 * rotation and scale all going to the controller's own scene object.
 */
#include "location/scene/objects/LocationDecorController.h"

#include "platform/physics/colliders/BoxCollider.h"
#include "platform/scene/Fields.h"

namespace game {

void LocationDecorContainer::Read(Fields& fields) {
    LocationObjectContainer::Read(fields);
    fields.Get("resourceCheckers", ResourceCheckers);
}

void LocationDecorController::SetPosition(Vector3 position, Quaternion rotation, Vector3 scale) {
    Object()->SetPosition(position);
    Object()->SetRotation(rotation);
    Object()->SetLocalScale(scale);
}

}  // namespace game
