/*
 * Passes each query on to the world's Physics or Paths, looked up at every call, and keeps no
 * results.
 */
#include "platform/paths/WorldQueries.h"

#include "platform/paths/Paths.h"
#include "platform/physics/Physics.h"
#include "platform/scene/World.h"

namespace platform {

std::optional<float> WorldQueries::HitDistance(const Ray& ray, float distance, LayerMask layers) {
    RayHit hit;
    // No hit gives an empty optional, distinct from distance zero.
    if (!_world.Single<Physics>().Hit(ray, distance, hit, layers)) return {};
    return hit.distance;
}

std::vector<Vector3> WorldQueries::FindPath(Vector3 source, Vector3 goal) {
    return _world.Single<Paths>().Find(source, goal);
}

}  // namespace platform
