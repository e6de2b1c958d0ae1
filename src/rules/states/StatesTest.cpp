/*
 * Runs the states of a bare player against a small resource collection that stands in for its
 * stats. The tests follow the change events, the speed factor through a save and a load, and a
 * requirement that blocks switching both ways.
 */
#include "rules/resources/ResourceCollection.h"
#include "rules/states/States.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct StatesTest : ModelTest {
    // The members are initialized before this body runs, so the player gets the address of a
    // finished collection.
    StatesTest() { player.AddProperty("stats", &stats); }

    /// The states "simple" and "stealth" of the player.
    States Load(std::string_view save = "{}") {
        const std::vector<std::string> ids = {"simple", "stealth"};
        // The braced return builds the collection directly in the caller's object. That matters
        // because its states are subscribed to that address.
        return {player, descriptions, ids, ParseJson(save).AsNode()};
    }
    static Descriptions<IStateDescription> BuildDescriptions(std::string_view text) {
        return Description::BuildTypedDictionaryDescription<IStateDescription>(ParseJson(text).AsNode());
    }
    double Speed() { return stats["move_speed"].Amount(); }

    ResourceCollection stats{
        ParseJson(R"({"move_speed":{"type":"static_resource"},"standing":{"type":"static_resource"}})")
            .AsNode(),
        ParseJson(R"({"move_speed":{"amount":4},"standing":{"amount":1}})").AsNode()};
    Descriptions<IStateDescription> descriptions = BuildDescriptions(
        R"({"simple":{"type":"simple"},"stealth":{"type":"stealth","move_speed_modifier":0.5,
            "requirement":{"type":"true"}}})");
};

TEST_F(StatesTest, SwitchRaisesOnStateAndCollection) {
    States states = Load();
    int changes = 0;
    states.Changed.Add(&player, [&](States&) { ++changes; });
    states.Activate("simple");
    states.Activate("simple");
    // The first call counts twice, once from the state and once from the collection. The second
    // finds the state active and returns before raising anything.
    EXPECT_EQ(changes, 2);
    EXPECT_EQ(WriteJson(states.Serialize()),
              R"({"simple":{"activated":true},"stealth":{"activated":false}})");
    states.Deactivate("simple");
    states.Deactivate("simple");
    EXPECT_EQ(changes, 4);
    EXPECT_THROW(states.Activate("other"), std::out_of_range);
}

TEST_F(StatesTest, StealthSlowsDownUntilItEnds) {
    States states = Load();
    states.Activate("stealth");
    EXPECT_EQ(Speed(), 2);
    // Loads a second collection over the same stats, whose speed is already 2. Applying the
    // modifier again would give 1.
    States loaded = Load(WriteJson(states.Serialize()));
    EXPECT_EQ(Speed(), 2);
    loaded.Deactivate("stealth");
    EXPECT_EQ(Speed(), 4);
}

TEST_F(StatesTest, FailingRequirementBlocksSwitching) {
    const auto standing = BuildDescriptions(R"({"stealth":{"type":"stealth","move_speed_modifier":0.5,
        "requirement":{"type":"greater","first":{"type":"resource","resource":"standing"},
                       "second":{"type":"single"}}}})");
    // The same collection also serves as the player's "resources", so setting "standing" below
    // decides whether the requirement holds.
    player.AddProperty("resources", &stats);
    States states(player, standing, {"stealth"}, JsonNode::Make());
    int changes = 0;
    states.Changed.Add(&player, [&](States&) { ++changes; });
    stats["standing"].SetAmount(0);
    states.Activate("stealth");
    EXPECT_FALSE(states.Values()["stealth"].Activated());
    // The refused call raises only the collection's own event; the state never reached Switch.
    EXPECT_EQ(changes, 1);
    stats["standing"].SetAmount(1);
    states.Activate("stealth");
    stats["standing"].SetAmount(0);
    states.Deactivate("stealth");
    EXPECT_TRUE(states.Values()["stealth"].Activated());
    // The refused deactivation skipped the hook as well, so the speed stays halved instead of
    // returning to 4.
    EXPECT_EQ(Speed(), 2);
}

}  // namespace
}  // namespace game
