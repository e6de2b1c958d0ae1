/*
 * Checks requirements on resources, stats and levels at their borders. The fixture gives one
 * player both a "resources" and a "stats" collection; a test sets an amount, builds a requirement
 * from JSON and checks it against that player. Wrong resource kinds, unknown ids and missing parts
 * are expected to throw and not to count as unmet.
 */
#include "rules/IRequirement.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct ResourceRequirementsTest : ModelTest {
    // The stats sit on the player itself, so stat requirements can be checked without a separate
    // character.
    ResourceRequirementsTest() {
        player.AddProperty("resources", &resources);
        player.AddProperty("stats", &stats);
    }
    bool Check(std::string_view text) { return Build<IRequirement>(text)->Check(&player); }

    ResourceCollection resources{ParseJson(R"({
        "wood": {"type": "static_resource"},
        "uses": {"type": "expiring_resource", "period": 100000},
        "experience": {"type": "experience", "modifier": {"type": "single", "amount": 1},
                       "levels": [{"experience": 100}, {"experience": 300}, {"experience": 600}]}
    })")
                                     .AsNode(),
                                 JsonNode::Make()};
    ResourceCollection stats{
        ParseJson(R"({"health": {"type": "limited_resource", "max_amount": 100}})").AsNode(),
        JsonNode::Make()};
};

TEST_F(ResourceRequirementsTest, CompareResourceAmounts) {
    struct Case {
        double wood;
        const char* requirement;
        bool holds;
    };
    // The cooldown rows use wood as an end time: 999 is over and 1000 is not, which puts the
    // fixture's clock at the border. The "greater" rows show that 5 against 5 does not hold.
    constexpr auto cases = std::to_array<Case>({
        {0.5, R"({"type":"resource","resource":"wood","amount":0.5})", true},
        {0.1, R"({"type":"resource","resource":"wood","amount":0.1})", false},  // 0.1f is a little more
        {0.1, R"({"type":"transport_resource","resource":"wood","amount":0.1})", true},
        {999, R"({"type":"cooldown_resource","resource":"wood"})", true},
        {1000, R"({"type":"cooldown_resource","resource":"wood"})", false},
        {5, R"({"type":"greater","first":{"type":"resource","resource":"wood"},
               "second":{"type":"single","amount":5}})",
         false},
        {6, R"({"type":"greater","first":{"type":"resource","resource":"wood"},
               "second":{"type":"single","amount":5}})",
         true},
        {4, R"({"type":"operation","first":{"type":"resource","resource":"wood"},
               "second":{"type":"single","amount":5},"operation":{"type":"lesser"}})",
         true},
    });
    for (const Case& it : cases) {
        // The rows share one collection, so the amount is set anew before each check.
        resources["wood"].SetAmount(it.wood);
        EXPECT_EQ(Check(it.requirement), it.holds) << it.wood << " " << it.requirement;
    }
}

TEST_F(ResourceRequirementsTest, CountTheUsesThatAreLeft) {
    const char* oneLeft = R"({"type":"expiring_resource","resource":"uses","max_amount":3,"amount":1})";
    // 2.9 is cut to 2 used, which leaves exactly the 1 that is asked for.
    resources["uses"].SetAmount(2.9);
    EXPECT_TRUE(Check(oneLeft));
    resources["uses"].SetAmount(3);
    EXPECT_FALSE(Check(oneLeft));
    // "wood" exists but is a static resource, so the typed lookup throws.
    EXPECT_THROW(Check(R"({"type":"expiring_resource","resource":"wood"})"), std::invalid_argument);
}

TEST_F(ResourceRequirementsTest, CompareTheStatsOfACharacter) {
    const auto& health = stats.Get<LimitedResource>("health");
    // Health is now 99 of 100: not full, yet enough for the thresholds of 99 below.
    stats["health"].SetAmount(health.Maximum() - 1);
    EXPECT_FALSE(Check(R"({"type":"stat_max","stat":"health"})"));
    EXPECT_TRUE(Check(R"({"type":"character_stats","stat":"health","amount":99})"));
    EXPECT_TRUE(Check(R"({"type":"stat","resource":"health","amount":{"type":"single","amount":99}})"));
    // The stat threshold is compared as a fraction, without rounding: 99 does not reach 99.5.
    EXPECT_FALSE(Check(R"({"type":"stat","resource":"health","amount":{"type":"single","amount":99.5}})"));
    stats["health"].SetAmount(health.Maximum());
    EXPECT_TRUE(Check(R"({"type":"stat_max","stat":"health"})"));
    // No amount is given, so the threshold is 0, but an unknown stat throws and is not taken as 0.
    EXPECT_THROW(Check(R"({"type":"character_stats","stat":"armor"})"), std::out_of_range);
}

TEST_F(ResourceRequirementsTest, LevelsCountFromOne) {
    // A new experience resource stands at index 0, which is level 1.
    EXPECT_TRUE(Check(R"({"type":"level","level":1})"));
    EXPECT_FALSE(Check(R"({"type":"level","level":2})"));
    // The argument is an index, so 1 means level 2.
    resources.Get<ExperienceResource>("experience").LevelUp(player, 1);
    EXPECT_TRUE(Check(R"({"type":"level","level":2})"));
}

TEST_F(ResourceRequirementsTest, MissingPropertyThrows) {
    const auto requirement = Build<IRequirement>(R"({"type":"resource","resource":"wood"})");
    // No entity and an entity without "resources" are told apart by the exception type.
    EXPECT_THROW(requirement->Check(nullptr), std::invalid_argument);
    const Entity bare("bare");
    EXPECT_THROW(requirement->Check(&bare), std::out_of_range);
}

}  // namespace
}  // namespace game
