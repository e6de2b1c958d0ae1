/*
 * Checks requirements on states and effects against a player. Each test builds the states or
 * effects from JSON, attaches them to the player as a property, and then evaluates requirements
 * parsed from text, so the parsing and the lookup on the entity are covered together.
 */
#include "rules/IRequirement.h"
#include "rules/effects/Effects.h"
#include "rules/states/States.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct StateRequirementsTest : ModelTest {
    bool Check(std::string_view text) { return Build<IRequirement>(text)->Check(&player); }
    template <class Family>
    static Descriptions<Family> BuildTyped(std::string_view text) {
        return Description::BuildTypedDictionaryDescription<Family>(ParseJson(text).AsNode());
    }
};

TEST_F(StateRequirementsTest, DistinguishInactiveFromMissingStates) {
    const auto descriptions = BuildTyped<IStateDescription>(R"({"hidden":{"type":"simple"}})");
    States states(player, descriptions, {"hidden"}, JsonNode::Make());
    player.AddProperty("states", &states);
    EXPECT_FALSE(Check(R"({"type":"state","state":"hidden"})"));
    EXPECT_TRUE(Check(R"({"type":"contain_state","state":"hidden"})"));
    states.Activate("hidden");
    EXPECT_TRUE(Check(R"({"type":"state","state":"hidden"})"));
    // The player has no heavyload state. Asking whether it is contained is answered with false,
    // while asking whether it is active throws.
    EXPECT_FALSE(Check(R"({"type":"contain_state","state":"heavyload"})"));
    EXPECT_THROW(Check(R"({"type":"state","state":"heavyload"})"), std::out_of_range);
}

TEST_F(StateRequirementsTest, EffectHoldsWhileItRuns) {
    const auto descriptions = BuildTyped<IEffectDescription>(
        R"({"cure":{"type":"tick","time":5,"reward":{"type":"empty"}},
            "bleeding":{"type":"tick","time":5,"reward":{"type":"empty"}}})");
    Effects effects(player, descriptions,
                    ParseJson(R"({"effects":[{"id":"bleeding"},{"id":"cure"}]})").AsNode());
    player.AddProperty("effects", &effects);
    EXPECT_TRUE(Check(R"({"type":"effect","effect":"cure"})"));
    // The effects keep the order of the save, so index 1 is cure. Removing it ends that effect
    // although its 5 seconds have not passed.
    effects.Remove(*effects.EffectsData()[1]);
    EXPECT_FALSE(Check(R"({"type":"effect","effect":"cure"})"));
}

}  // namespace
}  // namespace game
