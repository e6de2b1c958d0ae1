#pragma once

#include "platform/base/Math.h"
#include "platform/physics/RaycastHit.h"

#include <optional>
#include <vector>

namespace platform {

/// Raycasts and pathfinding for models, which know no scene. The game passes its world's, a test its own.
class SceneQueries {
 public:
    virtual ~SceneQueries() = default;

    /// The distance to the nearest collider of these layers; none when the ray hits nothing within
    /// `distance`.
    virtual std::optional<float> Raycast(const Ray& ray, float distance, LayerMask layers) = 0;

    /// The corners of the shortest path on the navmesh, the source first. For an unreachable goal it is the
    /// partial path to the nearest reachable point. Empty when the source is off the navmesh. `forPlayer`,
    /// it leads through their own doors, and crosses a trap only when there is no other way.
    virtual std::vector<Vector3> FindPath(Vector3 source, Vector3 goal, bool forPlayer) = 0;
};

/// An endless empty plane: for models without a scene.
class EmptySceneQueries : public SceneQueries {
 public:
    std::optional<float> Raycast(const Ray&, float, LayerMask) override { return {}; }
    std::vector<Vector3> FindPath(Vector3 source, Vector3 goal, bool) override { return {source, goal}; }
};

}  // namespace platform
