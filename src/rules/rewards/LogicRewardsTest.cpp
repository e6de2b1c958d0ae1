/*
 * Checks the combinators by building them from JSON text, awarding them to the fixture's player
 * and looking at two things: the type of the returned result and the amount of wood left behind.
 * The wood collection is attached to the player as "resources", which is where the resource
 * rewards look for it. Wood starts at 0 in each test, so the final amount is the sum of what the
 * children gave.
 */
#include "rules/Arguments.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/rewards/Reward.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct LogicRewardsTest : ModelTest {
    LogicRewardsTest() { player.AddProperty("resources", &resources); }
    // Returns a copy of the type because both the reward and its result are destroyed at the end
    // of this statement.
    std::string Award(std::string_view text) { return Build<IReward>(text)->Award(&player)->Type(); }
    double Wood() { return resources["wood"].Amount(); }

    ResourceCollection resources{ParseJson(R"({"wood":{"type":"static_resource"}})").AsNode(),
                                 JsonNode::Make()};
};

TEST_F(LogicRewardsTest, CompositeReturnsItsChildrensResults) {
    const auto result = Build<IReward>(R"({"type":"composite","rewards":[
        {"type":"resource","resource":"wood","amount":5},{"type":"empty"}]})")
                            ->Award(&player);
    // The cast to a reference throws std::bad_cast if the result has another class, which fails
    // the test without a null check.
    const auto& parts = dynamic_cast<CompositeRewardResult&>(*result).RewardResults();
    ASSERT_EQ(parts.size(), 2u);
    const auto& wood = dynamic_cast<StaticResourceRewardResult&>(*parts[0]);
    EXPECT_EQ(wood.Type(), "resource");
    EXPECT_EQ(wood.ResourceId(), "wood");
    EXPECT_EQ(wood.Amount(), 5);
    // A child that gives nothing still has its entry, so positions in the results match positions
    // in "rewards".
    EXPECT_EQ(parts[1]->Type(), "empty");
    EXPECT_EQ(Wood(), 5);
}

TEST_F(LogicRewardsTest, ResultNamesTheRewardThatDidTheWork) {
    const std::string wood = R"({"type":"resource","resource":"wood","amount":1})";
    // Both kinds get the same JSON, "else_reward" included; the plain "requirement" kind does not
    // award it.
    const auto choice = [&](const char* type, const char* requirement) {
        return std::string(R"({"type":")") + type + R"(","requirement":{"type":")" + requirement +
               R"("},"reward":)" + wood + R"(,"else_reward":{"type":"empty"}})";
    };
    EXPECT_EQ(Award(choice("requirement", "true")), "resource");
    EXPECT_EQ(Award(choice("requirement", "false")), "requirement");
    EXPECT_EQ(Award(choice("requirement_else", "true")), "resource");
    EXPECT_EQ(Award(choice("requirement_else", "false")), "empty");
    // Two of the four calls passed their requirement and gave 1 wood each.
    EXPECT_EQ(Wood(), 2);
}

TEST_F(LogicRewardsTest, ExternalSurvivesADesignReload) {
    // The reward is built before any "gift" exists, so this also shows that the id is not resolved
    // at construction.
    const auto external = Build<IReward>(R"({"type":"external","id":"gift"})");
    design.Rewards.Set(BuildTable<RewardContainer>(R"({"gift":{"type":"empty"}})"));
    EXPECT_EQ(external->Award(&player)->Type(), "empty");
    // The same reward object is awarded again after the table has been replaced; a pointer kept
    // from the first award would lead to the old entry.
    design.Rewards.Set(BuildTable<RewardContainer>(R"({"gift":{"type":"composite"}})"));
    EXPECT_EQ(external->Award(&player)->Type(), "composite");
    design.Rewards.Set(BuildTable<RewardContainer>("{}"));
    EXPECT_THROW(external->Award(&player), std::out_of_range);
}

TEST_F(LogicRewardsTest, FailingChildDoesNotRollBackEarlierOnes) {
    // The second child throws because the fixture gives the player no "character" part.
    EXPECT_THROW(Award(R"({"type":"composite","rewards":[{"type":"resource","resource":"wood","amount":5},
        {"type":"player_character","reward":{"type":"empty"}}]})"),
                 std::out_of_range);
    EXPECT_EQ(Wood(), 5);
}

TEST_F(LogicRewardsTest, ArgumentsReachTheChildrenOfCompositesAndConjunctions) {
    Arguments arguments;
    arguments.AddString("kind", "wolf");
    arguments.AddDouble("count", 3);
    // The arguments must pass through composite, requirement and conjunction to match "wolf", and
    // then through the amount to yield 3. Losing them at one of these levels would leave wood at
    // something other than 3.
    Build<IReward>(R"({"type":"composite","rewards":[{"type":"requirement",
        "requirement":{"type":"and","requirements":[{"type":"string_argument","argument":"kind","value":"wolf"}]},
        "reward":{"type":"static_resource_amount","resource":"wood","amount":{"type":"argument","argument":"count"}}}]})")
        ->Award(&player, &arguments);
    EXPECT_EQ(Wood(), 3);
}

// The error names the whole path back to its starting point, a to b to a, and comes while the
// design is built, before an award could recurse without end.
TEST_F(LogicRewardsTest, DesignWithAnExternalCycleIsRefused) {
    EXPECT_THAT(
        [&] {
            BuildDesign(R"({"rewards":{"a":{"type":"composite","rewards":[{"type":"external","id":"b"}]},
                                               "b":{"type":"external","id":"a"}}})");
        },
        testing::ThrowsMessage<JsonError>(testing::HasSubstr("rewards.a -> rewards.b -> rewards.a")));
}

}  // namespace
}  // namespace game
