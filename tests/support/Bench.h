#pragma once

#include <cstdint>

#include <benchmark/benchmark.h>

namespace bench {

/// The figure that a benchmark has to reach, stated after its loop. The program prints one line for each:
/// name, measured, asked for.
struct Target {
    /// The time of one turn of the loop, in the unit of the benchmark.
    static void Time(benchmark::State& state, double atMost) { state.counters["time at most"] = atMost; }
    static void AtMost(benchmark::State& state, double measured, double asked) {
        state.counters["measured"] = measured;
        state.counters["at most"] = asked;
    }
    static void AtLeast(benchmark::State& state, double measured, double asked) {
        state.counters["measured"] = measured;
        state.counters["at least"] = asked;
    }
};

/// How often this thread has asked for memory so far.
int64_t Allocations();

}  // namespace bench
