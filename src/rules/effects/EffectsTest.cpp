/*
 * Checks tick effects alone and inside the Effects list. Each tick awards 1 to the resource
 * "awards", so its amount counts the ticks. Time is passed straight to Update, and the saved JSON
 * is compared with the expected state.
 */
#include "rules/effects/Effects.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct EffectsTest : ModelTest {
    EffectsTest() { player.AddProperty("resources", &resources); }

    static Descriptions<IEffectDescription> BuildDescriptions(std::string_view text) {
        return Description::BuildTypedDictionaryDescription<IEffectDescription>(ParseJson(text).AsNode());
    }
    Owned<IEffect> Begin(std::string_view id) {
        // The empty save starts the effect with elapsed time and counter at 0.
        return FactoryManager::Factory().Build<IEffect>("tick", player, descriptions[id], JsonNode::Make());
    }
    Effects Load(std::string_view save) { return {player, descriptions, ParseJson(save).AsNode()}; }

    double Awards() { return resources["awards"].Amount(); }

    ResourceCollection resources{ParseJson(R"({"awards":{"type":"static_resource"}})").AsNode(),
                                 JsonNode::Make()};
    // Must outlive the effects, which keep references into it.
    Descriptions<IEffectDescription> descriptions = BuildDescriptions(
        R"({"cure":{"type":"tick","time":5,"ticks":3,"ticks_inc":1,
                    "reward":{"type":"static_resource","resource":"awards","amount":1}},
            "bleeding":{"type":"tick","time":5,
                        "reward":{"type":"static_resource","resource":"awards","amount":1}}})");
};

TEST_F(EffectsTest, TickEffectCatchesUpAndEndsAtItsCount) {
    const Owned<IEffect> cure = Begin("cure");
    // 12 seconds hold two ticks of 5 and leave 2. The next 30 make 32, but one more tick brings
    // the counter to 3 and ends the effect.
    cure->Update(12);
    EXPECT_EQ(Awards(), 2);
    EXPECT_EQ(WriteJson(cure->Serialize()), R"({"elapsed_time":2.0,"ticks":2})");
    EXPECT_FALSE(cure->IsOver());
    cure->Update(30);
    EXPECT_EQ(Awards(), 3);
    EXPECT_TRUE(cure->IsOver());

    const Owned<IEffect> bleeding = Begin("bleeding");
    // 500 / 5 gives 100 awards on top of the 3. Without "ticks_inc" the counter stays 0, below the
    // default limit of 1.
    bleeding->Update(500);
    EXPECT_EQ(Awards(), 103);
    EXPECT_FALSE(bleeding->IsOver());
}

TEST_F(EffectsTest, SaveMirrorsTheListAndLoadedEffectsResume) {
    Effects effects = Load(R"({"effects":[{"id":"cure","effect":{"elapsed_time":4.0,"ticks":1}}]})");
    int changes = 0;
    effects.Changed.Add(&player, [&](Effects&) { ++changes; });
    effects.Add(Begin("bleeding"));
    // The saved 4 seconds plus 1 complete a tick. Update raises no Changed, so the 2 changes
    // counted below are Add and Remove.
    effects.EffectsData()[0]->Update(1);
    EXPECT_EQ(Awards(), 1);
    effects.Remove(*effects.EffectsData()[0]);
    EXPECT_EQ(changes, 2);
    EXPECT_EQ(WriteJson(effects.Serialize()),
              R"({"effects":[{"id":"bleeding","effect":{"elapsed_time":0.0,"ticks":0}}]})");

    effects.Add(Begin("cure"));
    effects.Add(Begin("bleeding"));
    // Taking out the middle of three entries shows that the save drops the same position as the
    // list.
    effects.Remove(*effects.EffectsData()[1]);
    EXPECT_THAT(WriteJson(effects.Serialize()), testing::Not(testing::HasSubstr("cure")));
    EXPECT_EQ(effects.EffectsData().size(), 2u);
    EXPECT_THROW(Load(R"({"effects":[{"id":"gone"}]})"), std::out_of_range);
}

TEST_F(EffectsTest, ZeroTickTimeIsRejected) {
    EXPECT_THAT([&] { BuildDescriptions(R"({"a":{"type":"tick","reward":{"type":"empty"}}})"); },
                testing::ThrowsMessage<std::exception>("a: \"time\" must be above 0"));
}

}  // namespace
}  // namespace game
