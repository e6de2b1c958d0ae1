#include "platform/physics/RegisterPhysics.h"

#include "platform/paths/PathObstacle.h"
#include "platform/physics/BoxCollider.h"
#include "platform/physics/CapsuleCollider.h"
#include "platform/physics/CharacterMover.h"
#include "platform/physics/Joint.h"
#include "platform/physics/MeshCollider.h"
#include "platform/physics/RigidBody.h"
#include "platform/physics/SphereCollider.h"
#include "platform/scene/Template.h"

namespace platform {

void RegisterPhysicsComponents(ComponentTypes& types) {
    types.Add<BoxCollider>("BoxCollider");
    types.Add<CapsuleCollider>("CapsuleCollider");
    types.Add<CharacterMover>("CharacterMover");
    types.Add<Joint>("Joint");
    types.Add<MeshCollider>("MeshCollider");
    types.Add<PathObstacle>("PathObstacle");
    types.Add<RigidBody>("RigidBody");
    types.Add<SphereCollider>("SphereCollider");
}

}  // namespace platform
