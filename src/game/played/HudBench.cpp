/*
 * Measures the HUD's share of the main thread's time, the draw calls of its canvases and the
 * frames that pass before a press becomes visible. The first two use one busy scene, whose Frame
 * changes input and values before it steps the game; the last starts from a quiet game, so that a
 * rebuild can be put down to the press.
 */
#include "battle/BattleUiControllerBase.h"
#include "platform/render/GlStateCache.h"
#include "platform/render/RenderTarget.h"
#include "platform/render/scene/Renderer.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/VisibleObjects.h"
#include "platform/ui/paint/CanvasMesh.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/Bench.h"
#include "tests/support/BenchWindow.h"
#include "tests/support/PlayedGame.h"

namespace game {
namespace {

/// The HUD at its busiest: all three bars moving, the joystick held, the need icons and the enemy bar shown.
struct BusyHud : bench::SharedWindow, PlayedGame {
    BusyHud() : PlayedGame(R"({ "setup": { "stats": { "hunger": 85, "thirst": 85, "cleanliness": 95 } } })") {
        Run(1);  // the loading screen fades
        enemy = &Spawn("deer", {1, 0, 0});
        Battle().PlayerView().SetTarget(enemy);
        GetWorld().Single<Renderer>().enabled = true;
        input.Press(0, {200, 200});
        for (int i = 0; i < 30; ++i) Frame();  // fills the atlas
    }
    // The held finger circles (200, 200) at a radius of 40, and 0.3 radians a frame make a full
    // turn in about 21 frames. Values flip at every tenth frame: health goes to 40 at frame 10, to
    // 90 at frame 20 and back to 40 at frame 30.
    void Frame() {
        const float angle = static_cast<float>(++frame) * 0.3f;
        input.Move(0, Vector2(200, 200) + Vector2(std::cos(angle), std::sin(angle)) * 40.0f);
        if (frame % 10 == 0) {
            Battle().Character().Stats()["health"].SetAmount(frame % 20 ? 40 : 90);
            enemy->Model().Stats()["health"].SetAmount(frame % 20 ? 20 : 45);
            Player::Current().Resources()["experience"].SetAmount(frame % 20 ? 10 : 40);
        }
        Step();
    }
    /// The main thread's milliseconds per frame outside the driver.
    double Measure(bool showHud) {
        constexpr int Frames = 20;
        Battle().BattleUiController->MainCanvas()->Object()->SetActive(showHud);
        // The frame after the switch absorbs the cost of showing or hiding the canvas. The driver
        // time gathered so far is then discarded, so the subtraction below covers just the
        // measured frames.
        Frame();
        TakeDrawStats();
        const double start = ThreadSeconds();
        for (int i = 0; i < Frames; ++i) Frame();
        return (ThreadSeconds() - start - TakeDrawStats().driverSeconds) * 1000 / Frames;
    }

    // Initialised after the PlayedGame base, whose world it needs, and before the constructor
    // body, which already presses with it.
    Input& input = *GetWorld().Single<Pointers>().GetInput();
    CharacterController* enemy;
    int frame = 0;
};

/// The difference between frames with and without the HUD's canvas; the median of several rounds.
void HudMilliseconds(benchmark::State& state) {
    BusyHud hud;
    std::vector<double> costs;
    for (auto _ : state) {
        const double with = hud.Measure(true);
        costs.push_back(with - hud.Measure(false));
    }
    std::ranges::sort(costs);
    // With nine iterations the sorted index is 9 / 2 = 4, the middle one, so a few disturbed
    // rounds don't move the result.
    bench::Target::AtMost(state, costs[costs.size() / 2], 0.4);
}
BENCHMARK(HudMilliseconds)->Iterations(9)->Repetitions(1);

void HudDrawCalls(benchmark::State& state) {
    BusyHud hud;
    size_t calls = 0;
    for (auto _ : state) {
        for (const Canvas* canvas :
             hud.Battle().BattleUiController->MainCanvas()->Object()->FindAllBelow<Canvas>()) {
            calls += canvas->GetMesh().DrawCalls();
        }
    }
    bench::Target::AtMost(state, static_cast<double>(calls), 10);
}
BENCHMARK(HudDrawCalls)->Iterations(1)->Repetitions(1);

/// From a touch to the frame that draws the button pressed.
void HudFramesUntilAPressShows(benchmark::State& state) {
    const bench::SharedWindow window;
    PlayedGame game;
    game.Run(1);
    game.GetWorld().Single<Renderer>().enabled = true;
    game.Step();
    const VisibleObject attack = FindVisible(game.GetWorld(), "Attack").value();
    const Canvas& canvas = *attack.object->FindAbove<Canvas>();
    const int rebuilds = canvas.RebuildCount();
    int frames = 0;
    for (auto _ : state) {
        game.GetWorld().Single<Pointers>().GetInput()->Press(0, attack.rect.Center());
        // Stops once the button's scale has changed and the canvas has been rebuilt, as one
        // without the other would not show on the screen. Ten frames are the limit, so a press
        // that never shows reports 10 against a target of 1.
        for (; frames < 10 && (attack.object->LocalScale().x == 1 || canvas.RebuildCount() == rebuilds);
             ++frames)
            game.Step();
    }
    bench::Target::AtMost(state, frames, 1);
}
BENCHMARK(HudFramesUntilAPressShows)->Iterations(1)->Repetitions(1);

}  // namespace
}  // namespace game
