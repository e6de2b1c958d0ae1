/*
 * Times two costs of a late save: building the whole game from it, and catching up on thirty days
 * that passed while it was closed. Each benchmark makes its world and save before the timed loop.
 */
#include "builder/model/workbench/IWorkbench.h"
#include "tests/support/Bench.h"
#include "tests/support/TestWorld.h"
#include "tests/support/fixtures/LateGame.h"
#include "world/player/Player.h"

#include <optional>

namespace game {
namespace {

struct LateWorld : TestWorld {
    LateWorld() : TestWorld(TestDesign::Shipped) {}
    NodePtr save = MakeLateGameSave(*this);
};

/// Includes freeing the models of the previous turn.
void BuildAllModels(benchmark::State& state) {
    LateWorld world;
    for (auto _ : state) {
        const LoadedGame game(world, world.save);
        FreeReleased();
    }
    bench::Target::Time(state, 30);
}
BENCHMARK(BuildAllModels)->Unit(benchmark::kMillisecond);

void CatchUpThirtyDays(benchmark::State& state) {
    LateWorld world;
    const double closed = world.now;
    std::optional<LoadedGame> game;
    for (auto _ : state) {
        state.PauseTiming();
        // Each round starts from the same moment; otherwise the clock would gain thirty days per
        // iteration. Loading, and freeing the previous game, happen while the timer is paused.
        world.now = closed;
        game.emplace(world, world.save);
        FreeReleased();
        state.ResumeTiming();

        game->player.UpdateTime(world.now += 30 * 86400);
        for (IWorkbench* workbench : game->Workbenches()) workbench->Update();
    }
    bench::Target::Time(state, 10);
}
BENCHMARK(CatchUpThirtyDays)->Unit(benchmark::kMillisecond)->Iterations(20);

}  // namespace
}  // namespace game
