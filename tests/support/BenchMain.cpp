/*
 * Runs the registered benchmarks and prints each result beside its target. main puts default
 * options before the caller's, silences the log except for errors, and passes a Lines reporter to
 * the library. Lines picks one repetition to print and records what main needs for the exit code.
 */
#include "platform/base/Log.h"

#include <cstdio>
#include <cstdlib>
#include <vector>

#include <benchmark/benchmark.h>

namespace {

/// One line for each benchmark, from the fastest of its repetitions: what disturbs a run only ever makes it
/// longer.
class Lines : public benchmark::BenchmarkReporter {
 public:
    // Returning false would stop the library from running the benchmarks.
    bool ReportContext(const Context&) override { return true; }

    void ReportRuns(const std::vector<Run>& runs) override {
        const Run* fastest = nullptr;
        for (const Run& run : runs) {
            // Aggregates such as the mean are not runs, and must not compete for the fastest.
            if (run.run_type == Run::RT_Aggregate) continue;
            if (run.error_occurred) {
                std::printf("%-40s failed: %s\n", run.benchmark_name().c_str(), run.error_message.c_str());
                failed = true;
                // One failed repetition drops the whole benchmark, even if others succeeded.
                return;
            }
            if (!fastest || run.GetAdjustedRealTime() < fastest->GetAdjustedRealTime()) fastest = &run;
        }
        if (!fastest) return;
        Print(*fastest);
        ++printed;
    }

    // Both are read by main after the run.
    int printed = 0;
    bool failed = false;

 private:
    static void Print(const Run& run) {
        // Null when the benchmark did not set the counter.
        const auto counter = [&](const char* name) {
            const auto found = run.counters.find(name);
            return found == run.counters.end() ? nullptr : &found->second.value;
        };
        const double* measured = counter("measured");
        // A "measured" counter replaces the time, and its limit is "at most" without a unit.
        // Otherwise the time is compared with "time at most", in the benchmark's own unit.
        const double* atMost = measured ? counter("at most") : counter("time at most");
        const double* atLeast = counter("at least");
        const double value = measured ? *measured : run.GetAdjustedRealTime();
        const char* unit = measured ? "" : benchmark::GetTimeUnitString(run.time_unit);
        std::printf("%-40s %9.3g %-2s", run.benchmark_name().c_str(), value, unit);
        // At 0.04 against at most 0.03 the line ends in MISSED. The exit code does not change.
        if (atMost) std::printf("  at most %g %s%s", *atMost, unit, value > *atMost ? "  MISSED" : "");
        if (atLeast) std::printf("  at least %g%s", *atLeast, value < *atLeast ? "  MISSED" : "");
        std::printf("\n");
        std::fflush(stdout);
    }
};

}  // namespace

int main(int count, char** arguments) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);  // nothing here needs a display
    std::vector<char*> all(arguments, arguments + count);
    // Arrays rather than literals, because the argument list holds pointers to non-const char.
    char repetitions[] = "--benchmark_repetitions=5", shortly[] = "--benchmark_min_time=0.1";
    all.insert(all.begin() + 1, {repetitions, shortly});  // first, so that the caller's own win
    count = static_cast<int>(all.size());
    benchmark::Initialize(&count, all.data());
    // Only errors are printed, so that the log does not come between the figures.
    platform::SetLogEnabled(false);
    platform::AddLogSink([](platform::LogLevel level, std::string_view text) {
        if (level == platform::LogLevel::Error)
            std::fprintf(stderr, "error: %.*s\n", static_cast<int>(text.size()), text.data());
    });
    Lines lines;
    benchmark::RunSpecifiedBenchmarks(&lines);
    // Exits with 1 after a failure, or when nothing was printed, as with a filter that matches no
    // benchmark.
    return lines.printed == 0 || lines.failed;
}
