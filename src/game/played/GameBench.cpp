/*
 * Measures two costs of the whole game: the resident memory that its loaded data adds to a bare
 * window, and the wall time of a scripted run of the play executable up to its exit. Both
 * benchmarks keep the player's data in the same "player" folder under the system's temporary
 * directory, and each repeats a run from start to shutdown per iteration.
 */
#include "game/LocalServer.h"
#include "game/Root.h"
#include "platform/app/Application.h"
#include "tests/support/Bench.h"
#include "tests/support/BenchWindow.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>

namespace game {
namespace {

const std::filesystem::path Folder = std::filesystem::temp_directory_path() / "rookmoor-bench";

/// Resident memory with all design data loaded, beyond that of an empty window.
void GameMegabytes(benchmark::State& state) {
    const bench::SharedWindow window;
    double needed = 0;
    for (auto _ : state) {
        ApplicationSettings settings;
        settings.dataFolder = Folder / "player";
        settings.script = ParseScript("wait 1000");
        Application application(std::move(settings));
        application.GetPreferences().SetInt("license", 1);
        LocalServer server(application.DataFolder(), "");
        int frames = 0;
        application.FrameEnded.Add(&application, [&](double) {
            server.SetTime(application.Clock().Now());
            if (++frames == 10) {
                // The bare window's reading is stored negated just before the root is made. Adding
                // the reading taken after Run leaves the growth: 20 MB here and 150 MB at the end
                // give -20 + 150 = 130.
                needed = -bench::SharedWindow::ExtraMegabytes();
                MakeRoot(application, server.ConfigurationAddress());
            }
            if (frames == 1000) application.Quit();
        });
        application.Run();
        needed += bench::SharedWindow::ExtraMegabytes();
    }
    bench::Target::AtMost(state, needed, 150);
}
BENCHMARK(GameMegabytes)->Iterations(1)->Repetitions(1);

/// Process start to the first screenshot, including shutdown.
void GameSecondStart(benchmark::State& state) {
    std::filesystem::create_directories(Folder);
    std::ofstream(Folder / "script") << "shot " << (Folder / "first.png").string() << "\n";
    const std::string start = "./play --script " + (Folder / "script").string() + " --data " +
                              (Folder / "player").string() + " >" + (Folder / "log").string() + " 2>&1";
    // This untimed start uses the same data folder as the timed one below, so the timed start
    // finds what the first has left there.
    if (std::system(start.c_str()) != 0) state.SkipWithError("the game does not start, see its log");
    for (auto _ : state) std::system(start.c_str());
    bench::Target::Time(state, 2000);
}
BENCHMARK(GameSecondStart)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
}  // namespace game
