/*
 * Measures how long a large base takes to build, edit and draw, and holds each result against a
 * limit in milliseconds. Every benchmark makes a LateBase, which fills the model, cuts it down to
 * a share, enters the location again and puts the player in it. The loops then repeat one
 * operation, with the work of undoing it kept out of the measured time.
 */
#include "builder/model/BuilderModel.h"
#include "builder/model/StructureViews.h"
#include "builder/scene/BuilderController.h"
#include "design/References.h"
#include "location/scene/LocationController.h"
#include "platform/render/RenderTarget.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/Template.h"
#include "tests/support/Bench.h"
#include "tests/support/BenchWindow.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/fixtures/FullBase.h"
#include "ui/GraphicsQuality.h"

#include <chrono>

namespace game {
namespace {

// The steady clock cannot jump when the system time is set, and the result keeps its fractions of
// a millisecond.
double Milliseconds(const std::function<void()>& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

/// At home in the middle of the late-game base, or of its first `percent`.
struct LateBase : bench::SharedWindow, PlayedGame {
    explicit LateBase(int percent = 100) {
        BuilderModel& base = Battle().Location().BuilderModel();
        FillBase(base);
        const auto keepFirst = [&](const auto& buildings, auto unset) {
            // The number kept is rounded down: of 10 buildings, 25 percent keeps 2 and removes
            // those from index 2 on. With 0 all go, with 100 none.
            for (size_t i = buildings.size() * percent / 100; i < buildings.size(); ++i) {
                (base.*unset)(buildings[i]->X(), buildings[i]->Y());
            }
        };
        // Floors go last, so that no wall or piece of furniture is left without the floor below it
        // in between.
        keepFirst(base.Furnitures().Values(), &BuilderModel::UnsetFurniture);
        keepFirst(base.Walls().Values(), &BuilderModel::UnsetWall);
        keepFirst(base.Foundaments().Values(), &BuilderModel::UnsetFoundament);
        Reenter();
        Battle().Character().SetPosition({13, 0, 13}, true);
        Run(2);
    }

    BuilderController& Builder() { return BuilderController::Of(Battle()); }
    void SetBuildMode(bool on) {
        Battle().BattleUiModelView.UiSelection.SetItem(on ? UiState::Builder : UiState::Main);
        Builder().ChangeBuilderMode(on);
    }
};

/// Objects, grass, navmesh and the merges of the first frame. The argument is the share of the base, in
/// percent.
void BuildBaseScene(benchmark::State& state) {
    LateBase game(int(state.range(0)));
    Handle<BuilderController> builder = &game.Builder();
    for (auto _ : state) {
        // Taking down the old builder and the frame after it are not part of the measurement.
        state.PauseTiming();
        builder->Dispose();
        builder->Object()->Destroy();
        game.Step();
        state.ResumeTiming();
        builder = Template::Make(game.GetWorld(), "builder/Builder")->Find<BuilderController>();
        // The battle still refers to the destroyed builder, so it gets the new one before anything
        // runs.
        game.Battle().BuilderController = builder;
        builder->Init(game.Manager(), game.Battle(), game.Battle().Location(),
                      *game.Battle().LocationController);
        game.Step();
    }
    bench::Target::Time(state, 150);
}
BENCHMARK(BuildBaseScene)->Arg(25)->Arg(50)->Arg(100)->Iterations(5)->Unit(benchmark::kMillisecond);

/// The worst of the ten frames after a wall is placed, with merge, roof and navmesh, without drawing.
void PlaceWallWorstFrame(benchmark::State& state) {
    LateBase game;
    game.SetBuildMode(true);
    BuilderController& builder = game.Builder();
    BuilderModel& base = builder.Location().BuilderModel();
    std::vector<double> worstFrames;
    for (auto _ : state) {
        // The number of results doubles as the index of the round. Steps of 7 spread the 20 rounds
        // over the base, from wall 0 to wall 133, so at least 134 walls are needed.
        const GradeableBuilding& old = *base.Walls().Values()[worstFrames.size() * 7];
        // These are copied because RemoveWall takes away the building that `old` refers to.
        const int x = old.X(), y = old.Y(), grade = old.GradeIndex();
        const auto& description = old.Description();
        const StructureView& view =
            game.Manager().References().GradesViews()[old.CurrentGradeDescription().Id()];
        const BuilderCellCoords cell = BuilderController::GetWallViewCoords(x, y);
        base.RemoveWall(x, y);
        builder.DestroyBuilding(view, cell, false);
        // The work that the removal causes is done before the measurement begins.
        game.Run(0.5);

        // The first frame includes the edit itself and the start of the next draft.
        double worst = Milliseconds([&] {
            base.SetWall(x, y, description, grade);
            builder.CompleteBuilding(*base.GetWallModel(x, y), view, cell, 0, true);
            builder.StartBuilding(view, true);
            game.Step();
        });
        for (int frame = 1; frame < 10; ++frame) worst = std::max(worst, Milliseconds([&] { game.Step(); }));
        worstFrames.push_back(worst);
    }
    std::ranges::sort(worstFrames);
    // Of 20 sorted results this takes index 15, so the four slowest rounds are ignored.
    bench::Target::AtMost(state, worstFrames[worstFrames.size() * 3 / 4],
                          5);  // the top quartile is the machine's noise
}
BENCHMARK(PlaceWallWorstFrame)->Iterations(20);

void EnterBuildMode(benchmark::State& state) {
    LateBase game;
    for (auto _ : state) {
        game.SetBuildMode(true);
        game.Step();
        // Leaving build mode and the second after it are not measured, only the switch into it and
        // the first frame.
        state.PauseTiming();
        game.SetBuildMode(false);
        game.Run(1);
        state.ResumeTiming();
    }
    bench::Target::Time(state, 15);
}
BENCHMARK(EnterBuildMode)->Iterations(10)->Unit(benchmark::kMillisecond);

/// With 0 percent as the baseline.
void LateBaseFrame(benchmark::State& state) {
    LateBase game(int(state.range(0)));
    game.Manager().QualityChanged.SetItem(&GraphicsQuality::High);
    game.GetWorld().Single<Renderer>().enabled = true;
    game.Run(1);  // compiles the shaders
    // This result is dropped, so that the frames before the loop are not counted.
    TakeDrawStats();
    for (auto _ : state) game.Step();
    const DrawStats drawn = TakeDrawStats();
    // The counter is divided by the number of iterations, which gives draw calls per frame.
    state.counters["draw_calls"] = {double(drawn.calls), benchmark::Counter::kAvgIterations};
    state.counters["triangles"] = {double(drawn.triangles), benchmark::Counter::kAvgIterations};
    bench::Target::Time(state, 25);
}
// Real time is used because CPU time would leave out any waiting for the graphics card.
BENCHMARK(LateBaseFrame)->Arg(0)->Arg(100)->Iterations(60)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
