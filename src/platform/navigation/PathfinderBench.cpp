/*
 * Measures baking, switching one obstacle and path queries on a generated clearing. Clearing sets
 * up the world, the obstacles and the plan before the timed loop starts, and the benchmarks then
 * build from that plan. Its random numbers start from a fixed seed, so runs with the same
 * arguments get the same layout.
 */
#include "platform/navigation/NavMeshObstacle.h"
#include "platform/navigation/Pathfinder.h"
#include "platform/scene/World.h"
#include "tests/support/Bench.h"

#include <cmath>

namespace platform {
namespace {

/// A clearing of 64 x 64 units, and `count` times as many in a square: trees, rocks and a fence with a gate.
struct Clearing {
    // Must stay the first member, since `pathfinder` is taken from it during initialisation.
    World world;
    Pathfinder& pathfinder = world.Single<Pathfinder>();
    MeshData ground;
    NavMeshSource plan;
    NavMeshObstacle* gate = nullptr;
    uint32_t seed = 1;
    float half;

    // The side grows with the square root so that the area grows with `count`: 10 gives a half of
    // about 101, or ten times 64 x 64.
    explicit Clearing(int count, int obstacles) : half(32 * std::sqrt(static_cast<float>(count))) {
        plan.area = Box::Around({0, 0, 0}, {half * 2, 8, half * 2});
        ground.positions = {{-half, 0, -half}, {-half, 0, half}, {half, 0, half}, {half, 0, -half}};
        ground.triangles = {{0, 1, 2, 0, 2, 3}};
        // The plan refers to `ground` by address, so the Clearing must stay where it is.
        plan.meshes.push_back({&ground});
        for (int i = 0; i < obstacles * count; ++i) {
            NavMeshObstacle* it = Add(Somewhere());
            if (i % 4 == 0) it->Object()->SetEuler({0, Random() * 360, 0});
            if (i % 4 == 0) it->SetBox({0, 0.5f, 0}, {1.2f, 1, 0.8f});
            if (i % 4 != 0) it->SetCylinder({0, 1, 0}, 0.3f, 2);
        }
        // Eleven panels, 2 units wide, stand on each side of a 22 unit square. The middle panel of
        // each side is switched off and leaves an opening; `gate` ends up as the one at x = 11.
        for (int side = 0; side < 4; ++side) {
            for (int i = -5; i <= 5; ++i) {
                const Vector3 place =
                    side % 2 ? Vector3(side == 1 ? -11 : 11, 0, i * 2) : Vector3(i * 2, 0, side ? -11 : 11);
                NavMeshObstacle* it = Add(place);
                it->SetBox({0, 1, 0}, side % 2 ? Vector3(0.2f, 2, 2) : Vector3(2, 2, 0.2f));
                if (i == 0) gate = it;
                if (i == 0) it->SetEnabled(false);
            }
        }
    }
    // The upper 24 bits fit a float exactly, so the result is at least 0 and stays below 1.
    float Random() { return static_cast<float>((seed = seed * 1664525 + 1013904223) >> 8) / (1 << 24); }
    Vector3 Somewhere() {
        const float x = Random();
        return {(x * 2 - 1) * half, 0, (Random() * 2 - 1) * half};
    }
    NavMeshObstacle* Add(Vector3 place) {
        SceneObject* object = world.Make("obstacle");
        object->SetPosition(place);
        return object->Add<NavMeshObstacle>();
    }
};

void BuildGround(benchmark::State& state) {
    Clearing clearing(static_cast<int>(state.range(0)), 200);
    for (auto _ : state) clearing.pathfinder.Build(clearing.plan);
    bench::Target::Time(state, state.range(0) == 1 ? 100 : 1100);
}
BENCHMARK(BuildGround)->Arg(1)->Arg(10)->Unit(benchmark::kMillisecond);

void BuildGroundWithAThousandObstacles(benchmark::State& state) {
    Clearing clearing(1, 1000);
    for (auto _ : state) clearing.pathfinder.Build(clearing.plan);
    bench::Target::Time(state, 100);
}
BENCHMARK(BuildGroundWithAThousandObstacles)->Unit(benchmark::kMillisecond);

void SwitchOneObstacle(benchmark::State& state) {
    // The gate starts disabled, so the first pass closes it. The query after Flush is short, but
    // it has to label the islands again, and that is part of the measured time.
    Clearing clearing(static_cast<int>(state.range(0)), 1000);
    clearing.pathfinder.Build(clearing.plan);
    for (auto _ : state) {
        clearing.gate->SetEnabled(!clearing.gate->IsEnabled());
        clearing.pathfinder.Flush();
        benchmark::DoNotOptimize(clearing.pathfinder.FindPath({0, 0, 0}, {1, 0, 1}));
    }
    bench::Target::Time(state, 2);
}
BENCHMARK(SwitchOneObstacle)->Arg(1)->Arg(10)->Unit(benchmark::kMillisecond);

/// One frame of agents that each request a path ten times a second, to a target up to 20 units away.
void Followers(benchmark::State& state) {
    Clearing clearing(1, 1000);
    clearing.pathfinder.Build(clearing.plan);
    std::vector<std::pair<Vector3, Vector3>> asked;
    while (asked.size() < 1000) {
        asked.emplace_back(clearing.Somewhere(), clearing.Somewhere());
        // Pairs that are too far apart are drawn again until 1000 remain.
        if (Distance(asked.back().first, asked.back().second) > 20) asked.pop_back();
    }
    size_t next = 0;
    for (auto _ : state) {
        // At 30 frames a second, 20 agents make 20 * 10 / 30 + 1 = 7 queries a frame, and 200 make
        // 67. Nothing changes the mesh here, so the islands are labelled once after Build.
        for (int i = 0; i < state.range(0) * 10 / 30 + 1; ++i) {
            const auto& [from, to] = asked[next++ % asked.size()];
            benchmark::DoNotOptimize(clearing.pathfinder.FindPath(from, to));
        }
    }
    bench::Target::Time(state, state.range(0) / 20.0);
}
BENCHMARK(Followers)->Arg(20)->Arg(200)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace platform
