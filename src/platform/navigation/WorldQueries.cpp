/*
 * Passes each query on to the world's Physics or Pathfinder, looked up at every call, so nothing
 * is kept between queries.
 */
#include "platform/navigation/WorldQueries.h"

#include "platform/navigation/Pathfinder.h"
#include "platform/physics/Physics.h"
#include "platform/scene/World.h"

namespace platform {

std::optional<float> WorldQueries::Raycast(const Ray& ray, float distance, LayerMask layers) {
    RaycastHit hit;
    // No hit gives an empty optional, distinct from distance zero.
    if (!_world.Single<Physics>().Raycast(ray, distance, hit, layers)) return {};
    return hit.distance;
}

std::vector<Vector3> WorldQueries::FindPath(Vector3 source, Vector3 goal, bool forPlayer) {
    return _world.Single<Pathfinder>().FindPath(source, goal, forPlayer);
}

}  // namespace platform
