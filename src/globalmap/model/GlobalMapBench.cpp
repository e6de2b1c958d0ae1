#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "globalmap/model/raids/HomeAssaultModel.h"
#include "tests/support/Bench.h"
#include "tests/support/TestWorld.h"
#include "world/player/Player.h"

namespace game {
namespace {

/// The shipped profile on the road, with every event and the raid running.
struct Traveller : TestWorld {
    Traveller() : TestWorld(TestDesign::Shipped), profile(NewPlayer()) {
        GlobalMapMovement& movement = profile.GlobalMapMovement();
        const auto& places = movement.GlobalMapDescription().Locations();
        for (const auto& [id, event] : movement.Events()) event->Set(profile, places[id], 600, 0);
        profile.HomeAssaults().Get<HomeAssaultModel>("0")->Activate();
        movement.MoveToPoint(places["rook_keep"]);
    }

    Player& profile;
};

/// Steps are tiny, so that trip, events and raid outlast the benchmark.
void Step(Traveller& world) { world.profile.UpdateTime(world.now += 1e-6); }

void TravellingPlayerFrame(benchmark::State& state) {
    Traveller world;
    for (auto _ : state) Step(world);
    bench::Target::Time(state, 20);
}
BENCHMARK(TravellingPlayerFrame)->Unit(benchmark::kMicrosecond);

void TravellingPlayerFrameAllocations(benchmark::State& state) {
    Traveller world;
    int64_t allocations = 0;
    for (auto _ : state) {
        const int64_t before = bench::Allocations();
        world.profile.UpdateTime(world.now += 1.0 / 30);
        allocations += bench::Allocations() - before;
    }
    bench::Target::AtMost(state, static_cast<double>(allocations), 0);
}
BENCHMARK(TravellingPlayerFrameAllocations)->Iterations(3000);  // 100 of the trip's 120 seconds

}  // namespace
}  // namespace game
