/*
 * Measures what the item dialogs cost: opening them, taking all loot, building them from their
 * template and standing idle. Times are milliseconds of the calling thread, reduced to a median so
 * that one stray sample does not decide, and each benchmark hands its result to bench::Target with
 * an upper limit. Setting up and cleaning away stay outside the measured lambdas.
 */
#include "platform/render/GlStateCache.h"
#include "platform/scene/Template.h"
#include "platform/ui/Canvas.h"
#include "tests/support/Bench.h"
#include "tests/support/BenchWindow.h"
#include "tests/support/PlayedDialogs.h"
#include "ui/GraphicsQuality.h"

namespace game {
namespace {

/// The main thread's milliseconds, with what it spends inside the driver.
template <class Work>
double Milliseconds(Work work) {
    const double start = ThreadSeconds();
    work();
    return (ThreadSeconds() - start) * 1000;
}

// Sorts its own copy and needs at least one value. Five values give the third smallest, and an
// even number gives the upper of the middle two.
double Median(std::vector<double> values) {
    std::ranges::sort(values);
    return values[values.size() / 2];
}

struct FullDialogs : bench::SharedWindow, PlayedDialogs {
    FullDialogs()
        : PlayedDialogs(R"("equip": ["backpack"], "items": { "wood": 100, "axe": 2 },)",
                        &GraphicsQuality::Ultra) {
        FillLoot();
        Run(0.2);
    }
    // Clearing first makes each call leave the same loot: 24 cells, with each of the six ids in
    // four of them.
    void FillLoot() {
        const char* ids[] = {"wood", "stone", "flax", "iron", "scrap", "plank"};
        loot.ClearCells();
        for (int i = 0; i < 24; ++i) Put(loot, i, ids[i % 6], 4);
    }
};

/// Showing a dialog and drawing its first frame, less an ordinary frame; the slowest dialog. Argument 1 is
/// the first opening in a process.
void DialogOpenMilliseconds(benchmark::State& state) {
    FullDialogs game;
    const bool isFirst = state.range(0);
    double slowest = 0;
    for (auto _ : state) {
        for (const char* id : FullDialogs::DialogIds) {
            std::vector<double> costs;
            for (int i = 0; i < (isFirst ? 1 : 5); ++i) {
                // Closing gets a frame of its own, so that its cost falls neither into the
                // ordinary frame nor into the opening.
                game.Close();
                game.Step();
                const double ordinary = Milliseconds([&] { game.Step(); });
                costs.push_back(Milliseconds([&] { game.Open(id), game.Step(); }) - ordinary);
            }
            slowest = std::max(slowest, Median(costs));
        }
    }
    bench::Target::AtMost(state, slowest, 8);
}
// Argument 1 must run first, because the other run opens the dialogs and the process would no
// longer be fresh.
BENCHMARK(DialogOpenMilliseconds)->Arg(1)->Arg(0)->Iterations(1)->Repetitions(1);

void DialogTakeAllMilliseconds(benchmark::State& state) {
    FullDialogs game;
    std::vector<double> costs;
    for (auto _ : state) {
        game.Bag().ClearCells();
        game.FillLoot();
        game.Open("loot");
        costs.push_back(Milliseconds([&] { game.Ui().Container.TakeAllButton.Button->Clicked.Raise(); }));
        // A click that moved nothing would look fast, so loot left behind makes the run an error.
        if (!game.loot.IsEmpty()) state.SkipWithError("the loot was not taken");
    }
    bench::Target::AtMost(state, Median(costs), 1);
}
BENCHMARK(DialogTakeAllMilliseconds)->Iterations(9)->Repetitions(1);

/// Instantiating and initialising a location's full-screen dialogs.
void DialogsBuildMilliseconds(benchmark::State& state) {
    const bench::SharedWindow window;
    PlayedDialogs game;
    std::vector<double> costs;
    for (auto _ : state) {
        SceneObject* root = nullptr;
        costs.push_back(Milliseconds([&] {
            root = Template::Make(game.GetWorld(), "inventory/LocationDialogs");
            root->Find<InventoryUiController>()->Init(game.Manager(), game.Battle());
            root->Find<DialogsController>()->Init(game.Manager(), &game.Battle());
        }));
        // The controllers are disposed in the reverse order of their Init, before the object that
        // holds them is destroyed.
        root->Find<DialogsController>()->Dispose();
        root->Find<InventoryUiController>()->Dispose();
        root->Destroy();
        game.Step();
    }
    bench::Target::AtMost(state, Median(costs), 60);
}
BENCHMARK(DialogsBuildMilliseconds)->Iterations(5)->Repetitions(1);

/// Mesh rebuilds of the dialogs' canvas while each stands open for half a second.
void DialogIdleRepaints(benchmark::State& state) {
    FullDialogs game;
    game.Battle().DetachBattleSystems();  // the needs stand still
    const Canvas& canvas = *game.Ui().Object()->Find<Canvas>();
    int repaints = 0;
    for (auto _ : state) {
        for (const char* id : FullDialogs::DialogIds) {
            game.Open(id);
            game.Run(0.1);
            // Counting starts after 0.1 seconds, so rebuilds caused by the opening itself are left
            // out. With a limit of zero, a single later rebuild is too many.
            const int before = canvas.RebuildCount();
            game.Run(0.5);
            repaints += canvas.RebuildCount() - before;
        }
    }
    bench::Target::AtMost(state, repaints, 0);
}
BENCHMARK(DialogIdleRepaints)->Iterations(1)->Repetitions(1);

}  // namespace
}  // namespace game
