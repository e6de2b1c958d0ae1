#pragma once

#include "platform/physics/bodies/RigidBody.h"

#include <vector>

#include <BulletCollision/CollisionShapes/btCollisionShape.h>
#include <BulletDynamics/Dynamics/btRigidBody.h>

namespace platform {

/// What the library has of a body. For the .cpp files of physics only.
struct RigidBody::BulletBody {
    std::vector<std::unique_ptr<btCollisionShape>> shapes;
    std::unique_ptr<btRigidBody> body;
    btTransform offset;  // from the place of the object to that of the library's body, which is its middle
};

}  // namespace platform
