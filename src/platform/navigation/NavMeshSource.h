#pragma once

#include "platform/base/Math.h"
#include "platform/physics/RaycastHit.h"
#include "platform/render/Mesh.h"

#include <vector>

namespace platform {

/// The agent that the navmesh is baked for.
struct NavAgent {
    float radius = 0.3f;
    float height = 1.8f;
    float stepHeight = 0.3f;
    float slopeLimit = 45;  // degrees
};

/// Input geometry of a navmesh: every surface in the area that is flat enough and has headroom becomes
/// walkable.
struct NavMeshSource {
    Box area;  // may have zero height
    /// Colliders on these layers are included, except triggers and those under a CharacterMover, RigidBody or
    /// NavMeshObstacle.
    LayerMask layers = 0;
    std::vector<MeshInstance> meshes;

    NavAgent agent;
};

}  // namespace platform
