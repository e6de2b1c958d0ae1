#pragma once

#include <vector>

namespace platform {

class Animator;
class World;

/// Updates the animators of a world: `world.Single<AnimationSystem>()`. All skeletons are posed before any IK
/// pass runs, since an IK target may hang on another skeleton.
class AnimationSystem {
 public:
    explicit AnimationSystem(World& world);

    void Add(Animator& animator);
    void Remove(Animator& animator);

 private:
    void Update();

    World& _world;
    std::vector<Animator*> _running;  // in order of enabling; null where one was removed
};

}  // namespace platform
