/*
 * Pins the sine hash to exact values and checks that a loaded collection continues from its saved
 * seeds. Changing the hash would change the sequences of existing saves.
 */
#include "rules/randoms/RandomModels.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct RandomModelsTest : ModelTest {
    RandomModels Load(std::string_view save) {
        return {BuildTable<RandomModelsDescription>(R"({"loot":{"type":"sin"},"box":{"type":"sin"}})"),
                ParseJson(save).AsNode()};
    }
};

TEST_F(RandomModelsTest, SineHashMatchesKnownValues) {
    SinRandomModel random("loot", 1);
    EXPECT_EQ(random.GetDouble(false), 0.6424560546875);
    EXPECT_EQ(SinRandomModel("loot", 4).GetDouble(false), 0.191680908203125);
    // Steps the seed from 1 to 2 before hashing, as the next line confirms.
    EXPECT_EQ(random.GetInt(10, true), 7);
    EXPECT_EQ(random.Seed(), 2);
    // An empty range returns its minimum but still moves the seed from 2 to 3.
    EXPECT_EQ(random.FromRange(5, 5), 5);
    EXPECT_EQ(random.Seed(), 3);
    EXPECT_THROW(random.GetInt(-1, true), std::out_of_range);
    EXPECT_EQ(random.Seed(), 3);
    // Moves the seed to 4, whose value is pinned above: 10 * 0.1916809 + 10 = 11.916809.
    EXPECT_EQ(random.FromRange(10.0f, 20.0f), 11.9168091f);
}

TEST_F(RandomModelsTest, SequenceResumesFromTheSavedSeed) {
    // "gone" is not declared and "box" has no saved seed, so the first must vanish and the second
    // must get a random seed.
    RandomModels randoms = Load(R"({"loot":1,"gone":5})");
    const int32_t drawn = randoms["box"].Seed();
    EXPECT_TRUE(drawn >= 1 && drawn < 50000) << drawn;
    std::string raised;
    randoms.Changed.Add(&player, [&] { raised += WriteJson(randoms.Serialize()); });
    // Only "loot" advances, from 1 to 2, while "box" keeps the seed it drew.
    randoms["loot"].GetDouble(true);
    EXPECT_EQ(raised, R"({"loot":2,"box":)" + std::to_string(drawn) + "}");
}

}  // namespace
}  // namespace game
