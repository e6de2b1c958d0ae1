/*
 * Times the clearing as it is drawn in a window and holds each result against a target. Two
 * benchmarks time whole frames, one at each quality; the other two work out the main thread's
 * share themselves and check that number instead. All of them go through Shown, which builds the
 * scene and runs ten frames before anything is measured.
 */
#include "Clearing.h"
#include "SunShadow.h"
#include "platform/render/GlStateCache.h"
#include "platform/render/RenderTarget.h"
#include "platform/render/Window.h"
#include "platform/scene/World.h"
#include "tests/support/Bench.h"

namespace clearing {
namespace {

using namespace platform;

/// The clearing as a player sees it, frame by frame.
struct Shown {
    // The place keeps a reference to the world, so the world has to be declared before it.
    Window window{"bench", 1280, 720};
    World world;
    Clearing place;

    Shown(int figures, const char* quality) : place(world, figures, 0.3f) {
        SetQuality(world, quality);
        for (int i = 0; i < 10; ++i) Frame();  // shaders are made, and everybody is on the way
        TakeDrawStats();
    }
    void Frame() {
        world.Frame(1.0 / 30);
        window.Swap();
    }
};

void FrameAtHigh(benchmark::State& state) {
    Shown shown(25, "high");
    for (auto _ : state) shown.Frame();
    bench::Target::Time(state, 1000 / 45.0);
}
BENCHMARK(FrameAtHigh)->Unit(benchmark::kMillisecond);

void FrameAtUltra(benchmark::State& state) {
    Shown shown(25, "ultra");
    for (auto _ : state) shown.Frame();
    bench::Target::Time(state, 1000 / 30.0);
}
BENCHMARK(FrameAtUltra)->Unit(benchmark::kMillisecond);

/// Milliseconds that the main thread works in a frame, without the driver.
double OwnWork(int figures, int frames) {
    Shown shown(figures, "high");
    const double start = ThreadSeconds();
    for (int i = 0; i < frames; ++i) shown.Frame();
    // With 0.30 s of thread time, 0.06 s of it in the driver, 60 frames give 4 ms each.
    return (ThreadSeconds() - start - TakeDrawStats().driverSeconds) * 1000 / frames;
}

void OwnWorkInAFrame(benchmark::State& state) {
    double work = 0;
    for (auto _ : state) work = OwnWork(25, 60);
    bench::Target::AtMost(state, work, 4);
}
BENCHMARK(OwnWorkInAFrame)->Unit(benchmark::kMillisecond)->Iterations(1);

void TenTimesTheFigures(benchmark::State& state) {
    double growth = 0;
    // Work in step with the figures gives at most 10; work for every pair of them would tend
    // towards 100.
    for (auto _ : state) growth = OwnWork(250, 60) / OwnWork(25, 60);
    bench::Target::AtMost(state, growth, 11);
}
BENCHMARK(TenTimesTheFigures)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
}  // namespace clearing
