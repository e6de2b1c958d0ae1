/*
 * Runs as the world's animation step: it updates the enabled animators, then raises their IK
 * passes. Callbacks may add or remove animators meanwhile, so both loops go by index up to a count
 * taken beforehand.
 */
#include "platform/animation/AnimationSystem.h"

#include "platform/animation/Animator.h"
#include "platform/scene/World.h"

#include <algorithm>

namespace platform {

AnimationSystem::AnimationSystem(World& world) : _world(world) {
    world.AddStep(Stage::Animation, [this] { Update(); });
}

void AnimationSystem::Add(Animator& animator) { _running.push_back(&animator); }
// Leaves a null rather than erasing, since a removal during Update would shift the animators still
// to be visited; the next Update drops the nulls.
void AnimationSystem::Remove(Animator& animator) { std::ranges::replace(_running, &animator, nullptr); }

void AnimationSystem::Update() {
    std::erase(_running, nullptr);
    const size_t count = _running.size();  // animators enabled during the update start next frame
    const auto delta = float(_world.Time().delta);
    for (size_t i = 0; i < count; ++i) {
        if (Animator* it = _running[i]) Guarded("an animator", [&] { it->Update(delta); });
    }
    for (size_t i = 0; i < count; ++i) {
        if (const Animator* it = _running[i]) it->IkPass.Raise();
    }
}

}  // namespace platform
