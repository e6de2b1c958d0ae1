/*
 * Puts the colliders, the character mover, the joint and the rigid body into a `ComponentTypes`
 * registry, which the template test does before it checks and builds a template that uses them.
 */
#include "platform/physics/RegisterPhysics.h"

#include "platform/physics/CharacterMover.h"
#include "platform/physics/bodies/Joint.h"
#include "platform/physics/bodies/RigidBody.h"
#include "platform/physics/colliders/BoxCollider.h"
#include "platform/physics/colliders/CapsuleCollider.h"
#include "platform/physics/colliders/MeshCollider.h"
#include "platform/physics/colliders/SphereCollider.h"
#include "platform/scene/Template.h"

namespace platform {

void RegisterPhysicsComponents(ComponentTypes& types) {
    types.Add<BoxCollider, CapsuleCollider, CharacterMover, Joint, MeshCollider>();

    types.Add<RigidBody, SphereCollider>();
}

}  // namespace platform
