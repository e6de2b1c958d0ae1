/*
 * Checks the order of events that a character's action queue raises when actions complete, are
 * cancelled or are cleared, and what happens when handlers change the queue meanwhile. The fixture
 * writes each event into one text log, which the tests compare and empty step by step. A last kind
 * of check runs a timed action directly, without the queue.
 */
#include "actors/CharacterModel.h"
#include "actors/actions/ContinuousAction.h"
#include "actors/avatars/AvatarDescription.h"
#include "inventory/Inventories.h"
#include "inventory/stacks/InventoryStack.h"
#include "rules/IReward.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

// Completes on its first update, so one `Update` call is enough to move the queue on.
struct TestAction : EntityAction {
    TestAction(std::string_view type, CharacterModel& character) : EntityAction(type, character) {}
    void Init() override {}
    void Update(double) override { CallCompleted(); }
};

/// Records every event of a queue and its actions.
struct EntityActionsTest : ModelTest {
    EntityActionsTest() : ModelTest(TestDesign::Characters) {
        queue.Changed.Add(&player, [this](EntityActions& actions, EntityAction& head) {
            // The queue must already show its new head when it raises `Changed`.
            EXPECT_EQ(&actions.Peek(), &head);
            Note("changed to ", head);
        });
    }
    ~EntityActionsTest() override { FreeReleased(); }

    void Note(std::string_view what, EntityAction& action) {
        log += std::string(what) + std::string(action.Type()) + "; ";
    }
    EntityAction& Add(std::string_view type) {
        auto action = MakeOwned<TestAction>(type, character);
        action->OnCanceled.Add(&player, [this](EntityAction& it) { Note("canceled ", it); });
        // Subscribed before `queue.Add`, which attaches the queue's own handler to a head. That is
        // why "completed" is logged before the "poped" that the queue's handler causes.
        action->Completed.Add(&player, [this](EntityAction& it) { Note("completed ", it); });
        action->Cleared.Add(&player, [this](EntityAction& it) { Note("cleared ", it); });
        action->Poped.Add(&player, [this](EntityAction& it) { Note("poped ", it); });
        EntityAction& added = *action;
        queue.Add(std::move(action));
        return added;
    }
    std::string Log() { return std::exchange(log, ""); }

    Owned<CharacterModel> owner = Create("wolf");
    CharacterModel& character = *owner;
    std::string log;
    // Declared after `character` and `log`: members are initialised in this order, and the default
    // action needs the character.
    EntityActions queue{MakeOwned<TestAction>("idle", character)};
};

TEST_F(EntityActionsTest, FirstActionRunsUntilItCompletes) {
    EXPECT_TRUE(queue.IsEmpty());
    Add("follow");
    Add("attack");
    EXPECT_EQ(Log(), "changed to follow; ");
    // The update raises `Completed`; the queue then removes "follow", attaches itself to "attack",
    // and raises `Poped` before `Changed`.
    queue.Peek().Update(1);
    EXPECT_EQ(Log(), "completed follow; poped follow; changed to attack; ");
    queue.Peek().Cancel();
    EXPECT_EQ(Log(), "canceled attack; completed attack; poped attack; changed to idle; ");
    EXPECT_TRUE(queue.IsEmpty());
}

TEST_F(EntityActionsTest, ClearingDropsAllWithoutCompletingThem) {
    EntityAction& follow = Add("follow");
    Add("attack");
    Log();
    queue.Clear();
    EXPECT_EQ(Log(), "cleared follow; cleared attack; changed to idle; ");
    // Clearing emptied the subscribers of `Completed` but not those of `OnCanceled`, so just the
    // cancellation is logged.
    follow.Cancel();  // its own update may still be running
    EXPECT_EQ(Log(), "canceled follow; ");
}

// Otherwise the character would stand still for a moment between the two.
TEST_F(EntityActionsTest, ActionQueuedFromCompletedSkipsIdle) {
    auto follow = MakeOwned<TestAction>("follow", character);
    // While this handler runs "follow" is still the head, so "attack" goes in second and raises no
    // `Changed`. The queue's handler then pops "follow" and announces "attack".
    follow->Completed.Add(&player, [this](EntityAction&) { Add("attack"); });  // before the queue does
    queue.Add(std::move(follow));
    queue.Peek().Update(1);
    EXPECT_EQ(Log(), "changed to follow; changed to attack; ");
}

TEST_F(EntityActionsTest, HandlerMayReplaceEverything) {
    auto follow = MakeOwned<TestAction>("follow", character);
    follow->Completed.Add(&player, [this](EntityAction&) {
        // "attack" becomes the head while "follow" is still completing. Should the queue's handler
        // still be reached, its comparison of the head with the completed action keeps "attack"
        // from being popped.
        queue.Clear();
        Add("attack");
    });
    queue.Add(std::move(follow));
    queue.Peek().Update(1);
    EXPECT_EQ(queue.Peek().Type(), "attack");

    queue.Peek().Cleared.Add(&player, [this](EntityAction&) {
        // The outer `Clear` has already moved the actions out, so this nested one finds an empty
        // queue, and "flee" ends up as the single entry.
        queue.Clear();
        Add("flee");
    });
    queue.Clear();
    EXPECT_EQ(queue.Peek().Type(), "flee");
    EXPECT_EQ(queue.Actions().size(), 1);
}

TEST_F(EntityActionsTest, CancelledQueuedActionStaysInTheQueue) {
    Add("follow");
    // The queue listens to its head alone, so the completion of an action in second place pops
    // nothing.
    Add("attack").Cancel();
    EXPECT_EQ(Log(), "changed to follow; canceled attack; completed attack; ");
    EXPECT_EQ(queue.Actions().size(), 2);
}

TEST_F(EntityActionsTest, ContinuousActionEndsOnceItsTimeIsExceeded) {
    struct Walk : ContinuousAction {
        Walk(CharacterModel& character, std::string& log)
            : ContinuousAction("walk", character, 2), log(log) {}
        void Init() override {}
        void Start(CharacterModel&) override { log += "start "; }
        void Tick(CharacterModel&, double) override { log += "tick "; }
        void Stop(CharacterModel&) override { log += "stop "; }
        std::string& log;
    };
    Walk walk(character, log);
    walk.Completed.Add(&player, [this](EntityAction& it) { Note("completed ", it); });
    // The elapsed time goes 1, 2, 3 against a duration of 2. At 2 it is equal, not greater, so a
    // third tick comes before the stop.
    for (int i = 0; i < 3; ++i) walk.Update(1);
    EXPECT_EQ(log, "start tick tick tick stop completed walk; ");
}

TEST_F(EntityActionsTest, ActionQueuedFromClearedRaisesChangedOnce) {
    // `Add` raises `Changed` for "flee" itself. `Clear` then finds the queue filled and does not
    // announce "idle".
    Add("follow").Cleared.Add(&player, [this](EntityAction&) { Add("flee"); });
    Log();
    queue.Clear();
    EXPECT_EQ(Log(), "cleared follow; changed to flee; ");
}

}  // namespace
}  // namespace game
