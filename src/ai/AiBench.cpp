/*
 * Measures the cost of the AI in three ways: the AI pass alone, a whole frame of a fight, and the
 * creation of one behaviour. The two battle benchmarks fill a Battlefield, raise everybody's
 * armour and then advance it in a loop. Each benchmark ends by giving its target time to
 * bench::Target.
 */
#include "actors/Characters.h"
#include "actors/ai/IBehaviour.h"
#include "actors/avatars/AvatarDescription.h"
#include "ai/AiFactory.h"
#include "location/model/LocationModel.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/states/States.h"
#include "tests/support/Bench.h"
#include "tests/support/fixtures/Battlefield.h"

#include <chrono>

namespace game {
namespace {

// Deaths would shrink the crowd and make later iterations cheaper. Only characters already in the
// location are covered, so call this after adding the creatures.
void KeepEverybodyAlive(Battlefield& field) {
    field.hero.Stats()["armor"].SetAmount(10000);
    for (CharacterModel* it : field.location->Characters().Items()) it->Stats()["armor"].SetAmount(10000);
}

/// One pass of the AI over a location where some creatures fight the player and the others patrol. The
/// actions advance between the passes, untimed.
void AiTick(benchmark::State& state) {
    Battlefield field;
    field.AddCrowd(static_cast<int>(state.range(0)), 30);
    KeepEverybodyAlive(field);
    // Lets the battle get going before anything is measured.
    field.RunFor(2);
    for (auto _ : state) {
        field.now += 0.1;
        field.actions.Update(0.1);
        field.arrows.system.Update(0.1);
        // Runs before the clock starts, so that this work is not charged to the AI.
        FreeReleased();
        const auto start = std::chrono::steady_clock::now();
        field.ai.Update(0.11);
        // With UseManualTime, only the time reported here counts, which is that of ai.Update
        // alone.
        state.SetIterationTime(
            std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
    // The target is 0.2 for 25 creatures and 2 for 100, the only two sizes registered below.
    bench::Target::Time(state, state.range(0) == 25 ? 0.2 : 2);
}
BENCHMARK(AiTick)->Arg(25)->Arg(100)->UseManualTime()->Iterations(1200)->Unit(benchmark::kMillisecond);

/// A frame of 50 creatures that chase and attack a player who runs circles through a grove.
void FiftyCreaturesFighting(benchmark::State& state) {
    Battlefield field;
    constexpr const char* Kinds[] = {"wolf", "bandit", "boar", "guard", "poacher"};
    // Ten creatures of each kind stand in rows of seven: x runs from 14 to 20, and the integer
    // division i / 7 moves z from -3.5 to 3.5.
    for (int i = 0; i < 50; ++i) field.Add(Kinds[i % 5], {14 + i % 7, 0, i / 7 - 3.5f});
    KeepEverybodyAlive(field);
    for (auto _ : state) {
        const auto yaw = static_cast<float>(field.now - 1000) * 25;
        // Keeps the player on a circle of radius 7 around (20, 0, 0), so the creatures must keep
        // chasing.
        field.hero.SetPosition(Vector3(20, 0, 0) + FromEuler({0, yaw, 0}) * Vector3(0, 0, 7), true);
        field.Step();
    }
    // Guards the meaning of the result: if fewer than 45 of the 50 still target the player, the
    // run is reported as an error, since idle creatures would make the frame look cheap.
    int fighting = 0;
    for (CharacterModel* it : field.location->Characters().Items()) fighting += it->Ai().TargetPlayer();
    if (fighting < 45) state.SkipWithError("the creatures have stopped fighting");
    bench::Target::Time(state, 1);
}
BENCHMARK(FiftyCreaturesFighting)->Iterations(1800)->Unit(benchmark::kMillisecond);

void BuildBehaviour(benchmark::State& state) {
    // Built once outside the loop, so loading the design is not timed.
    const Arena arena;
    const IBehaviourDescription& description = arena.design.Avatars()["raider"].BehaviourDescription();
    for (auto _ : state) {
        benchmark::DoNotOptimize(Instantiate<IBehaviour>(description));
        // Inside the timed loop, so unlike in AiTick its cost is part of the result.
        FreeReleased();
    }
    bench::Target::Time(state, 0.1);
}
BENCHMARK(BuildBehaviour)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
