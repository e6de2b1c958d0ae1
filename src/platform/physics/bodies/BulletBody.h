#pragma once

#include "platform/physics/bodies/RigidBody.h"

#include <vector>

#include <BulletCollision/CollisionShapes/btCollisionShape.h>
#include <BulletDynamics/Dynamics/btRigidBody.h>

namespace platform {

/// The Bullet objects of a RigidBody. For the .cpp files of physics only.
struct RigidBody::BulletBody {
    std::vector<std::unique_ptr<btCollisionShape>> shapes;
    std::unique_ptr<btRigidBody> body;
    btTransform offset;    // from the object's transform to the centre of mass
    btTransform previous;  // the body's transform before the last step
    btTransform shown;     // the one that its object has now, between `previous` and the current one
};

}  // namespace platform
