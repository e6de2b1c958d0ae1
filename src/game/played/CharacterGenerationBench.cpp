#include "battle/animation/CharacterGenerationController.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/scene/Template.h"
#include "tests/support/Bench.h"
#include "tests/support/BenchWindow.h"
#include "tests/support/PlayedGame.h"

#include <epoxy/gl.h>

namespace game {
namespace {

/// A look that nobody wears yet: merging, baking and the upload of the mesh.
void DressCharacter(benchmark::State& state) {
    const bench::SharedWindow window;
    PlayedGame game;
    CharacterGenerationController& generation = *game.GetWorld().All<CharacterGenerationController>().at(0);
    auto* renderer = Template::Make(game.GetWorld(), "characters/Preview")->Find<SkinnedMeshRenderer>();
    int chest = 2;
    for (auto _ : state) {
        chest = 5 - chest;  // jerkin and mail in turn, so that the cache never has it
        generation.GenerateBody({renderer}, {3, chest, 1, 1, 0, 0}, true, true);
        benchmark::DoNotOptimize(&renderer->GetMesh()->Vertices());
        glFinish();
    }
    bench::Target::Time(state, 3);
}
BENCHMARK(DressCharacter)->Iterations(200)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
