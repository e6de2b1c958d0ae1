/*
 * Times two costs of a base: bringing its workbenches up to date after thirty days, and building
 * and removing a single wall. Both work on a base from FillBase, which the second can empty first.
 * What each turn uses up, the loaded model or the wood, is renewed inside the loop, and only the
 * reload is kept out of the timing.
 */
#include "actors/CharacterModel.h"
#include "builder/model/BuilderModel.h"
#include "builder/model/workbench/IWorkbench.h"
#include "inventory/Inventories.h"
#include "tests/support/Bench.h"
#include "tests/support/TestWorld.h"
#include "tests/support/fixtures/FullBase.h"
#include "world/player/Player.h"

namespace game {
namespace {

struct FullBase : TestWorld {
    FullBase() : TestWorld(TestDesign::Shipped) { FillBase(base); }
    BuilderModel base{30, 30, design, *this, JsonNode::Make()};
};

void CatchUpTwentyWorkbenchesAfterThirtyDays(benchmark::State& state) {
    FullBase world;
    world.now += 30 * 86400;
    std::unique_ptr<BuilderModel> loaded;
    for (auto _ : state) {
        state.PauseTiming();
        // Update uses up the waiting time, so each turn needs a fresh model from the save. The
        // assignment also destroys the previous model while the clock is stopped.
        loaded = std::make_unique<BuilderModel>(30, 30, world.design, world, world.base.Serialize());
        FreeReleased();
        state.ResumeTiming();
        for (IFurnitureBuilding* piece : loaded->Furnitures().Get("workbench")) {
            dynamic_cast<WorkbenchFurnitureBuilding&>(*piece).Workbench().Update();
        }
    }
    bench::Target::Time(state, 10);
}
BENCHMARK(CatchUpTwentyWorkbenchesAfterThirtyDays)->Unit(benchmark::kMillisecond)->Iterations(100);

/// One turn builds a wall and removes it again; the argument is 1 for a full base. The price is paid from a
/// bag, as in the game.
void BuildAndRemoveAWall(benchmark::State& state) {
    FullBase world;
    if (state.range(0) == 0) world.base.ClearAll();
    Player& player = world.NewPlayer();
    Inventories& bag = player.Character().Inventories();
    const IGradeableBuildingDescription& wall = world.design.BuilderWalls()["wall"];
    // Wall cell (1, 0) lies on the border of the grid, so its other side is outside and only
    // foundation (0, 0) can carry it.
    world.base.SetFoundament(0, 0, world.design.BuilderFoundaments()["default"], 0);
    for (auto _ : state) {
        bag.Add(*world.Stack("wood", 3));
        if (world.base.CheckBuildWall(&player, 1, 0, wall) != ECheckBuilding::OK) {
            state.SkipWithError("the wall was refused");
            break;
        }
        world.base.BuildWall(&player, 1, 0, wall);
        world.base.RemoveWall(1, 0);
        FreeReleased();
    }
    bench::Target::Time(state, 20);
}
BENCHMARK(BuildAndRemoveAWall)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
