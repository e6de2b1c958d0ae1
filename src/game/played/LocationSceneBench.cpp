/*
 * Plays the wood scene under Google Benchmark and holds memory, frame time, the main thread's own
 * work and entry time to limits through bench::Target. Most cases build a Brawl, whose constructor
 * fills the place with fighters and runs past the loading screen, and then step it frame by frame.
 * The setup stays outside the timed loop, except where two crowds are compared. LocationEnter
 * needs no crowd and goes through the scene change itself.
 */
#include "location/scene/generation/ProceduralHelper.h"
#include "platform/render/GlStateCache.h"
#include "platform/render/RenderTarget.h"
#include "platform/render/scene/Renderer.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/Bench.h"
#include "tests/support/BenchWindow.h"
#include "tests/support/PlayedGame.h"
#include "ui/GraphicsQuality.h"

#include <chrono>

namespace game {
namespace {

using Clock = std::chrono::steady_clock;

double MillisecondsSince(Clock::time_point start) {
    return std::chrono::duration<double, std::milli>(Clock::now() - start).count();
}

/// The densest wood, with every kind of fighter around a player who never dies.
struct Brawl : bench::SharedWindow, PlayedGame {
    Brawl(const GraphicsQuality& quality, int characters)
        : PlayedGame(R"({ "setup": { "place": "poachers_wood", "position": [0, 0, 0] } })", &quality) {
        // The boost is set first, because the maximum that then fills the health is read after it.
        auto& health = Battle().Character().Stats().Get<LimitedResource>("health");
        health.SetBoostAmount(1e6);
        health.SetAmount(health.Maximum());
        // No area attackers: they would kill their friends.
        constexpr std::array avatars{"raider_knife", "wolf", "poacher", "guard_archer", "wolf"};
        // Counting starts at the characters already there, so the total, not the number spawned,
        // reaches the argument. For i = 6 the avatar is 6 % 5 = 1, a wolf, at a distance of 4 + 6
        // % 4 = 6.
        for (auto i = std::ssize(Battle().Characters()); i < characters; ++i) {
            Spawn(avatars[static_cast<size_t>(i) % avatars.size()],
                  DirectionOf(static_cast<float>(i) * 137.5f) * (4 + static_cast<float>(i % 4)));
        }
        Run(1);  // the loading screen fades out
        // The result is dropped: the frames of the loading screen must not count as driver time in
        // the first OwnWork.
        TakeDrawStats();
    }

    /// Milliseconds per frame that the main thread works outside the driver.
    double OwnWork(int frames) {
        // With 0.5 s on the thread, 0.2 s of it in the driver, 100 frames give (0.5 - 0.2) * 1000
        // / 100 = 3 ms. The frame count must not be zero.
        const double start = ThreadSeconds();
        for (int i = 0; i < frames; ++i) Step();
        return (ThreadSeconds() - start - TakeDrawStats().driverSeconds) * 1000 / frames;
    }
};

/// Resident memory beyond that of an empty window.
void LocationMegabytes(benchmark::State& state) {
    Brawl brawl(GraphicsQuality::Ultra, 25);
    for (auto _ : state) brawl.Step();
    bench::Target::AtMost(state, Brawl::ExtraMegabytes(), 200);
}
BENCHMARK(LocationMegabytes)->Iterations(100)->Repetitions(1);

void LocationFrame(benchmark::State& state, const GraphicsQuality& quality, double budget) {
    Brawl brawl(quality, 25);
    for (auto _ : state) brawl.Step();
    bench::Target::Time(state, budget);
}
BENCHMARK_CAPTURE(LocationFrame, Low, GraphicsQuality::Low, 12)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->Iterations(100);
BENCHMARK_CAPTURE(LocationFrame, High, GraphicsQuality::High, 25)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->Iterations(100);
BENCHMARK_CAPTURE(LocationFrame, Ultra, GraphicsQuality::Ultra, 40)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->Iterations(100);

void LocationOwnMilliseconds(benchmark::State& state) {
    Brawl brawl(GraphicsQuality::High, 25);
    double work = 0;
    for (auto _ : state) work = brawl.OwnWork(100);
    bench::Target::AtMost(state, work, 3);
}
BENCHMARK(LocationOwnMilliseconds)->Iterations(1);

void LocationTenTimesTheCharacters(benchmark::State& state) {
    double growth = 0;
    for (auto _ : state) {
        // Each Brawl is a temporary that dies at the end of its statement, so the two crowds never
        // run side by side. Work in proportion to the crowd would give 10, and the limit of 11
        // leaves a tenth for noise.
        const double few = Brawl(GraphicsQuality::High, 25).OwnWork(60);
        growth = Brawl(GraphicsQuality::High, 250).OwnWork(60) / few;
    }
    bench::Target::AtMost(state, growth, 11);
}
BENCHMARK(LocationTenTimesTheCharacters)->Iterations(1)->Repetitions(1);

void LocationLongestFrameOfAMinute(benchmark::State& state) {
    Brawl brawl(GraphicsQuality::High, 25);
    double longest = 0;
    for (auto _ : state) {
        const auto start = Clock::now();
        brawl.Step();
        longest = std::max(longest, MillisecondsSince(start));
    }
    bench::Target::AtMost(state, longest, 50);
}
// 60 * 30 = 1800 frames, a minute at 30 frames per second.
BENCHMARK(LocationLongestFrameOfAMinute)->Iterations(60 * 30)->Repetitions(1);

/// From the request to the first drawn frame, unloading included. Scripted frames spend no real time on
/// waits.
void LocationEnter(benchmark::State& state) {
    const bench::SharedWindow window;
    PlayedGame game(R"({ "setup": { "place": "poachers_wood" } })");
    // The reference is taken once and written after each Reenter, so the renderer has to outlive
    // the scene. Drawing is off while the scene changes, which leaves the last Step as the one
    // drawn frame.
    bool& draws = game.GetWorld().Single<Renderer>().enabled;
    for (auto _ : state) {
        draws = false;
        game.Reenter();
        draws = true;
        game.Step();
    }
    bench::Target::Time(state, 400);
}
BENCHMARK(LocationEnter)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(3);

}  // namespace
}  // namespace game
