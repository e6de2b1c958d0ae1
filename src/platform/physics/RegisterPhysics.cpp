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
    types.Add<BoxCollider>("BoxCollider");
    types.Add<CapsuleCollider>("CapsuleCollider");
    types.Add<CharacterMover>("CharacterMover");
    types.Add<Joint>("Joint");
    types.Add<MeshCollider>("MeshCollider");

    types.Add<RigidBody>("RigidBody");
    types.Add<SphereCollider>("SphereCollider");
}

}  // namespace platform
