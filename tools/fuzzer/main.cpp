/*
 * Loads damaged saves or design data over and over and counts how the game takes each one. Run
 * forks a child that goes through the seeds with RunCase; when the child dies, the parent reports
 * the seed it died on and forks another for the rest. The load function, Resume or Start, does the
 * work of the game and tells of a refusal by an exception. A seed fixes both the damage and the
 * game's own random numbers, so a printed seed can be given as FIRST_SEED to see its case again.
 */
#include "Mutation.h"
#include "builder/model/workbench/IWorkbench.h"
#include "design/content/DesignFiles.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapModel.h"
#include "platform/base/Log.h"
#include "platform/base/random/Random.h"
#include "platform/base/text/Words.h"
#include "tests/support/TestWorld.h"
#include "tests/support/fixtures/LateGame.h"
#include "world/player/Player.h"

#include <cstdio>
#include <cstring>
#include <functional>

#include <sys/mman.h>
#include <sys/time.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace game;

namespace {

constexpr int CpuSecondsPerCase = 5;
constexpr double Absence = 3600;

/// What a start does with a save, an hour after it was written.
void Resume(TestWorld& world, const NodePtr& save, double savedAt) {
    // The cases of one process share this world and each moves its clock by an hour, so the clock
    // is set back first.
    world.now = savedAt;
    const LoadedGame game(world, save);
    game.player.UpdateTime(world.now += Absence);
    for (IWorkbench* workbench : game.Workbenches()) workbench->Update();
    // The text is thrown away; writing it brings out errors that only show on saving.
    WriteJson(game.Save());
}

/// Starts a new game with this design data and generates the location that it changed, or a random one.
void Start(const NodePtr& design, const Mutation& mutation) {
    TestWorld world;
    world.design.CreateReference(design);
    const LoadedGame game(world, world.design.EmptySave());
    game.player.UpdateTime(world.now += Absence);
    const auto& places = world.design.GlobalMaps()["0"].Locations();
    // The second key of the path may be the id of a location, whichever section it is in. The
    // damaged place is then the one generated.
    const bool isPlace = mutation.path.size() > 1 && places.Contains(mutation.path[1]);
    const auto any = std::next(places.begin(), Random::Shared().Int(0, static_cast<int>(places.Size())));
    const std::string& place = isPlace ? mutation.path[1] : any->id;
    if (!places[place].Levels().empty()) game.map->GetLocation(game.player, place, 0);
    WriteJson(game.Save());
}

using Load = std::function<void(const NodePtr&, const Mutation&)>;

/// Shared with the process that runs the cases, so that the next one goes on behind a crash.
struct Progress {
    // The case being run. It outlives the child, which is how the parent knows where the child
    // died.
    int seed = 0;
    // The child raises the first three and the parent the last, and only after waitpid, so no lock
    // is needed.
    int loaded = 0, refused = 0, vague = 0, crashed = 0;
};

void RunCase(const NodePtr& original, const Load& load, Progress& progress) {
    // Armed anew for each case. When the time is used up, SIGVTALRM ends the child, and the parent
    // counts the case as a crash. Only processor time in user mode counts, not waiting.
    const itimerval limit{.it_interval = {}, .it_value = {CpuSecondsPerCase, 0}};
    setitimer(ITIMER_VIRTUAL, &limit, nullptr);
    Random random(progress.seed);
    Random::SeedAll(progress.seed);
    // The original serves all later cases, so only a copy is damaged.
    const NodePtr document = original->Copy();
    const Mutation mutation = Mutate(document, random);
    try {
        load(document, mutation);
        ++progress.loaded;
    } catch (const std::exception& error) {
        const bool isNamed = mutation.IsNamedBy(error.what());
        ++(isNamed ? progress.refused : progress.vague);
        if (!isNamed)
            std::printf("%d vague: %s <- %s\n", progress.seed, error.what(), mutation.Describe().c_str());
    }
    FreeReleased();
}

bool Run(const NodePtr& document, const Load& load, int firstSeed, int cases) {
    // Shared memory, since after a fork ordinary memory is a copy and the child's counts would be
    // lost with it.
    auto& progress =
        *new (mmap(nullptr, sizeof(Progress), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0))
            Progress{.seed = firstSeed};
    const int end = firstSeed + cases;
    while (progress.seed < end) {
        const pid_t child = fork();
        if (child < 0) return std::perror("fork"), false;
        if (child == 0) {
            for (; progress.seed < end; ++progress.seed) RunCase(document, load, progress);
            // Leaves without running the exit handlers and static destructors inherited from the
            // parent.
            _exit(0);
        }
        int status = 0;
        waitpid(child, &status, 0);
        if (progress.seed == end) break;
        // The record died with the child, so the same seed makes it again for the report.
        Random random(progress.seed);
        std::printf("%d %s <- %s\n", progress.seed,
                    WIFSIGNALED(status) ? strsignal(WTERMSIG(status)) : "Failed",
                    Mutate(document->Copy(), random).Describe().c_str());
        ++progress.crashed;
        // Steps over the fatal case: after a crash at seed 7 the next child begins at 8.
        ++progress.seed;
    }
    std::printf("%d loaded, %d refused with the place, %d without it, %d crashed or hung\n", progress.loaded,
                progress.refused, progress.vague, progress.crashed);
    return progress.vague == 0 && progress.crashed == 0;
}

}  // namespace

int main(int count, char** arguments) {
    const std::string_view target = count > 1 ? arguments[1] : "";
    int cases = 1000, firstSeed = 1;
    const bool isUnderstood = (target == "save" || target == "design") && count <= 4 &&
                              (count < 3 || ParseNumber(arguments[2], cases)) && cases > 0 &&
                              (count < 4 || ParseNumber(arguments[3], firstSeed));
    if (!isUnderstood) return std::puts("fuzzer save|design [CASES [FIRST_SEED]]"), 2;
    SetLogEnabled(false);
    // Each line goes out at once even into a pipe; text left in the buffer would be lost in a
    // crash or printed twice after a fork.
    std::setvbuf(stdout, nullptr, _IOLBF, 0);

    if (target == "design") return Run(DesignFiles().Document(), Start, firstSeed, cases) ? 0 : 1;

    TestWorld world(TestWorld::TestDesign::Shipped);
    const NodePtr save = MakeLateGameSave(world);
    // Keeps the time of the save by value, because Resume moves the world's clock.
    const auto resume = [&, savedAt = world.now](const NodePtr& changed, const Mutation&) {
        Resume(world, changed, savedAt);
    };
    return Run(save, resume, firstSeed, cases) ? 0 : 1;
}
