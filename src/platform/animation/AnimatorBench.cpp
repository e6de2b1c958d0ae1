/*
 * Measures world frames with a crowd of animated characters whose hand and gaze are set in the IK
 * pass, which has to be repeated every frame.
 */
#include "platform/animation/Animator.h"
#include "platform/render/models/Model.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "tests/support/Bench.h"

namespace platform {
namespace {

/// One frame of walking characters with hand IK and look-at.
void AnimatedCharacters(benchmark::State& state) {
    World world;
    for (int i = 0; i < state.range(0); ++i) {
        SceneObject* character = world.Make("Character");
        character->Add<SkinnedMeshRenderer>()->SetModel(*Model::Load("people/person"));
        auto* animator = character->Add<Animator>();
        animator->SetStateMachine(StateMachine::Load("person"));
        // Speeds run from 0.4 to 3.46 in ten steps, so neighbours differ in speed.
        animator->SetFloat(AnimatorId("GroundSpeed"), 0.4f + 3.4f * float(i % 10) / 10);
        animator->IkPass.Add(character, [animator] {
            animator->SetHandIk(Hand::Left, {-0.1f, 1.3f, 0.3f}, {1, 0, 0, 0}, 1);
            animator->LookAt({1, 1, 3}, 0.5f);
        });
    }
    for (auto _ : state) world.Frame(1.0 / 30);
    // The target grows with the crowd: 25 characters give 0.1 and 250 give 1.
    bench::Target::Time(state, double(state.range(0)) / 25 * 0.1);
}
BENCHMARK(AnimatedCharacters)->Arg(25)->Arg(250)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace platform
