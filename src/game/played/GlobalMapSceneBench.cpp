#include "globalmap/scene/roads/RoadController.h"
#include "platform/render/GlStateCache.h"
#include "platform/render/RenderTarget.h"
#include "platform/render/scene/LineRenderer.h"
#include "platform/render/scene/Renderer.h"
#include "tests/support/Bench.h"
#include "tests/support/BenchWindow.h"
#include "tests/support/PlayedMap.h"
#include "ui/GraphicsQuality.h"

namespace game {
namespace {

/// The view from home with fog, all points and a moving marker.
struct BusyMap : bench::SharedWindow, PlayedMap {
    BusyMap() {
        Manager().QualityChanged.SetItem(&GraphicsQuality::High);
        SpawnAllEvents(600);
        Movement().MoveToPoint(Place("poachers_wood"));
        GetWorld().Single<Renderer>().enabled = true;
        Run(1);  // compiles the shaders
        TakeDrawStats();
    }
};

void MapFrame(benchmark::State& state) {
    BusyMap map;
    for (auto _ : state) map.Step();
    bench::Target::Time(state, 18);
}
BENCHMARK(MapFrame)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(100);

/// The main thread's work per frame outside the driver.
void MapOwnMilliseconds(benchmark::State& state) {
    BusyMap map;
    const double start = ThreadSeconds();
    for (auto _ : state) map.Step();
    const double seconds = ThreadSeconds() - start - TakeDrawStats().driverSeconds;
    bench::Target::AtMost(state, seconds * 1000 / static_cast<double>(state.iterations()), 1);
}
BENCHMARK(MapOwnMilliseconds)->Iterations(100);

void MapRoadOf100Units(benchmark::State& state) {
    const bench::SharedWindow window;
    PlayedMap map;
    RoadController& roads = *map.Map().Container.RoadController;
    for (auto _ : state) roads.Generate({-30, -20}, {30, 60}, 1, -1, *roads.WalkLineRenderer);
    bench::Target::Time(state, 1);
}
BENCHMARK(MapRoadOf100Units)->Unit(benchmark::kMillisecond)->Iterations(200);

/// From the request to the first drawn frame, unloading included. Scripted frames spend no real time on
/// waits.
void MapEnter(benchmark::State& state) {
    const bench::SharedWindow window;
    PlayedMap map;
    bool& draws = map.GetWorld().Single<Renderer>().enabled;
    for (auto _ : state) {
        draws = false;
        map.ReloadMap();
        draws = true;
        map.Step();
    }
    bench::Target::Time(state, 300);
}
BENCHMARK(MapEnter)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(3);

}  // namespace
}  // namespace game
