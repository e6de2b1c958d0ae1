/*
 * Checks the tick rules of Engine and the pass rules of System and RateSystem through the traces
 * they leave. Engine tests append system ids to one shared log, and Tick returns what a single
 * update wrote, so a string such as "ab" shows both who ran and in which order. Item tests call a
 * system's Update directly, without the engine, and look at the time steps each creature recorded.
 * Hooks named meanwhile change or break things in the middle of a run.
 */
#include "platform/base/Owned.h"
#include "tests/support/ExpectedLog.h"
#include "world/Engine.h"
#include "world/System.h"

#include <functional>

#include <gtest/gtest.h>

namespace game {
namespace {

/// Logs that it ran, and calls the test's hook.
struct TestSystem : ISystem {
    TestSystem(std::string id, std::string& log) : id(std::move(id)), log(log) {}
    const std::string& Id() const override { return id; }
    void Update(double) override {
        log += id;
        if (meanwhile) meanwhile();
    }

    std::string id;
    std::string& log;
    std::function<void()> meanwhile;
};

struct EngineTest : testing::Test {
    std::string Tick() {
        log.clear();
        engine.Update(1);
        return log;
    }

    // Declared before the systems, which keep a reference to it. The engine comes last, so it is
    // destroyed while the systems still exist.
    std::string log;
    TestSystem a{"a", log}, b{"b", log}, c{"c", log};
    Engine engine;
};

TEST_F(EngineTest, SystemsRunInOrderIncludingThoseAddedMidTick) {
    engine.Add(a);
    engine.Add(b);
    a.meanwhile = [&] {
        engine.Add(c);
        // Without this the second tick would add c again and fail on the duplicate id. It comes
        // last because it destroys the closure that is running.
        a.meanwhile = nullptr;
    };
    EXPECT_EQ(Tick(), "abc");
    EXPECT_EQ(Tick(), "abc");
}

TEST_F(EngineTest, RemovalIsDeferredToTheEndOfTheTick) {
    TestSystem sameId("b", log);
    engine.Add(a);
    engine.Add(b);
    a.meanwhile = [&] { engine.Remove(b); };
    EXPECT_EQ(Tick(), "ab");
    EXPECT_EQ(Tick(), "a");
    engine.Add(sameId);
    EXPECT_THROW(engine.Add(b), std::invalid_argument);
    engine.Remove(sameId);
    // The pending removal still holds the id "b", so the other system with that id is refused
    // until a tick has ended.
    EXPECT_THROW(engine.Add(b), std::invalid_argument);
    // Otherwise the hook would ask for the removal of b again in the ticks below.
    a.meanwhile = nullptr;
    EXPECT_EQ(Tick(), "ab");
    engine.Add(b);
    EXPECT_EQ(Tick(), "ab");
}

TEST_F(EngineTest, PauseDefersUpdatesAndRemovals) {
    engine.Add(a);
    engine.Remove(a);
    engine.SetInPause(true);
    EXPECT_EQ(Tick(), "");
    engine.SetInPause(false);
    EXPECT_EQ(Tick(), "a");
    EXPECT_EQ(Tick(), "");
}

// A scene that is rebuilt while the network is down, when there are no ticks.
TEST_F(EngineTest, DestroyedSystemFreesItsIdAtOnce) {
    auto old = MakeOwned<TestSystem>("a", log);
    engine.Add(*old);
    engine.Remove(*old);
    old = nullptr;
    FreeReleased();
    engine.Add(a);
    EXPECT_EQ(Tick(), "a");
    EXPECT_EQ(Tick(), "a");
}

TEST_F(EngineTest, FailingSystemDoesNotStopTheOthers) {
    test::ExpectError("a failed: no such weapon");
    a.meanwhile = [] { throw std::runtime_error("no such weapon"); };
    engine.Add(a);
    engine.Add(b);
    // Shows that a removal is carried out even when the system throws in its last tick.
    engine.Remove(a);
    EXPECT_EQ(Tick(), "ab");
    EXPECT_EQ(Tick(), "b");
}

struct Creature : Tracked {
    std::vector<double> updates;
    std::function<void()> meanwhile;
};

template <class Base>
struct CreatureSystem : Base {
    using Base::Base;
    void UpdateItem(Creature& creature, double deltaTime) override {
        // Recorded before the hook runs, so an update that throws still counts.
        creature.updates.push_back(deltaTime);
        if (creature.meanwhile) creature.meanwhile();
    }
};

TEST_F(EngineTest, ItemsMayBeAddedAndRemovedDuringAPass) {
    CreatureSystem<System<Creature>> system("creatures");
    Creature wolf, deer, bear;
    auto rabbit = MakeOwned<Creature>();
    system.Add(wolf);
    system.Add(deer);
    system.Add(*rabbit);
    wolf.meanwhile = [&] {
        system.Remove(deer);
        system.Add(bear);
        rabbit = nullptr;
        wolf.meanwhile = nullptr;
    };
    // Pass one skips deer and the destroyed rabbit but reaches bear, which was appended behind
    // them. Pass two shows that bear stays.
    for (int i = 0; i < 2; ++i) {
        system.Update(0.5);
        FreeReleased();
    }
    EXPECT_EQ(wolf.updates, std::vector({0.5, 0.5}));
    EXPECT_TRUE(deer.updates.empty());
    EXPECT_EQ(bear.updates, std::vector({0.5, 0.5}));
}

TEST_F(EngineTest, FailingItemDoesNotStopTheOthers) {
    test::ExpectError("creatures failed: no such weapon");
    CreatureSystem<System<Creature>> system("creatures");
    Creature wolf, deer;
    wolf.meanwhile = [] { throw std::runtime_error("no such weapon"); };
    system.Add(wolf);
    system.Add(deer);
    system.Update(1);
    EXPECT_EQ(deer.updates.size(), 1);
}

TEST_F(EngineTest, RateSystemRunsAtMostOnceATickAndGivesWholePeriods) {
    CreatureSystem<RateSystem<Creature>> system("creatures", 1);
    Creature wolf;
    system.Add(wolf);
    std::string ran;
    const auto tick = [&](double deltaTime) {
        const size_t before = wolf.updates.size();
        system.Update(deltaTime);
        ran += wolf.updates.size() > before ? "x" : "-";
    };
    // The period is 1 and time is added after the check: two ticks bring the total to 1, the third
    // runs a pass and leaves 0.5, and from then on every second tick runs.
    for (int i = 0; i < 7; ++i) tick(0.5);
    EXPECT_EQ(ran, "--x-x-x");
    ran.clear();
    tick(3);  // with the 0.5 that are left over
    // The total is 3.5 by now, so three ticks of zero length run a pass each, down to 0.5, and the
    // last two do nothing.
    for (int i = 0; i < 5; ++i) tick(0);
    EXPECT_EQ(ran, "-xxx--");
    EXPECT_EQ(wolf.updates, std::vector<double>(6, 1));
}

TEST_F(EngineTest, PeriodHasSinglePrecision) {
    CreatureSystem<RateSystem<Creature>> system("ai", 10);
    Creature wolf;
    system.Add(wolf);
    system.Update(0.1);
    system.Update(0.1);
    EXPECT_TRUE(wolf.updates.empty());  // 0.1 is less than the period
    system.Update(0.1);
    EXPECT_EQ(wolf.updates, std::vector<double>{0.1f});
}

}  // namespace
}  // namespace game
