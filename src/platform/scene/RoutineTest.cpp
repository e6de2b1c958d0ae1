/*
 * Tests routines through a real World and a component whose coroutines append words to one shared
 * string. Frame advances the world once, then returns and empties that string, so each expectation
 * shows just what ran in that frame. What a routine does before its first wait is written during
 * StartRoutine, and the tests read or clear it separately.
 */
#include "platform/scene/Routine.h"
#include "platform/scene/World.h"
#include "tests/support/ExpectedLog.h"

namespace platform {
namespace {

std::string calls;

struct Player : Component {
    Routine Steps() {
        calls += "0 ";
        co_await NextFrame{};
        calls += "1 ";
        co_await Seconds{0.1};
        calls += "2 ";
        co_await EndOfFrame{};
        calls += "3 ";
    }
    Routine Parent() {
        calls += "parent ";
        co_await Steps();
        calls += "after ";
    }
    Routine Nothing() { co_return; }
    Routine ManyChildren() {
        // Each child ends inside its own start, so the parent never suspends. Resuming through
        // nested calls would exhaust the stack at this count.
        for (int i = 0; i < 100'000; ++i) co_await Nothing();
        calls += "all ";
    }
    Routine StopsItself() {
        co_await NextFrame{};
        self.Stop();
        calls += "still ";
        co_await NextFrame{};
        calls += "never ";
    }
    Routine SwitchesItselfOff(bool hasPart) {
        // Stops this routine while it is running, so it is only flagged and runs on to the next
        // co_await, which must neither start a child nor pass.
        Object()->SetActive(false);
        if (hasPart) co_await Steps();
        co_await RoutineHandle();  // already done
        calls += "never ";
    }
    Routine Fails() {
        co_await NextFrame{};
        throw std::runtime_error("broken step");
    }
    Routine WaitsForFailure() {
        co_await Fails();
        calls += "goes on ";
    }
    // Assigned when StartRoutine returns, which is why StopsItself waits a frame before it uses
    // the handle.
    RoutineHandle self;
};

struct RoutineTest : testing::Test {
    // The string is shared by all tests and may hold words from the previous one.
    RoutineTest() { calls.clear(); }
    std::string Frame(double elapsed = 0.05) {
        world.Frame(elapsed);
        return std::exchange(calls, "");
    }
    World world;
    Player* player = world.Make("player")->Add<Player>();
};

TEST_F(RoutineTest, RunsToTheFirstWaitThenResumesOnTime) {
    const RoutineHandle handle = player->StartRoutine(player->Steps());
    EXPECT_EQ(std::exchange(calls, ""), "0 ");
    EXPECT_EQ(Frame(), "1 ");
    EXPECT_EQ(Frame(), "");
    EXPECT_FALSE(handle.IsDone());
    // The wait of 0.1 began in the first frame. The second adds 0.05, which is too little; this
    // one brings it to 0.11, and the end of the same frame completes the last wait.
    EXPECT_EQ(Frame(0.06), "2 3 ");
    EXPECT_TRUE(handle.IsDone());
}

TEST_F(RoutineTest, ParentResumesInTheFrameItsChildEnds) {
    player->StartRoutine(player->Parent());
    EXPECT_EQ(std::exchange(calls, ""), "parent 0 ");
    EXPECT_EQ(Frame(), "1 ");
    EXPECT_EQ(Frame(0.11), "2 3 after ");
}

TEST_F(RoutineTest, ChildrenThatEndWithoutWaitingDoNotGrowTheStack) {
    player->StartRoutine(player->ManyChildren());
    EXPECT_EQ(calls, "all ");
}

TEST_F(RoutineTest, DeactivationStopsRoutinesPermanently) {
    player->StartRoutine(player->Parent());
    // The parent is waiting for its child here, so both have to stop. Switching the object on
    // again must not revive them.
    player->Object()->SetActive(false);
    player->Object()->SetActive(true);
    calls.clear();
    EXPECT_EQ(Frame(1), "");
    player->StartRoutine(player->Parent());
    player->Object()->Destroy();
    calls.clear();
    EXPECT_EQ(Frame(1), "");
}

TEST_F(RoutineTest, ARoutineThatStopsItselfEndsAtItsNextWait) {
    player->self = player->StartRoutine(player->StopsItself());
    EXPECT_EQ(Frame(), "still ");
    EXPECT_EQ(Frame(), "");
}

TEST_F(RoutineTest, StoppedRoutineStartsNoChildAndPassesNoWait) {
    for (const bool hasPart : {false, true}) {
        // The previous round left the object inactive.
        player->Object()->SetActive(true);
        // Already done on return, because the stop took effect at the first co_await.
        EXPECT_TRUE(player->StartRoutine(player->SwitchesItselfOff(hasPart)).IsDone());
        EXPECT_EQ(Frame(), "");
    }
}

TEST_F(RoutineTest, StoppingAParentStopsItsChild) {
    RoutineHandle whole = player->StartRoutine(player->Parent());
    whole.Stop();
    EXPECT_TRUE(whole.IsDone());
    calls.clear();
    EXPECT_EQ(Frame(), "");
}

TEST_F(RoutineTest, ExceptionEndsTheRoutineAndResumesItsAwaiters) {
    test::ExpectError("a routine of Player on \"player\" failed: broken step");
    player->StartRoutine(player->WaitsForFailure());
    // The failure ends only the child; its parent resumes in the same frame.
    EXPECT_EQ(Frame(), "goes on ");
}

}  // namespace
}  // namespace platform
