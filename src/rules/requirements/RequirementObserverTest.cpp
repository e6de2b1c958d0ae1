#include "rules/IRequirement.h"
#include "rules/IRequirementObserver.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct RequirementObserverTest : ModelTest {
    RequirementObserverTest() { player.AddProperty("resources", &resources); }

    /// An observer that is attached and writes + and - into `heard`.
    IRequirementObserver& Watch(std::string_view text) {
        requirement = Build<IRequirement>(text);
        observer =
            FactoryManager::Factory().Build<IRequirementObserver>(requirement->Type(), player, *requirement);
        observer->Completed.Add(&player, [this](IRequirementObserver&) { heard += "+"; });
        observer->Incompleted.Add(&player, [this](IRequirementObserver&) { heard += "-"; });
        observer->Attach();
        return *observer;
    }
    std::string Heard() { return std::exchange(heard, ""); }
    void Wood(std::initializer_list<double> amounts) {
        for (const double amount : amounts) resources["wood"].SetAmount(amount);
    }

    ResourceCollection resources{ParseJson(R"({
        "wood": {"type": "static_resource"},
        "stone": {"type": "static_resource"},
        "experience": {"type": "experience", "modifier": {"type": "single"},
                       "levels": [{"experience": 1}, {"experience": 2}, {"experience": 3}, {"experience": 4}]}
    })")
                                     .AsNode(),
                                 JsonNode::Make()};
    std::unique_ptr<IRequirement> requirement;
    Owned<IRequirementObserver> observer;
    std::string heard;
};

constexpr const char* TenWood = R"({"type":"resource","resource":"wood","amount":10})";
constexpr const char* TenStone = R"({"type":"resource","resource":"stone","amount":10})";

std::string Combined(const char* type) {
    return R"({"type":")" + std::string(type) + R"(","requirements":[)" + TenWood + "," + TenStone + "]}";
}

TEST_F(RequirementObserverTest, AResourceSpeaksAtEveryChange) {
    IRequirementObserver& watching = Watch(TenWood);
    Wood({5, 10, 12, 5});
    EXPECT_EQ(Heard(), "-++-");
    watching.Detach();
    Wood({20});
    EXPECT_EQ(Heard(), "");
    EXPECT_TRUE(watching.Check());
    watching.Attach();
    Wood({21});
    EXPECT_EQ(Heard(), "+");
}

TEST_F(RequirementObserverTest, AndHoldsOnlyWhileEveryChildHolds) {
    Watch(Combined("and"));
    Wood({10, 12, 5});
    EXPECT_EQ(Heard(), "");
    Wood({10, 12});
    resources["stone"].SetAmount(10);
    EXPECT_EQ(Heard(), "+");
    Wood({11, 12, 5, 4});
    EXPECT_EQ(Heard(), "-");
}

TEST_F(RequirementObserverTest, OrHoldsWhileAnyChildHolds) {
    resources["stone"].SetAmount(10);
    IRequirementObserver& watching = Watch(Combined("or"));
    Wood({10, 12, 5});
    EXPECT_EQ(Heard(), "");
    resources["stone"].SetAmount(0);
    EXPECT_EQ(Heard(), "-");
    Wood({10});
    EXPECT_EQ(Heard(), "+");
    watching.Detach();
    watching.Attach();
    Wood({0});
    EXPECT_EQ(Heard(), "-");
}

TEST_F(RequirementObserverTest, AnOperationSpeaksWhenItsAnswerChanges) {
    Watch(R"({"type":"operation","operation":{"type":"lesser"},
              "first":{"type":"resource","resource":"wood"},"second":{"type":"single","amount":10}})");
    Wood({5, 10, 12, 5});
    EXPECT_EQ(Heard(), "-+");
}

TEST_F(RequirementObserverTest, ALevelSpeaksWhenItIsCrossed) {
    Watch(R"({"type":"level","level":3})");
    auto& experience = resources.Get<ExperienceResource>("experience");
    experience.LevelUp(player, 1);
    EXPECT_EQ(Heard(), "");
    experience.LevelUp(player, 2);
    experience.LevelUp(player, 3);
    EXPECT_EQ(Heard(), "+");
    experience.LevelUp(player, 0);
    EXPECT_EQ(Heard(), "-");
}

TEST_F(RequirementObserverTest, AChildThatCannotBeWatchedLeavesNothingAttached) {
    const std::string text =
        R"({"type":"and","requirements":[)" + std::string(TenWood) + R"(,{"type":"false"}]})";
    EXPECT_THROW(Watch(text), std::invalid_argument);
    EXPECT_FALSE(resources["wood"].AmountChanged.HasHandlers());
}

TEST_F(RequirementObserverTest, AScreenMayDropItsObserverWhileThatOneSpeaks) {
    IRequirementObserver& watching = Watch(Combined("or"));
    watching.Completed.Add(&player, [this](IRequirementObserver& it) {
        it.Detach();
        observer = nullptr;
    });
    Wood({10, 0, 10});
    EXPECT_EQ(Heard(), "+");
}

}  // namespace
}  // namespace game
