/*
 * Measures raising an event with eight handlers, once for time and once for heap allocations.
 */
#include "platform/base/Event.h"
#include "tests/support/Bench.h"

namespace platform {
namespace {

struct Counter : Tracked {
    void OnRaised(int value) { sum += value; }
    int64_t sum = 0;
};

struct EightHandlers {
    EightHandlers() {
        for (Counter& counter : counters) event.Add<&Counter::OnRaised>(&counter);
    }
    Counter counters[8];
    Event<int> event;
};

void EventRaise(benchmark::State& state) {
    const EightHandlers all;
    for (auto _ : state) all.event.Raise(1);
    // Uses a sum, so that the compiler can't drop the raises.
    benchmark::DoNotOptimize(all.counters[7].sum);
    bench::Target::Time(state, 50);
}
BENCHMARK(EventRaise);

void EventRaiseAllocations(benchmark::State& state) {
    const EightHandlers all;
    // Read after the handlers were added, so that only the raises count: they pin the list without
    // copying it.
    const int64_t before = bench::Allocations();
    for (auto _ : state) all.event.Raise(1);
    bench::Target::AtMost(state, static_cast<double>(bench::Allocations() - before), 0);
}
BENCHMARK(EventRaiseAllocations);

}  // namespace
}  // namespace platform
