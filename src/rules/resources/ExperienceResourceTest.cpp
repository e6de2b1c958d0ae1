/*
 * Checks how experience maps to levels and how completed levels are rewarded. The rewards write to
 * a coins resource of the player, so its balance shows which rewards ran and in what order.
 */
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct ExperienceResourceTest : ModelTest {
    ExperienceResourceTest() { player.AddProperty("resources", &resources); }

    std::unique_ptr<ExperienceResource> Load(std::string_view save) {
        // The first reward sets the coins to 1 and the second adds 10. In this order they make 11;
        // in the reverse order they would make 1.
        const NodePtr design = ParseJson(R"({"modifier":{"type":"single","amount":1},"levels":[
            {"experience":100,"reward":{"type":"resource_set","resource":"coins","amount":1}},
            {"experience":300,"reward":{"type":"static_resource","resource":"coins","amount":10}},
            {"experience":600}]})")
                                   .AsNode();
        return std::make_unique<ExperienceResource>("experience", design, ParseJson(save).AsNode());
    }

    ResourceCollection resources{ParseJson(R"({"coins":{"type":"static_resource"}})").AsNode(),
                                 JsonNode::Make()};
};

TEST_F(ExperienceResourceTest, LevelIsCountedFromTheExperience) {
    // Reaching a threshold completes its level, so 99 and 100 differ. 5000 is cut to the cap of
    // 300, which is level 2.
    for (const auto& [saved, level] : {std::pair(0, 0), {99, 0}, {100, 1}, {299, 1}, {300, 2}, {5000, 2}}) {
        const auto experience = Load("{\"experience\":" + std::to_string(saved) + "}");
        EXPECT_EQ(experience->CurrentLevelIndex(), level) << saved;
    }
}

TEST_F(ExperienceResourceTest, PassedLevelsAreAwardedInTheirOrder) {
    const auto experience = Load("{}");
    std::string raised;
    experience->AmountChanged.Add(&player, [&](IResource&, double, double) { raised += "amount "; });
    experience->LevelChanged.Add(&player, [&](ExperienceResource&, int old, int level) {
        raised += std::to_string(old) + ">" + std::to_string(level) + " ";
    });
    experience->Changed.Add(&player, [&](IResource&) { raised += "changed "; });
    experience->SetAmount(1000);
    // The first write was already capped to 300, so this one changes nothing and raises no events.
    experience->SetAmount(300);
    EXPECT_EQ(WriteJson(experience->Serialize()), R"({"experience":300.0})");
    EXPECT_EQ(experience->CurrentLevelIndex(), 0);
    experience->LevelUp(player, experience->RecountLevelIndex());
    EXPECT_EQ(resources["coins"].Amount(), 11);
    // Two levels are passed, but LevelChanged is raised once, from the old index to the final one.
    EXPECT_EQ(raised, "amount changed 0>2 changed ");
}

TEST_F(ExperienceResourceTest, LevelRewardThatThrowsIsAwardedOnTheNextAttempt) {
    const auto experience = Load("{}");
    // This entity has no resources, so the reward throws. The level must then remain unawarded,
    // and the second call gives the player its coin.
    Entity withoutResources("0");
    experience->SetAmount(100);
    EXPECT_ANY_THROW(experience->LevelUp(withoutResources, 1));
    experience->LevelUp(player, 1);
    EXPECT_EQ(resources["coins"].Amount(), 1);
}

}  // namespace
}  // namespace game
