#pragma once

#include <vector>

namespace platform {

class Animator;
class World;

/// Runs the animators of a world in its frame: `world.Single<Animators>()`. First every figure moves, then
/// hands reach for what others may hold.
class AnimationSystem {
 public:
    explicit AnimationSystem(World& world);

    void Add(Animator& animator);
    void Remove(Animator& animator);

 private:
    void Update();

    World& _world;
    std::vector<Animator*>
        _running;  // in the order in which they were switched on; none where one left meanwhile
};

}  // namespace platform
