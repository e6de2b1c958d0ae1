/*
 * Tests the random rewards with fixed seeds, telling the outcomes apart by result type. Choice()
 * builds a weighted reward with three entries, "empty", "composite" and "weight", the last of
 * which has a requirement that fails. The shared generator is seeded where exact draws or rates
 * matter, while the box test supplies its own saved generator through the player's "randoms" part.
 */
#include "platform/base/random/Random.h"
#include "platform/base/random/WeightedPick.h"
#include "rules/randoms/RandomModels.h"
#include "rules/rewards/RandomRewards.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct RandomRewardsTest : ModelTest {
    /// A choice between rewards that differ in their types.
    std::unique_ptr<IReward> Choice(const std::string& type, float empty, float composite, float last,
                                    const char* emptyRequirement = "true") {
        const auto entry = [](const char* reward, float weight, const char* requirement) {
            return R"({"reward":{"type":")" + std::string(reward) + R"("},"weight":)" + WriteJson(weight) +
                   R"(,"requirement":{"type":")" + requirement + "\"}}";
        };
        // "random" is the generator id that the "pandora_box_random" kind reads; the "weight" kind
        // draws from the shared generator instead.
        return Build<IReward>(R"({"type":")" + type + R"(","random":"box","rewards":[)" +
                              entry("empty", empty, emptyRequirement) + "," +
                              entry("composite", composite, "true") + "," + entry("weight", last, "false") +
                              "]}");
    }
    // Copies the type, as the result is gone after this statement.
    std::string Award(const IReward& reward) { return reward.Award(&player)->Type(); }
};

TEST_F(RandomRewardsTest, WeightedPickIncludesTheUpperBound) {
    // The third entry is not eligible, so its 100 is ignored and the total is 4. "empty" then owns
    // draws up to 1 / 4 = 0.25.
    const auto reward = Choice("weight", 1, 3, 100);
    Random::Shared() = Random(1);
    for (int i = 0; i < 1000; ++i) {
        // Draws from a copy of the generator, which reveals the next value without using it up.
        // This holds only while an award makes exactly one such draw.
        const float draw = Random(Random::Shared()).Float(0, 1);
        ASSERT_EQ(Award(*reward), draw <= 0.25f ? "empty" : "composite") << draw;
    }
    const std::vector<float> weights = {1, 1, 2};
    // With a total of 4, a draw of 0.25 lands on 1, the end of the first weight, and still picks
    // it; 0.26 lands on 1.04 and picks the second. In the same way 0.5 lands on 2 and 0.51 on
    // 2.04.
    for (const auto& [draw, index] : {std::pair(0.25f, 0), {0.26f, 1}, {0.5f, 1}, {0.51f, 2}}) {
        EXPECT_EQ(&WeightedPick(weights, draw, std::identity()), &weights[index]) << draw;
    }
}

TEST_F(RandomRewardsTest, OnlyEligibleEntriesArePicked) {
    // The only eligible entry has weight 0 and must still be picked, however large the weights of
    // the others.
    const auto onlySecond = Choice("weight", 1000, 0, 1000, "false");
    // When all weights are 0, the last eligible entry is expected.
    const auto weightless = Choice("weight", 0, 0, 0);
    for (int i = 0; i < 20; ++i) {
        EXPECT_EQ(Award(*onlySecond), "composite");
        EXPECT_EQ(Award(*weightless), "composite");
    }
    // Without "rewards" there is nothing to choose from, which takes the same path as having no
    // eligible entry.
    EXPECT_THROW(Award(*Build<IReward>(R"({"type":"weight"})")), std::runtime_error);
}

TEST_F(RandomRewardsTest, ProbabilityAwardsAtItsRate) {
    Random::Shared() = Random(1);
    const auto reward =
        Build<IReward>(R"({"type":"probability","probability":0.25,"reward":{"type":"empty"}})");
    int given = 0;
    for (int i = 0; i < 10000; ++i) given += Award(*reward) == "empty";
    // 10000 tries at 0.25 give 2500 on average with a standard deviation of about 43, so 150 is
    // roughly 3.5 deviations. The fixed seed makes the count repeatable.
    EXPECT_NEAR(given, 2500, 150);
    EXPECT_EQ(Award(*Build<IReward>(R"({"type":"probability","probability":-1,"reward":{"type":"empty"}})")),
              "probability");
}

TEST_F(RandomRewardsTest, ReloadingDoesNotRerollABox) {
    const auto descriptions = BuildTable<RandomModelsDescription>(R"({"box":{"type":"sin"}})");
    const auto open = [&](int times) {
        // Each call starts again from the saved seed 7, as loading the same save would.
        RandomModels randoms(descriptions, ParseJson(R"({"box":7})").AsNode());
        player.ExchangeProperty("randoms", &randoms);
        std::string given;
        // The reward is rebuilt for every draw, so the sequence can continue only through the
        // generator of the player.
        for (int i = 0; i < times; ++i) given += Award(*Choice("pandora_box_random", 1, 1, 1)) + " ";
        // Each box moves the seed on by one: 20 boxes take it from 7 to 27.
        EXPECT_EQ(randoms["box"].Seed(), 7 + times);
        return given;
    };
    const std::string given = open(20);
    EXPECT_EQ(open(20), given);
    // Guards against a generator that repeats one value, with which the comparison above would
    // pass trivially.
    EXPECT_THAT(given, testing::AllOf(testing::HasSubstr("empty"), testing::HasSubstr("composite")));
}

}  // namespace
}  // namespace game
