/*
 * Measures how long it takes to generate a location, to fell a tree and to draw frames, and holds
 * most results against a limit. The frame benchmarks share DensestView, which opens a window,
 * looks at the most crowded spot and draws a few frames before the timing starts. The generation
 * benchmarks enter a LocationScene directly.
 */
#include "PlacePreview.h"
#include "location/model/LocationViewDescription.h"
#include "location/model/ResourceObjectModel.h"
#include "platform/render/Blit.h"
#include "platform/render/GlStateCache.h"
#include "platform/render/RenderTarget.h"
#include "platform/render/Window.h"
#include "tests/support/Bench.h"
#include "ui/GraphicsQuality.h"

namespace game {
namespace {

/// It has the most objects.
constexpr const char* LargestPlace = "birch_hollow";

// The window is declared before the preview, which needs it, so it is also destroyed after it.
struct DensestView {
    explicit DensestView(const GraphicsQuality& quality, const std::string& place = LargestPlace)
        : preview(place, 1, "rendering/Daylight") {
        preview.SetQuality(quality);
        preview.LookAt(preview.DensestPoint());
        for (int i = 0; i < 5; ++i) Frame();  // compiles the shaders
        TakeDrawStats();
    }
    void Frame() {
        preview.Frame();
        window.Swap();
    }

    Window window{"bench", 1280, 720};
    PlacePreview preview;
};

/// The first in its process, so nothing is cached: keep it the first benchmark of this program.
void GenerateLargestLocationCold(benchmark::State& state) {
    // The window and Create stay outside the timed loop, which covers entering the location and
    // its first frame.
    Window window("bench", 1280, 720);
    LocationScene scene;
    scene.Create(LargestPlace, 1);
    for (auto _ : state) {
        scene.Enter();
        scene.world.Frame(0);  // scatters the scenery
    }
    bench::Target::Time(state, 250);
}
// One iteration and one repetition, since a second would find the caches filled.
BENCHMARK(GenerateLargestLocationCold)->Unit(benchmark::kMillisecond)->Iterations(1)->Repetitions(1);

/// Each turn also tears the scene of the turn before down.
void GenerateLargestLocation(benchmark::State& state) {
    Window window("bench", 1280, 720);
    LocationScene scene;
    scene.Create(LargestPlace, 1);
    // Entered once before the timing, so that the first turn also has a scene to tear down.
    scene.Enter();
    for (auto _ : state) {
        scene.Enter();
        scene.world.Frame(0);  // scatters the scenery
    }
    bench::Target::Time(state, 250);
}
BENCHMARK(GenerateLargestLocation)->Unit(benchmark::kMillisecond)->Iterations(10);

void FellTree(benchmark::State& state) {
    DensestView view(GraphicsQuality::Low);
    const std::vector<ResourceObjectModel*> trees = view.preview.scene.location->ResourceObjects()["birch"];
    auto tree = trees.begin();
    // Each turn fells another tree, so the 20 iterations set below need at least 20 birches in the
    // place.
    for (auto _ : state) (*tree++)->SetAmount(0);
    bench::Target::Time(state, 2);
}
BENCHMARK(FellTree)->Unit(benchmark::kMillisecond)->Iterations(20);

/// The cheapest frame there is: one textured quad over the window.
void FillRateFloor(benchmark::State& state) {
    Window window("bench", 1280, 720);
    for (auto _ : state) {
        Blit(Texture::White(), nullptr);
        window.Swap();
    }
}
// Real time, because waiting for the graphics card in Swap does not count as processor time. The
// frame benchmarks below do the same.
BENCHMARK(FillRateFloor)->Unit(benchmark::kMillisecond)->UseRealTime();

// The limit comes with the quality: 10 for low, 20 for high and 36 for ultra.
void DensestFrame(benchmark::State& state, const GraphicsQuality* quality, double atMost) {
    DensestView view(*quality);
    for (auto _ : state) view.Frame();
    bench::Target::Time(state, atMost);
}
BENCHMARK_CAPTURE(DensestFrame, Low, &GraphicsQuality::Low, 10)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(DensestFrame, High, &GraphicsQuality::High, 20)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();
BENCHMARK_CAPTURE(DensestFrame, Ultra, &GraphicsQuality::Ultra, 36)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

/// Empty when there is none.
std::string FindWetPlace() {
    // Reads the shipped design, so the benchmark follows its content instead of naming a place.
    const TestWorld world(TestWorld::TestDesign::Shipped);
    for (const auto& [id, view] : world.design.LocationsView()) {
        if (!view->LayerWetTexPath().empty()) return id;
    }
    return "";
}

void ReflectingFrameAtUltra(benchmark::State& state) {
    const std::string wetPlace = FindWetPlace();
    // Reports an error instead of measuring a place without the wet layer.
    if (wetPlace.empty()) return state.SkipWithError("no place has wet ground");
    DensestView view(GraphicsQuality::Ultra, wetPlace);
    for (auto _ : state) view.Frame();
    bench::Target::Time(state, 36);
}
BENCHMARK(ReflectingFrameAtUltra)->Unit(benchmark::kMillisecond)->UseRealTime();

/// Milliseconds per frame on the main thread, outside the driver.
void OwnWorkInDensestFrame(benchmark::State& state) {
    DensestView view(GraphicsQuality::Ultra);
    // Starts after the view is built, so the warm-up frames are left out. DensestView also takes
    // the draw statistics at its end, which keeps their driver time out of the sum below.
    const double start = ThreadSeconds();
    for (auto _ : state) view.Frame();
    // If 40 frames take 0.1 seconds on this thread and 0.04 of them in the driver, 0.06 * 1000 /
    // 40 = 1.5 milliseconds remain, within the limit of 2.
    const double seconds = ThreadSeconds() - start - TakeDrawStats().driverSeconds;
    bench::Target::AtMost(state, seconds * 1000 / static_cast<double>(state.iterations()), 2);
}
BENCHMARK(OwnWorkInDensestFrame)->Unit(benchmark::kMillisecond)->Iterations(40);

}  // namespace
}  // namespace game
