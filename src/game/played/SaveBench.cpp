/*
 * Measures saving a late game and starting the program from such a save. The fixture loads the
 * game and owns a ring of save slots in a temporary folder, which it empties at the start and
 * removes at the end. As the folder's path is fixed, only one Saver may exist at a time. Two
 * benchmarks share its Save: one takes the time outside the wait, the other the whole time.
 */
#include "app/save/SaveJob.h"
#include "app/save/SaveRing.h"
#include "globalmap/model/GlobalMapModel.h"
#include "platform/base/SafeFile.h"
#include "tests/support/Bench.h"
#include "tests/support/TestWorld.h"
#include "tests/support/fixtures/LateGame.h"
#include "world/player/Player.h"

#include <chrono>
#include <cstdio>

namespace game {
namespace {

namespace fs = std::filesystem;
using Clock = std::chrono::steady_clock;

const fs::path Folder = fs::temp_directory_path() / "rookmoor-save-bench";

double Milliseconds(Clock::duration duration) {
    return std::chrono::duration<double, std::milli>(duration).count();
}

/// The late game and an empty save ring.
struct Saver : TestWorld {
    Saver()
        : TestWorld(TestDesign::Shipped),
          loaded(*this, MakeLateGameSave(*this)),
          ring(EmptyFolder(), nullptr) {}
    ~Saver() override { fs::remove_all(Folder); }

    static fs::path EmptyFolder() {
        // Clears what an interrupted run may have left, so the ring starts empty.
        fs::remove_all(Folder);
        fs::create_directories(Folder);
        return Folder;
    }

    /// The steps of CryptoManager's save. Returns the milliseconds that the main thread did not spend
    /// waiting.
    double Save() {
        const auto start = Clock::now();
        const NodePtr document = JsonNode::Make();
        document->Set("player", loaded.player.Serialize());
        document->Set("locations", loaded.map->Serialize());
        auto job = MakeJob<SaveJob>(document, ring.NextSlot(), nullptr);
        job->Start();
        const auto started = Clock::now();
        ThreadedJob::WaitForAll();
        const auto finished = Clock::now();
        ring.Commit();
        job = nullptr;
        // Adds the parts before and after the wait. With 3 ms to serialize and start, 20 ms of
        // waiting and 1 ms to commit and release the job, the result is 4.
        return Milliseconds(started - start + (Clock::now() - finished));
    }

    LoadedGame loaded;
    SaveRing ring;
};

void SaveMainThreadMilliseconds(benchmark::State& state) {
    Saver saver;
    std::vector<double> times;
    for (auto _ : state) times.push_back(saver.Save());
    std::ranges::sort(times);
    // The median keeps a single slow save from deciding the result. Of 30 sorted times it takes
    // index 15, the upper of the two middle ones.
    bench::Target::AtMost(state, times[times.size() / 2], 1);
}
BENCHMARK(SaveMainThreadMilliseconds)->Iterations(30);

void SaveUntilOnDisk(benchmark::State& state) {
    Saver saver;
    for (auto _ : state) saver.Save();
    bench::Target::Time(state, 60);
}
BENCHMARK(SaveUntilOnDisk)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(30);

/// From launching the program on the late-game save to "step 8", which requests the first scene. A script
/// spends no real time on the start-up's waits.
void StartToFirstSceneRequest(benchmark::State& state) {
    Saver saver;
    // Leaves a save in the folder that the launched program gets as its data.
    saver.Save();
    ReplaceFile(Folder / "preferences.json", R"({ "license": 1, "patch_note": 3 })");
    ReplaceFile(Folder / "script", "wait 10\n");
    const std::string command = (fs::read_symlink("/proc/self/exe").parent_path() / "rookmoor").string() +
                                " --script " + (Folder / "script").string() + " --data " + Folder.string() +
                                " 2>&1";
    for (auto _ : state) {
        const auto start = Clock::now();
        double milliseconds = 0;
        std::FILE* log = popen(command.c_str(), "r");
        // Reads on after the match until the output ends, so the program is not cut off by a
        // closed pipe.
        for (char line[256]; std::fgets(line, sizeof line, log);) {
            if (std::string_view(line) == "step 8\n") milliseconds = Milliseconds(Clock::now() - start);
        }
        pclose(log);
        // The time stays 0 if the line never came.
        if (milliseconds == 0) return state.SkipWithError("the game did not request its first scene");
        // The library expects seconds here.
        state.SetIterationTime(milliseconds / 1000);
    }
    bench::Target::Time(state, 1000);
}
BENCHMARK(StartToFirstSceneRequest)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(2);

}  // namespace
}  // namespace game
