#pragma once

#include "platform/physics/SceneQueries.h"

namespace platform {

class World;

/// SceneQueries backed by a world's Physics and Pathfinder.
class WorldQueries final : public SceneQueries {
 public:
    explicit WorldQueries(World& world) : _world(world) {}

    std::optional<float> Raycast(const Ray& ray, float distance, LayerMask layers) override;
    std::vector<Vector3> FindPath(Vector3 source, Vector3 goal, bool forPlayer) override;

 private:
    World& _world;
};

}  // namespace platform
