/*
 * Checks which events observers raise as amounts and levels change. Watch builds a requirement and
 * its observer and logs Completed as "+" and Incompleted as "-". A test then changes resources and
 * compares the log, which Raised also empties, so each expectation covers only the changes since
 * the previous one.
 */
#include "rules/IRequirement.h"
#include "rules/IRequirementObserver.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct RequirementObserverTest : ModelTest {
    RequirementObserverTest() { player.AddProperty("resources", &resources); }

    /// An attached observer that logs + and - to `raised`.
    IRequirementObserver& Watch(std::string_view text) {
        // Kept in a member because the observer refers to the requirement and does not own it.
        requirement = Build<IRequirement>(text);
        observer =
            FactoryManager::Factory().Build<IRequirementObserver>(requirement->Type(), player, *requirement);
        // The handlers go on before Attach, so an event raised while attaching would be logged
        // too.
        observer->Completed.Add(&player, [this](IRequirementObserver&) { raised += "+"; });
        observer->Incompleted.Add(&player, [this](IRequirementObserver&) { raised += "-"; });
        observer->Attach();
        return *observer;
    }
    std::string Raised() { return std::exchange(raised, ""); }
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
    // Declared after the requirement, the resources and the log it uses, so it is destroyed before
    // them.
    Owned<IRequirementObserver> observer;
    std::string raised;
};

constexpr const char* TenWood = R"({"type":"resource","resource":"wood","amount":10})";
constexpr const char* TenStone = R"({"type":"resource","resource":"stone","amount":10})";

std::string Combined(const char* type) {
    return R"({"type":")" + std::string(type) + R"(","requirements":[)" + TenWood + "," + TenStone + "]}";
}

TEST_F(RequirementObserverTest, ResourceRaisesOnEveryChange) {
    IRequirementObserver& watching = Watch(TenWood);
    Wood({5, 10, 12, 5});
    EXPECT_EQ(Raised(), "-++-");
    watching.Detach();
    // The detached observer logs nothing, yet Check reads the current amount and holds.
    Wood({20});
    EXPECT_EQ(Raised(), "");
    EXPECT_TRUE(watching.Check());
    watching.Attach();
    Wood({21});
    EXPECT_EQ(Raised(), "+");
}

TEST_F(RequirementObserverTest, AndHoldsOnlyWhileEveryChildHolds) {
    Watch(Combined("and"));
    // Stone is still below 10, so wood crossing its threshold in either direction leaves the
    // result false.
    Wood({10, 12, 5});
    EXPECT_EQ(Raised(), "");
    Wood({10, 12});
    // Wood already holds, so stone is the child that completes the pair.
    resources["stone"].SetAmount(10);
    EXPECT_EQ(Raised(), "+");
    // 11 and 12 repeat a result that is already known, 5 breaks it, and 4 repeats the failure,
    // which leaves one "-".
    Wood({11, 12, 5, 4});
    EXPECT_EQ(Raised(), "-");
}

TEST_F(RequirementObserverTest, OrHoldsWhileAnyChildHolds) {
    resources["stone"].SetAmount(10);
    IRequirementObserver& watching = Watch(Combined("or"));
    Wood({10, 12, 5});
    // Stone alone keeps the result true whatever wood does.
    EXPECT_EQ(Raised(), "");
    resources["stone"].SetAmount(0);
    EXPECT_EQ(Raised(), "-");
    Wood({10});
    EXPECT_EQ(Raised(), "+");
    watching.Detach();
    // Attaching again reads the children afresh: wood at 10 holds and stone at 0 does not.
    // Dropping wood to 0 therefore ends the result.
    watching.Attach();
    Wood({0});
    EXPECT_EQ(Raised(), "-");
}

TEST_F(RequirementObserverTest, OperationRaisesWhenItsResultChanges) {
    Watch(R"({"type":"operation","operation":{"type":"lesser"},
              "first":{"type":"resource","resource":"wood"},"second":{"type":"single","amount":10}})");
    // The comparison holds at the start, so 5 raises nothing. 10 is not lesser than 10 and gives
    // "-", 12 repeats that, and the last 5 gives "+".
    Wood({5, 10, 12, 5});
    EXPECT_EQ(Raised(), "-+");
}

TEST_F(RequirementObserverTest, LevelRaisesWhenCrossed) {
    Watch(R"({"type":"level","level":3})");
    auto& experience = resources.Get<ExperienceResource>("experience");
    // LevelUp takes an index from 0, so 1 is level 2 and still short of level 3.
    experience.LevelUp(player, 1);
    EXPECT_EQ(Raised(), "");
    experience.LevelUp(player, 2);
    // Index 2 has already crossed the threshold, so moving on to 3 adds no second "+".
    experience.LevelUp(player, 3);
    EXPECT_EQ(Raised(), "+");
    experience.LevelUp(player, 0);
    EXPECT_EQ(Raised(), "-");
}

TEST_F(RequirementObserverTest, UnobservableChildLeavesNothingAttached) {
    const std::string text =
        R"({"type":"and","requirements":[)" + std::string(TenWood) + R"(,{"type":"false"}]})";
    EXPECT_THROW(Watch(text), std::invalid_argument);
    // Wood was attached before the "false" child failed, so its handler has to be gone again.
    EXPECT_FALSE(resources["wood"].AmountChanged.HasHandlers());
}

TEST_F(RequirementObserverTest, HandlerMayDropItsObserver) {
    IRequirementObserver& watching = Watch(Combined("or"));
    // Runs after the logging handler, and so drops the observer while its own event is still being
    // raised.
    watching.Completed.Add(&player, [this](IRequirementObserver& it) {
        it.Detach();
        // `watching` refers to the object dropped here and must not be used afterwards.
        observer = nullptr;
    });
    // The first 10 logs "+". By the second 10 the children are detached, so nothing more is
    // logged.
    Wood({10, 0, 10});
    EXPECT_EQ(Raised(), "+");
}

}  // namespace
}  // namespace game
