/*
 * Checks how characters walk paths and follow others, with a wolf that starts 10 units from the
 * hero. The fixture stands in for the navmesh and returns straight two-point paths, which `fenced`
 * cuts short. Start queues an action, and Simulate then lets time pass.
 */
#include "actors/Characters.h"
#include "actors/actions/movement/FollowActions.h"
#include "actors/actions/movement/MovePathAction.h"
#include "actors/weapons/WeaponDescription.h"
#include "location/model/LocationModel.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/fixtures/Arena.h"

namespace game {
namespace {

struct MovementActionsTest : testing::Test, Arena, EmptySceneQueries {
    MovementActionsTest() {
        context.SetScene(this);
        // Round numbers for the sums below: 4 units per second, and no ramp unless a test sets
        // one.
        wolf.Stats()["move_speed"].SetAmount(4);
        wolf.Stats()["smooth_start_movement_time"].SetAmount(0);
    }
    /// With a fence, every path ends at x = 5.
    std::vector<Vector3> FindPath(Vector3 source, Vector3 goal, bool) override {
        return {source, fenced ? Vector3(5, 0, goal.z) : goal};
    }
    template <class Action, class... Args>
    Action& Start(Args&&... args) {
        auto action = MakeOwned<Action>(wolf, std::forward<Args>(args)...);
        Action& started = *action;
        // Init comes first, so a test can read results such as the side offset at once.
        started.Init();
        wolf.Actions().Add(std::move(action));
        return started;
    }

    bool fenced = false;
    CharacterModel& wolf = Spawn("wolf", {10, 0, 0});
};

TEST_F(MovementActionsTest, PathIsWalkedCornerByCornerAtTheModifiedSpeed) {
    Start<MovePathAction>(std::vector<Vector3>{{10, 0, 0}, {10, 3, 2}, {8, 0, 2}}, 0.5f);
    // Half of 4 is 2 units per second, so 1.5 seconds cover 3 units: the first leg of 2 and half
    // of the second. The corner's height of 3 does not count.
    Simulate(wolf, 1.5);
    EXPECT_NEAR(wolf.Position().x, 9, 0.1);
    EXPECT_FLOAT_EQ(wolf.Rotation().y, 270);
    Simulate(wolf, 0.6);
    EXPECT_EQ(wolf.Position(), Vector3(8, 0, 2));
    EXPECT_TRUE(wolf.Actions().IsEmpty());
}

TEST_F(MovementActionsTest, SmoothStartRampsTheSpeedLinearly) {
    wolf.Stats()["smooth_start_movement_time"].SetAmount(2);
    Start<FollowAction>(hero, 1.0f, false);
    // Halfway through a ramp of 2 seconds the factor is 0.5, which gives 2 of 4 units per second.
    Simulate(wolf, 1);
    EXPECT_FLOAT_EQ(wolf.CurrentSpeed(), 2);
    Simulate(wolf, 1.1);
    EXPECT_FLOAT_EQ(wolf.CurrentSpeed(), 4);
}

TEST_F(MovementActionsTest, FollowStopsInWeaponRangeAndSimpleFollowAtTheTarget) {
    const auto& follow = Start<FollowAction>(hero, 1.0f, false);
    EXPECT_FLOAT_EQ(Length(follow.DirectionOffset()), 0.9f * wolf.Weapon().AttackRange());
    Simulate(wolf, 4);
    EXPECT_TRUE(follow.Followed());
    EXPECT_NEAR(Length(wolf.Position()), wolf.Weapon().AttackRange(), 0.1);
    Start<SimpleFollowAction>(hero, 1.0f, false);
    Simulate(wolf, 1);
    // Weapon range does not end this one, so it goes on to the very spot.
    EXPECT_EQ(wolf.Position(), hero.Position());
}

TEST_F(MovementActionsTest, PartialPathIsRefusedUnlessFollowingStraight) {
    // The path now ends further from the goal than the tolerance of 0.5. The straight follower
    // never asks the scene for a path.
    fenced = true;
    const auto& follow = Start<FollowAction>(hero, 1.0f, false);
    Simulate(wolf, 0.01);
    EXPECT_TRUE(wolf.Actions().IsEmpty());
    EXPECT_FALSE(follow.Followed());
    const auto& straight = Start<StraightFollowAction>(hero, 1.0f, false);
    Simulate(wolf, 4);
    EXPECT_TRUE(straight.Followed());
}

TEST_F(MovementActionsTest, FollowEndsWhenItsTargetLeavesTheLocation) {
    CharacterModel& deer = Spawn("deer", {-10, 0, 0});
    Start<FollowAction>(deer, 1.0f, false);
    location->Characters().RemoveItem(location->Characters().GetIndex(deer));
    // Removal alone does not free the deer; this does, and the wolf's handle becomes null.
    FreeReleased();
    Simulate(wolf, 0.01);
    EXPECT_TRUE(wolf.Actions().IsEmpty());
}

}  // namespace
}  // namespace game
