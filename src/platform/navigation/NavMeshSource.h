#pragma once

#include "platform/base/Math.h"
#include "platform/physics/RaycastHit.h"
#include "platform/render/Mesh.h"

#include <vector>

namespace platform {

/// Whom the ground is made for.
struct NavAgent {
    float radius = 0.3f;
    float height = 1.8f;
    float stepHeight = 0.3f;  // the highest one it climbs
    float slopeLimit = 45;    // the steepest one, in degrees
};

/// What walkable ground is made of: every surface within the area that is flat enough to walk on and has room
/// above it.
struct NavMeshSource {
    Box area;  // for flat ground it may be flat
    /// Colliders of these layers. Left out are triggers, what walks or falls, and what has a NavMeshObstacle
    /// on its object or above, since that speaks for it.
    LayerMask layers = 0;
    std::vector<MeshInstance> meshes;

    NavAgent agent;
};

}  // namespace platform
