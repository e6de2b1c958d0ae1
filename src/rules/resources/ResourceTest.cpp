/*
 * Runs the resource kinds through a collection of one member built from JSON. The fixture logs the
 * member's AmountChanged as old>new and the collection's Changed as a word into one string, so
 * tests can compare events and their order. Time is the fixture's now, which the tests set by
 * hand; a read after moving it may itself add events to the log.
 */
#include "rules/resources/ConsumableResource.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/RecoveryResource.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct ResourceTest : ModelTest {
    /// A collection whose one member has the id "it".
    std::unique_ptr<ResourceCollection> Build(const std::string& design, const std::string& save = "{}") {
        auto built = std::make_unique<ResourceCollection>(Node(R"({"it":)" + design + "}"),
                                                          Node(R"({"it":)" + save + "}"));
        (*built)["it"].AmountChanged.Add(built.get(), [this](IResource&, double old, double value) {
            raised += Text(old) + ">" + Text(value) + " ";
        });
        built->Changed.Add(built.get(), [this](ResourceCollection&, IResource&) { raised += "changed "; });
        return built;
    }
    static std::string Text(double number) { return WriteJson(number); }
    static NodePtr Node(std::string_view text) { return ParseJson(text).AsNode(); }

    std::string raised;
};

TEST_F(ResourceTest, StaticResourceRaisesOnEveryWriteAndIsSaved) {
    const auto resources = Build(R"({"type":"static_resource"})", R"({"amount":3})");
    // Taken before the writes, yet it shows 5 below: the node is live and follows the resource.
    const NodePtr saved = resources->Serialize();
    (*resources)["it"].SetAmount(5);
    (*resources)["it"].SetAmount(5);
    EXPECT_EQ(raised, "3.0>5.0 changed 5.0>5.0 changed ");
    EXPECT_EQ(WriteJson(saved), R"({"it":{"amount":5.0}})");
    EXPECT_THROW(resources->Get<LimitedResource>("it"), std::invalid_argument);
    EXPECT_THROW((*resources)["other"], std::out_of_range);
}

TEST_F(ResourceTest, CollectionKeepsDesignOrderAndDropsUnknownIds) {
    const ResourceCollection resources(
        Node(R"({"b":{"type":"static_resource"},"a":{"type":"static_resource"}})"),
        Node(R"({"a":{"amount":1},"gone":{"amount":2}})"));
    // b has no saved entry and starts at 0, but still comes first as in the design.
    EXPECT_EQ(WriteJson(resources.Serialize()), R"({"b":{"amount":0.0},"a":{"amount":1.0}})");
}

TEST_F(ResourceTest, RandomInitialAmountIsSaved) {
    // A saved amount below 1 counts as not yet drawn, so 0.5 is replaced by a whole number of at
    // least 1. The saved 1 further down is kept, which is why a drawn number survives a reload.
    const double drawn =
        (*Build(R"({"type":"static_resource","init":true})", R"({"amount":0.5})"))["it"].Amount();
    EXPECT_GE(drawn, 1);
    EXPECT_EQ(drawn, static_cast<int>(drawn));
    EXPECT_EQ((*Build(R"({"type":"static_resource","init":true})", R"({"amount":1})"))["it"].Amount(), 1);
}

TEST_F(ResourceTest, BoostMovesTheMaximumButNotTheAmount) {
    const auto resources = Build(R"({"type":"limited_resource","max_amount":100})", R"({"amount":130})");
    auto& health = resources->Get<LimitedResource>("it");
    // Loading does not clamp, so 130 stays above the maximum of 100.
    EXPECT_EQ(health.Amount(), 130);
    health.SetBoostAmount(20);
    // Cut to 100 + 20 = 120, which then outlives the boost.
    health.SetAmount(150);
    health.SetBoostAmount(0);
    EXPECT_EQ(health.Amount(), 120);
    health.SetAmount(-5);
    EXPECT_EQ(health.Amount(), -5);
    // The two lone "changed" entries come from the boost writes.
    EXPECT_EQ(raised, "changed 130.0>120.0 changed changed 120.0>-5.0 changed ");
    EXPECT_EQ(WriteJson(health.Serialize()), R"({"amount":-5.0,"boost":0.0})");
}

TEST_F(ResourceTest, EnergyRecoversUnitByUnitUpToItsCap) {
    const auto resources = Build(R"({"type":"recovery_resource","time_recovery":60,"max_amount":5})",
                                 R"({"amount":2,"ts":1000})");
    auto& energy = resources->Get<RecoveryResource>("it");
    // A clock behind the start of the unit takes nothing away and leaves the start at 1000.
    now = 950;  // before the unit began
    EXPECT_EQ(energy.Ts(), 1000);
    // 130 seconds make two units and leave 10 over, so the current unit began at 1120.
    now = 1130;
    EXPECT_EQ(energy.Amount(), 4);
    EXPECT_EQ(energy.Ts(), 1120);
    // 10 is above the cap of 5, so this is the time of the one missing unit: 1120 + 60.
    EXPECT_EQ(energy.TsAtAmount(10), 1180);
    // An amount already reached gives the current time.
    EXPECT_EQ(energy.TsAtAmount(3), 1130);
    EXPECT_EQ(energy.AmountAfterTime(49), 4);
    EXPECT_EQ(energy.AmountAfterTime(50), 5);
    EXPECT_EQ(energy.AmountAfterTime(500), 5);
    // 180 seconds since 1120 are three full intervals. The cap lets in one unit, and the start
    // moves to 1300, where it stays while the amount is at the cap.
    now = 1300;
    EXPECT_EQ(energy.Amount(), 5);
    now = 2000;
    EXPECT_EQ(energy.Ts(), 1300);
    // Leaving the cap starts a new interval at 2000, so the next unit is due at 2060.
    energy.SetAmount(4);
    EXPECT_EQ(energy.TsAtAmount(5), 2060);
    energy.SetAmount(7);
    now = 3000;
    EXPECT_EQ(energy.Amount(), 7);
    EXPECT_EQ(raised, "2.0>4.0 changed 4.0>5.0 changed 5.0>4.0 changed 4.0>7.0 changed ");

    // Falling from 7 to below the cap starts the interval at 3000. The 40 and 20 seconds that
    // follow make one full unit.
    energy.SetAmount(3);
    now += 40;
    energy.SetAmount(1);  // spending keeps the progress towards the next unit
    now += 20;
    EXPECT_EQ(energy.Amount(), 2);
}

TEST_F(ResourceTest, NeedGrowsOnlyWhileItRuns) {
    now = 0;
    // The saved 7.6 is read as a whole number, which gives the 8 below.
    const auto resources =
        Build(R"({"type":"consumable_resource","period":60,"step":1,"maximum":100})", R"({"amount":7.6})");
    auto& hunger = resources->Get<ConsumableResource>("it");
    now = 500;
    EXPECT_EQ(hunger.Amount(), 8);
    hunger.SetIsRunning(true);
    // 150 seconds are two periods with 30 seconds left over. The 30 seconds up to 680 complete the
    // third.
    now = 650;
    EXPECT_EQ(hunger.Amount(), 10);
    EXPECT_EQ(WriteJson(hunger.Serialize()), R"({"ts":30.0,"amount":10.0})");
    now = 680;
    hunger.Update(now);
    hunger.SetIsRunning(false);
    // Switched off, so the long gap adds nothing.
    now = 5000;
    EXPECT_EQ(hunger.Amount(), 11);
    hunger.SetAmount(-3);
    EXPECT_EQ(hunger.Amount(), 0);
    hunger.SetAmount(250);
    EXPECT_EQ(hunger.Amount(), 100);
    hunger.SetIsRunning(true);
    now += 40;
    hunger.SetAmount(50);  // a write restarts the period
    now += 40;
    EXPECT_EQ(hunger.Amount(), 50);
    // The sum is clamped as a double, so even this many periods end at the maximum.
    now = 1e18;
    EXPECT_EQ(hunger.Amount(), 100);
}

TEST_F(ResourceTest, ExpiringResourceIsEmptyInTheNextWindow) {
    // The clock is cut to whole seconds, so this still belongs to the first window.
    now = 86399.9;
    const auto resources = Build(R"({"type":"expiring_resource","period":86400})");
    IResource& uses = (*resources)["it"];
    uses.SetAmount(2);
    EXPECT_EQ(uses.Amount(), 2);
    now = 86400;
    EXPECT_EQ(uses.Amount(), 0);
    // The read at 86400 did the reset, and it stamped its own time.
    EXPECT_EQ(WriteJson(uses.Serialize()), R"({"ts":86400,"amount":0.0})");
    uses.SetAmount(1);
    // The last second of the second window.
    now = 2 * 86400 - 1;
    EXPECT_EQ(uses.Amount(), 1);
    EXPECT_EQ(raised, "0.0>2.0 changed 2.0>0.0 changed 0.0>1.0 changed ");
}

TEST_F(ResourceTest, NonPositivePeriodsAreRejected) {
    // A period left out is read as 0 and rejected like a negative one. The error starts with the
    // id of the resource.
    for (const char* design : {R"({"type":"recovery_resource"})", R"({"type":"expiring_resource"})",
                               R"({"type":"consumable_resource","period":-1})"}) {
        EXPECT_THAT([&] { Build(design); }, testing::ThrowsMessage<std::exception>(testing::ContainsRegex(
                                                "^it: \"(period|time_recovery)\" must be above 0$")))
            << design;
    }
}

}  // namespace
}  // namespace game
