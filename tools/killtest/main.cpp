/*
 * Checks that a completed save survives a SIGKILL at a random moment. Run forks a child that saves
 * in an endless loop, kills it and loads the newest save from the same folder. An atomic counter
 * in shared memory tells the parent which serial number was completed last. The loaded number is
 * where the next child starts, so the serials keep rising over the whole run.
 */
#include "app/save/SaveJob.h"
#include "app/save/SaveRing.h"
#include "design/RawNodeExtension.h"
#include "platform/base/random/Random.h"
#include "platform/base/text/Words.h"

#include <atomic>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <thread>

#include <signal.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace game;

namespace {

constexpr int PayloadNumbers = 5'000;  // several disk blocks

void IgnoreFault(std::string_view, const std::string&) {}

/// Saves ever higher serial numbers, and publishes each one once its save is complete.
[[noreturn]] void SaveForever(const std::filesystem::path& folder, int serial, std::atomic<int>& completed) {
    SaveRing ring(folder, IgnoreFault);
    const ListPtr payload = JsonList::Make();
    for (int i = 0; i < PayloadNumbers; ++i) payload->Add(i);
    const NodePtr document = JsonNode::Make();
    document->Set("payload", payload);
    while (true) {
        document->Set("serial", ++serial);
        const auto job = MakeJob<SaveJob>(document, ring.NextSlot(), nullptr);
        job->Start();
        while (!job->IsDone()) usleep(100);
        // _exit leaves out the exit handlers and the stdio buffers inherited from the parent. Run
        // sees a normal exit instead of SIGKILL and fails the round.
        if (!job->GetError().empty()) _exit(1);
        ring.Commit();
        // Published only after the commit. A kill between these two lines leaves a save that is
        // one ahead of the counter, which Run accepts.
        completed = serial;
    }
}

/// The serial number that a start would load; 0 without a save, -1 for an incomplete one.
int LoadSerial(const std::filesystem::path& folder) {
    const NodePtr save = SaveRing(folder, IgnoreFault).ReadNewest();
    if (!save) return 0;
    // The serial counts only with the full payload. The -1 lies below any published number, so
    // Run's comparison catches an incomplete save too.
    const bool isComplete = RawNodeExtension::GetIntList(save, "payload").size() == PayloadNumbers;
    return isComplete ? RawNodeExtension::GetInt(save, "serial", -1) : -1;
}

bool Run(const std::filesystem::path& folder, int rounds) {
    // The pages are shared because fork gives the child its own copy of ordinary memory: a plain
    // variable would stay 0 in the parent.
    auto& completed = *new (mmap(nullptr, sizeof(std::atomic<int>), PROT_READ | PROT_WRITE,
                                 MAP_SHARED | MAP_ANONYMOUS, -1, 0)) std::atomic<int>(0);
    Random random;
    int loaded = 0;
    std::chrono::duration<double> saveTime{};
    for (int round = 1; round <= rounds; ++round) {
        const pid_t child = fork();
        if (child < 0) return std::perror("fork"), false;
        if (child == 0) SaveForever(folder, loaded, completed);
        // Every fifth life lasts for one save first, which times it: the kills then spread over whole saves
        // on any machine.
        int status = 0;
        pid_t ended = 0;
        // True for rounds 1, 6, 11 and so on, so the save time is known from the first round on.
        if (round % 5 == 1) {
            const auto start = std::chrono::steady_clock::now();
            while (completed <= loaded && !(ended = waitpid(child, &status, WNOHANG))) usleep(200);
            saveTime = std::chrono::steady_clock::now() - start;
        }
        // A child that ended by itself during the timing has already been reaped, so there is
        // nothing left to kill or wait for.
        if (!ended) {
            std::this_thread::sleep_for(saveTime * 2 * random.Fraction());
            kill(child, SIGKILL);
            waitpid(child, &status, 0);
        }
        loaded = LoadSerial(folder);
        // With 7 published, loading 7 or 8 passes, while 6, 0 or -1 fails.
        if (!WIFSIGNALED(status) || WTERMSIG(status) != SIGKILL || loaded < completed) {
            std::printf("kill %d: save %d was complete, %d loads, status %d\n", round, completed.load(),
                        loaded, status);
            return false;
        }
    }
    std::printf("%d kills during %d saves, none lost\n", rounds, completed.load());
    return true;
}

}  // namespace

int main(int count, char** arguments) {
    int rounds = 1000;
    if (count > 2 || (count == 2 && !ParseNumber(arguments[1], rounds)) || rounds < 1)
        return std::puts("killtest [ROUNDS]"), 2;
    // mkdtemp writes the final name over the X's, so this has to be a writable string.
    std::string folder = std::filesystem::temp_directory_path() / "rookmoor-kill-XXXXXX";
    if (!mkdtemp(folder.data())) return std::perror("mkdtemp"), 2;
    if (!Run(folder, rounds)) {
        // The folder is kept after a failure and removed after a success.
        std::printf("the files are in %s\n", folder.c_str());
        return 1;
    }
    std::filesystem::remove_all(folder);
}
