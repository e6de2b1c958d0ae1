/*
 * Tests research, unlocks and recipes against a bare player. The fixture registers its resources
 * and researches as properties of the player, because the rules are handed nothing else. One
 * research is given at the start, the other costs points, and an observer has to follow the second
 * as it is bought and cleared. The remaining tests cover optional unlock requirements and the
 * refusal of recipes that cannot be observed.
 */
#include "inventory/progress/RecipeDescription.h"
#include "inventory/progress/Research.h"
#include "inventory/progress/UnlockModel.h"
#include "rules/IRequirementObserver.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct ProgressTest : ModelTest {
    ProgressTest() {
        player.AddProperty("resources", &resources);
        player.AddProperty("researches", &researches);
    }

    ResourceCollection resources{Node(R"({"points": {"type": "static_resource"}})"), Node("{}")};
    Descriptions<ResearchDescription> descriptions = BuildTable<ResearchDescription>(R"({
        "basics": {"start_requirement": {"type": "true"}, "requirement": {"type": "true"},
                   "price": {"type": "free"}, "clear_reward": {"type": "empty"}},
        "iron": {"start_requirement": {"type": "false"}, "requirement": {"type": "true"}, "discover": true,
                 "price": {"type": "static_resource", "resource": "points", "amount": 2},
                 "clear_reward": {"type": "resource", "resource": "points", "amount": 1}}})");
    // Declared after the descriptions it is built from, since members are initialised in
    // declaration order. The saved "removed" has no description and does not appear when the
    // researches are serialized.
    Researches researches{descriptions, Node(R"({"researches": {"removed": {"is_bought": true}}})")};
};

TEST_F(ProgressTest, InitBuysOnlyStartResearch) {
    researches.Init(&player);
    // Only "basics" has a start requirement that holds. Buying it also marks it as discovered.
    EXPECT_EQ(WriteJson(researches.Serialize()),
              R"({"researches":{"basics":{"is_bought":true,"discovered":true},"iron":{"is_bought":false}}})");
    // Having nothing but start research leaves nothing to clear.
    EXPECT_FALSE(researches.CheckClear(&player));
}

TEST_F(ProgressTest, BuyingAndClearingResearchReachItsObserver) {
    const auto requirement = Build<IRequirement>(R"({"type": "research", "research": "iron"})");
    const auto observer =
        FactoryManager::Factory().Build<IRequirementObserver>("research", player, *requirement);
    // Collects both events in order, so the comparison with "+-" also fails on a repeated or early
    // event.
    std::string events;
    observer->Completed.Add(&player, [&](IRequirementObserver&) { events += "+"; });
    observer->Incompleted.Add(&player, [&](IRequirementObserver&) { events += "-"; });
    observer->Attach();
    researches.Init(&player);

    Research& iron = researches.ResearchDictionary()["iron"];
    // The requirement of "iron" holds, so the missing points are what blocks it; setting them to 2
    // is enough to pass.
    EXPECT_FALSE(iron.Check(&player));
    resources["points"].SetAmount(2);
    ASSERT_TRUE(iron.Check(&player));
    iron.Buy(&player);
    EXPECT_TRUE(observer->Check());

    Build<IReward>(R"({"type": "clear_recipes"})")->Award(&player);
    EXPECT_EQ(events, "+-");
    // Buying spends both points and the clear reward gives one back: 2 - 2 + 1 = 1.
    EXPECT_EQ(resources["points"].Amount(), 1);
    // Start research is still bought after a clear.
    EXPECT_TRUE(researches.ResearchDictionary()["basics"].IsBought());
}

TEST_F(ProgressTest, UnlockNeedsItsRequirementIfThereIsOne) {
    // An absent requirement and an empty one both let the lock open; only one that fails keeps it
    // shut.
    for (const auto& [text, opens] : {std::pair{"{}", true},
                                      {R"({"unlock_requirement": {}})", true},
                                      {R"({"unlock_requirement": {"type": "false"}})", false}}) {
        const UnlockDescription description("unlock", Node(text));
        UnlockModel lock(description, Node("{}"));
        lock.Unlock(&player);
        EXPECT_EQ(lock.State(), opens) << text;
    }
}

TEST_F(ProgressTest, RecipeThatNoScreenCanObserveIsADesignError) {
    const auto build = [](const std::string& requirement, const std::string& price) {
        // The description is discarded at once, as only the checks in its constructor matter.
        RecipeDescription("axe", Node(R"({"requirement": )" + requirement + R"(, "price": )" + price +
                                      R"(, "reward": {"type": "empty"}})"));
    };
    const std::string fine = R"({"type": "true"})", free = R"({"type": "free"})";
    const std::string unobserved = R"({"type": "false"})";
    // Shows that the recipe is otherwise valid, so each failure below comes from the one argument
    // that differs.
    EXPECT_NO_THROW(build(fine, free));
    EXPECT_THROW(build(unobserved, free), std::invalid_argument);
    // The check also looks inside a combined requirement, where the outer "and" hides the
    // unobserved one.
    EXPECT_THROW(build(R"({"type": "and", "requirements": [)" + unobserved + "]}", free),
                 std::invalid_argument);
    EXPECT_THROW(build(fine, R"({"type": "impossible"})"), std::invalid_argument);
}

}  // namespace
}  // namespace game
