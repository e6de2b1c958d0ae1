#pragma once

#include "platform/base/Space.h"
#include "platform/physics/RayHit.h"

#include <optional>
#include <vector>

namespace platform {

/// What models ask of the space around them. The game gives them the one of its scene, a test one of its own.
class SpaceQueries {
 public:
    virtual ~SpaceQueries() = default;

    /// How far a ray gets until a collider of these layers stops it; nothing when it gets as far as
    /// `distance`.
    virtual std::optional<float> HitDistance(const Ray& ray, float distance, LayerMask layers) = 0;

    /// The corners of the shortest way over the walkable ground, the source first. When the goal cannot be
    /// reached the way ends at the nearest point that can. Empty when the source is not near any ground.
    virtual std::vector<Vector3> FindPath(Vector3 source, Vector3 goal) = 0;
};

/// An endless empty plain: for models without a scene.
class OpenSpace : public SpaceQueries {
 public:
    std::optional<float> HitDistance(const Ray&, float, LayerMask) override { return {}; }
    std::vector<Vector3> FindPath(Vector3 source, Vector3 goal) override { return {source, goal}; }
};

}  // namespace platform
