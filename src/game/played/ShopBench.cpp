#include "app/dialogs/DialogsController.h"
#include "platform/render/GlStateCache.h"
#include "platform/render/RenderTarget.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/Template.h"
#include "platform/ui/layout/Layout.h"
#include "shop/ui/screen/ShopDialogController.h"
#include "tests/support/Bench.h"
#include "tests/support/BenchWindow.h"
#include "tests/support/PlayedGame.h"

namespace game {

namespace {

struct DrawnShop : bench::SharedWindow, PlayedGame {
    DrawnShop() {
        Run(1);  // the loading screen fades
        GetWorld().Single<Renderer>().enabled = true;
        Step();
    }
    DialogsController& Dialogs() const { return *Manager().ModelView.DialogsModel.Dialogs(); }
    /// The main thread's milliseconds outside the driver.
    static double Measure(const std::function<void()>& work) {
        TakeDrawStats();
        const double start = ThreadSeconds();
        work();
        return (ThreadSeconds() - start - TakeDrawStats().driverSeconds) * 1000;
    }
    /// The slowest frame that opens the shop on a tab.
    double OpenEveryTab() {
        double slowest = 0;
        for (const char* tab : {"equipment", "supplies", "boxes", "boosts", "money", "inbox"}) {
            slowest = std::max(slowest, Measure([&] {
                                   Dialogs().ShowDialog("shop", {{"category", tab}});
                                   Step();
                               }));
        }
        return slowest;
    }
};

/// The screen with all its tabs and cards, as a scene builds it.
void ShopBuild(benchmark::State& state) {
    DrawnShop game;
    for (auto _ : state) {
        SceneObject* screen = Template::Make(game.GetWorld(), "shop/ShopDialog", game.Dialogs().Object());
        screen->Find<ShopDialogController>()->Init(game.Manager(), game.Dialogs());
        RebuildLayout(*screen->Find<RectTransform>());
        screen->Find<ShopDialogController>()->Dispose();
        screen->Destroy();
    }
    bench::Target::Time(state, 30);
}
BENCHMARK(ShopBuild)->Iterations(10)->Unit(benchmark::kMillisecond);

/// With the pictures and glyphs still to be rasterised.
void ShopFirstOpenMilliseconds(benchmark::State& state) {
    DrawnShop game;
    for (auto _ : state) bench::Target::AtMost(state, game.OpenEveryTab(), 8);
}
BENCHMARK(ShopFirstOpenMilliseconds)->Iterations(1)->Repetitions(1);

void ShopOpenMilliseconds(benchmark::State& state) {
    DrawnShop game;
    game.OpenEveryTab();
    for (auto _ : state) bench::Target::AtMost(state, game.OpenEveryTab(), 8);
}
BENCHMARK(ShopOpenMilliseconds)->Iterations(1)->Repetitions(1);

/// The difference between frames with and without the tab that has two running timers; the median of several
/// rounds.
void ShopTimersMilliseconds(benchmark::State& state) {
    constexpr int Frames = 30;
    DrawnShop game;
    game.Dialogs().ShowDialog("shop", {{"category", "equipment"}});
    SceneObject& screen = *game.Dialogs().CurrentDialog()->Object();
    const auto measure = [&](bool shown) {
        screen.SetActive(shown);
        game.Step();
        return game.Measure([&] { game.Run(Frames * Application::FrameLength); }) / Frames;
    };
    std::vector<double> costs;
    for (auto _ : state) {
        const double with = measure(true);
        costs.push_back(with - measure(false));
    }
    std::ranges::sort(costs);
    bench::Target::AtMost(state, costs[costs.size() / 2], 0.3);
}
BENCHMARK(ShopTimersMilliseconds)->Iterations(5)->Repetitions(1);

}  // namespace

}  // namespace game
