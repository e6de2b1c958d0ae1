/*
 * Measures how long the game takes to start on a data folder that an earlier run has already used.
 */
#include "tests/support/Bench.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>

namespace game {
namespace {

const std::filesystem::path Folder = std::filesystem::temp_directory_path() / "rookmoor-bench";

/// Process start to the first screenshot, including shutdown.
void GameSecondStart(benchmark::State& state) {
    std::filesystem::create_directories(Folder);
    std::ofstream(Folder / "script") << "shot " << (Folder / "first.png").string() << "\n";
    const std::string start = "./play --script " + (Folder / "script").string() + " --data " +
                              (Folder / "player").string() + " >" + (Folder / "log").string() + " 2>&1";
    // This untimed run fills the player folder, so that the timed runs are later starts. It also
    // stops the benchmark if the game fails.
    if (std::system(start.c_str()) != 0) state.SkipWithError("the game does not start, see its log");
    for (auto _ : state) std::system(start.c_str());
    bench::Target::Time(state, 2000);
}
// The work happens in a child process, so only wall time shows it.
BENCHMARK(GameSecondStart)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
}  // namespace game
