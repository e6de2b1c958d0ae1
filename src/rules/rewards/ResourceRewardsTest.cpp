/*
 * Runs each resource reward against real collections and checks the amounts that remain. The
 * fixture attaches resources and stats to a player, rewards are built from JSON, and the award
 * goes through the same factory keys as design data. Simple kinds are covered by a table of cases;
 * stats, refills and experience have their own tests because they depend on limits, saved state or
 * level rewards.
 */
#include "rules/IReward.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/RecoveryResource.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct ResourceRewardsTest : ModelTest {
    ResourceRewardsTest() {
        player.AddProperty("resources", &resources);
        player.AddProperty("character", &character);
        player.AddProperty("stats", &stats);
        // The character shares one stats collection with the player, since "stat" looks on the
        // entity itself and "full_health" on its character. Both can then be checked through the
        // same member.
        character.AddProperty("stats", &stats);
    }
    // The type is copied out before the temporary reward and result are destroyed.
    std::string Award(std::string_view text) { return Build<IReward>(text)->Award(&player)->Type(); }

    Entity character{"character"};
    // The first argument describes the resources and the second is their saved state, empty here.
    // The two level rewards give 1 and 10, so the sum shows which levels were awarded.
    ResourceCollection resources{ParseJson(R"({
        "wood": {"type": "static_resource"},
        "levels_passed": {"type": "static_resource"},
        "energy": {"type": "recovery_resource", "time_recovery": 60, "max_amount": 20},
        "experience": {"type": "experience", "modifier": {"type": "single", "amount": 1.25}, "levels": [
            {"experience": 10, "reward": {"type": "resource", "resource": "levels_passed", "amount": 1}},
            {"experience": 100, "reward": {"type": "resource", "resource": "levels_passed", "amount": 10}},
            {"experience": 200}, {"experience": 300}]}
    })")
                                     .AsNode(),
                                 JsonNode::Make()};
    // Health starts at 10 from the saved state, and the saved boost of 20 raises its maximum from
    // 100 to 120.
    ResourceCollection stats{
        ParseJson(R"({"health": {"type": "limited_resource", "max_amount": 100}})").AsNode(),
        ParseJson(R"({"health": {"amount": 10, "boost": 20}})").AsNode()};
};

TEST_F(ResourceRewardsTest, ChangeAResource) {
    struct Case {
        const char* reward;
        double wood;  // 10 before
        const char* result;
    };
    constexpr auto cases = std::to_array<Case>({
        {R"({"type":"static_resource","resource":"wood","amount":-4})", 6, "static_resource"},
        {R"({"type":"expiring_resource","resource":"wood","amount":4})", 14, "expiring_resource"},
        {R"({"type":"static_resource_amount","resource":"wood","amount":{"type":"single","amount":0.5}})",
         10.5, "static_resource_amount"},
        {R"({"type":"resource_set","resource":"wood","amount":3})", 3, "resource_set"},
        {R"({"type":"clear_counter_static_resource","resource":"wood"})", 0, "clear_counter_static_resource"},
        {R"({"type":"cooldown_static_resource","resource":"wood","period":3600})", 4600.5,
         "cooldown_static_resource"},
        {R"({"type":"transport_resource","resource":"wood","amount":1})", 11, "transport_resource"},
        {R"({"type":"transport_resource_clear","resource":"wood"})", 0, "transport_resource_clear"},
    });
    // Sets the clock for the cooldown case: 1000.5 + 3600 = 4600.5. The half second shows that
    // fractions of the time are kept.
    now = 1000.5;
    for (const Case& it : cases) {
        // Resets the amount so that the cases do not depend on each other or on their order.
        resources["wood"].SetAmount(10);
        EXPECT_EQ(Award(it.reward), it.result);
        EXPECT_EQ(resources["wood"].Amount(), it.wood) << it.reward;
    }
    // "gold" is not among the described resources.
    EXPECT_THROW(Award(R"({"type":"resource","resource":"gold"})"), std::out_of_range);
}

TEST_F(ResourceRewardsTest, StatStopsAtZeroAndAtItsMaximum) {
    // 10 - 30 would be -20, and the reward itself stops at 0.
    Award(R"({"type":"stat","resource":"health","amount":{"type":"single","amount":-30}})");
    EXPECT_EQ(stats["health"].Amount(), 0);
    // 0 + 500 is cut to 120 by the resource's own limit, boost included.
    Award(R"({"type":"stat","resource":"health","amount":{"type":"single","amount":500}})");
    EXPECT_EQ(stats["health"].Amount(), 120);
}

TEST_F(ResourceRewardsTest, FillEnergyAndHealth) {
    Award(R"({"type":"full_energy"})");
    Award(R"({"type":"full_health"})");
    EXPECT_EQ(resources["energy"].Amount(), 20);
    // 100 from the description plus the boost of 20.
    EXPECT_EQ(stats["health"].Amount(), 120);
}

TEST_F(ResourceRewardsTest, ExperienceAwardsEveryLevelThatItPasses) {
    // 5 * 1.25 = 6.25 is rounded down to 6, which is short of the 10 that the first level needs.
    Award(R"({"type":"experience","amount":5})");
    EXPECT_EQ(resources["experience"].Amount(), 6);
    EXPECT_EQ(resources["levels_passed"].Amount(), 0);
    // 90 * 1.25 = 112.5 is rounded down to 112, and 6 + 112 = 118 passes the thresholds 10 and 100
    // in a single award.
    Award(R"({"type":"experience","amount":90})");
    EXPECT_EQ(resources["experience"].Amount(), 118);
    // 1 + 10, so the skipped level was rewarded as well as the last one.
    EXPECT_EQ(resources["levels_passed"].Amount(), 11);
    EXPECT_EQ(resources.Get<ExperienceResource>("experience").CurrentLevelIndex(), 2);
}

// Covers an experience award that starts while an outer one is still handing out level rewards.
TEST_F(ResourceRewardsTest, LevelMayRewardWithExperience) {
    ResourceCollection generous{ParseJson(R"({
        "gifts": {"type": "static_resource"},
        "experience": {"type": "experience", "modifier": {"type": "single", "amount": 1}, "levels": [
            {"experience": 10, "reward": {"type": "composite", "rewards": [
                {"type": "resource", "resource": "gifts", "amount": 1}, {"type": "experience", "amount": 90}]}},
            {"experience": 100, "reward": {"type": "resource", "resource": "gifts", "amount": 10}},
            {"experience": 200}, {"experience": 300}]}
    })")
                                    .AsNode(),
                                JsonNode::Make()};
    // Replaces the fixture's resources for this test, with a modifier of 1 to keep the sums plain.
    player.ExchangeProperty("resources", &generous);
    // Reaching exactly 10 completes the first level. Its reward adds 1 gift and 90 experience, the
    // total of 100 completes the second level, and that adds 10 gifts.
    Award(R"({"type":"experience","amount":10})");
    EXPECT_EQ(generous["experience"].Amount(), 100);
    // 11 means that each of the two levels was rewarded once, although the second was passed
    // inside the reward of the first.
    EXPECT_EQ(generous["gifts"].Amount(), 11);
    EXPECT_EQ(generous.Get<ExperienceResource>("experience").CurrentLevelIndex(), 2);
}

}  // namespace
}  // namespace game
