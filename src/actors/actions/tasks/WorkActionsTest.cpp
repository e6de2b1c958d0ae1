/*
 * Runs gathering, unlocking, a need and washing in the arena and checks what they leave behind in
 * stats, bag, tool and queue. Start puts an initialised action into the hero's queue and Simulate
 * lets time pass, so a handler or a change of tool placed between the two takes effect before the
 * action does its work.
 */
#include "actors/CharacterModel.h"
#include "actors/actions/tasks/TimedActions.h"
#include "inventory/Inventories.h"
#include "inventory/progress/ActionDescription.h"
#include "inventory/progress/UnlockModel.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "inventory/stacks/InventoryStack.h"
#include "location/model/ResourceObjectModel.h"
#include "location/model/actions/ToolActions.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/fixtures/Arena.h"
#include "world/player/Player.h"

namespace game {
namespace {

struct WorkActionsTest : testing::Test, Arena {
    template <class Action, class... Args>
    Action& Start(Args&&... args) {
        auto action = MakeOwned<Action>(hero, std::forward<Args>(args)...);
        // The reference is taken first because the move empties `action`. The queue owns the
        // object from then on, so the result is usable only while the action lives there.
        Action& started = *action;
        started.Init();
        hero.Actions().Add(std::move(action));
        return started;
    }

    ResourceObjectModel tree{"tree", Node(R"({
        "health": 2, "tool_finder": {"type": "tag", "tag": "axe"}, "inventory_requirement": {"type": "true"},
        "gathering_reward": {"type": "experience", "amount": 1},
        "character_gathering_reward": {"type": "entity_limited_inventory_stack", "inventory": "inventories",
                                       "stack": "plank", "amount": {"type": "single", "amount": 3}}})"),
                             Node(R"({"amount": 2})")};
};

TEST_F(WorkActionsTest, EachStrokeWearsTheToolAndOnlyTheLastYields) {
    const auto& axe = dynamic_cast<DurabilityInventoryStack&>(Arm(hero, "axe"));
    std::vector<bool> yielded;
    for (int i = 0; i < 2; ++i) {
        // Two strokes use up the amount of 2. Just the second passes a reward, so there are 3
        // planks and not 6, while experience grows by 1 per stroke and ends at 2.
        Start<GatheringAction>(profile, tree).OnGathered.Add(&hero, [&](const IRewardResult* result, ITool&) {
            yielded.push_back(result != nullptr);
        });
        Simulate(hero, 2);
    }
    EXPECT_THAT(yielded, testing::ElementsAre(false, true));
    EXPECT_EQ(hero.Inventories().StackAmount("plank"), 3);
    EXPECT_EQ(axe.Durability(), axe.MaxDurability() - 2);
    EXPECT_EQ((*profile.Get<ResourceCollection>("resources"))["experience"].Amount(), 2);
}

TEST_F(WorkActionsTest, LosingTheToolBeforeTheStrokeLeavesTheTreeUntouched) {
    Arm(hero, "axe");
    Start<GatheringAction>(profile, tree);
    // The club takes the axe's place when the action is already queued. The action has to end
    // without a stroke, not wait for an axe.
    Arm(hero, "club");
    Simulate(hero, 2);
    EXPECT_EQ(tree.Amount(), 2);
    EXPECT_TRUE(hero.Actions().IsEmpty());
}

TEST_F(WorkActionsTest, UnlockHappensOnlyAtTheEndOfItsDuration) {
    const UnlockDescription description("unlock", Node(R"({"unlock_duration": 2})"));
    UnlockModel lock(description, JsonNode::Make());
    Start<UnlockLootObjectAction>(profile, lock);
    Simulate(hero, 1.9);
    EXPECT_FALSE(lock.State());
    Simulate(hero, 0.1);
    EXPECT_TRUE(lock.State());
}

TEST_F(WorkActionsTest, NeedIsResetAtOnceAndHoldsTheCharacterForItsDuration) {
    hero.Stats()["defecate"].SetAmount(90);
    Start<DefecateAction>();
    Start<EmotionAction>("wave", 0.0f);
    Simulate(hero, 1);
    EXPECT_EQ(hero.Stats()["defecate"].Amount(), 0);
    Simulate(hero, 5.9);
    // At 6.9 of 7 seconds the need is still in front. The emotion behind it has a delay of 0, so
    // it is still there 100 seconds later.
    EXPECT_TRUE(hero.Actions().Peek().BlockUi());
    Simulate(hero, 100);
    EXPECT_EQ(hero.Actions().Peek().Type(), "emotion");
}

TEST_F(WorkActionsTest, WashingNeedsRoomForTheEmptyFlask) {
    const ActionDescription& wash = design.Actions()["use_cleanliness"];
    Inventories& bag = hero.Inventories();
    while (bag.Add(*InventoryStack::Build("axe"))) continue;
    // With two full bottles, using one leaves the other in its cell, and a bag filled up with axes
    // has no cell for the empty flask.
    ASSERT_EQ(bag.StackAmount("full_bottle"), 2);
    EXPECT_FALSE(wash.Check(&profile));
    bag.RemoveStackAmount("full_bottle", 1);
    EXPECT_TRUE(wash.Check(&profile)) << "the last flask frees its cell";
}

}  // namespace
}  // namespace game
