/*
 * Checks requirements that combine, invert or look up other requirements, or read arguments and
 * context. JSON text goes through the factory to a requirement, which is checked against the
 * fixture's player. Most cases build and check in one step through the fixture's Check; the
 * external test instead keeps one requirement while the design table under it changes. The fixture
 * also serves as the advert service for the context.
 */
#include "platform/base/random/Random.h"
#include "rules/Arguments.h"
#include "rules/requirements/Requirement.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct LogicRequirementsTest : ModelTest, IAdverts {
    // The requirement is a temporary that dies with this statement, so nothing may keep a
    // reference to it after the call.
    bool Check(std::string_view text, const IArguments* arguments = nullptr) {
        return Build<IRequirement>(text)->Check(&player, arguments);
    }
    bool CheckEnable(std::string_view placementId) const override { return placementId == "chest"; }
};

// An empty "and" holds and an empty "or" does not. The "player_character" rows stand behind a
// child that already decides the result, so they pass only if evaluation stops at that child.
TEST_F(LogicRequirementsTest, CombineTheirChildren) {
    // The player has no "character": reading it fails the test.
    constexpr auto cases = std::to_array<std::pair<const char*, bool>>({
        {R"({"type":"and"})", true},
        {R"({"type":"and","requirements":[{"type":"true"},{"type":"true"}]})", true},
        {R"({"type":"and","requirements":[{"type":"false"},
             {"type":"player_character","requirement":{"type":"true"}}]})",
         false},
        {R"({"type":"or"})", false},
        {R"({"type":"or","requirements":[{"type":"false"},{"type":"false"}]})", false},
        {R"({"type":"or","requirements":[{"type":"true"},
             {"type":"player_character","requirement":{"type":"true"}}]})",
         true},
        {R"({"type":"not","requirement":{"type":"false"}})", true},
        {R"({"type":"platform","platform":"android"})", true},
        {R"({"type":"platform","platform":"Android"})", false},
        {R"({"type":"probability","probability":1})", true},
        {R"({"type":"probability","probability":-0.1})", false},
    });
    for (const auto& [text, holds] : cases) EXPECT_EQ(Check(text), holds) << text;
}

TEST_F(LogicRequirementsTest, ProbabilityPassesAtItsRate) {
    // Seeds the shared generator so that the count below is repeatable.
    Random::Shared() = Random(1);
    const auto requirement = Build<IRequirement>(R"({"type":"probability","probability":0.25})");
    int held = 0;
    for (int i = 0; i < 10000; ++i) held += requirement->Check(nullptr);
    // 10000 draws at 0.25 give 2500 on average with a standard deviation of about 43, so the
    // margin of 150 is about 3.5 deviations.
    EXPECT_NEAR(held, 2500, 150);
}

TEST_F(LogicRequirementsTest, ReadTheirArguments) {
    Arguments arguments;
    arguments.AddString("kind", "wolf");
    const char* wolf = R"({"type":"string_argument","argument":"kind","value":"wolf"})";
    EXPECT_TRUE(Check(wolf, &arguments));
    EXPECT_FALSE(Check(R"({"type":"string_argument","argument":"kind","value":"Wolf"})", &arguments));
    // With neither the argument nor a "value" present, the requirement still holds.
    EXPECT_TRUE(Check(R"({"type":"string_argument","argument":"absent"})", &arguments));
    // A missing argument list is an error, unlike a list that lacks the argument.
    EXPECT_THROW(Check(wolf), std::invalid_argument);
    EXPECT_TRUE(Check(R"({"type":"null_argument"})"));
    EXPECT_FALSE(Check(R"({"type":"null_argument"})", &arguments));
}

TEST_F(LogicRequirementsTest, ExternalSurvivesADesignReload) {
    // Built before any table is set, so the id has to be resolved in Check and not here.
    const auto external = Build<IRequirement>(R"({"type":"external","id":"night"})");
    EXPECT_THROW(external->Check(&player), std::logic_error);
    design.Requirements.Set(BuildTable<RequirementContainer>(R"({"night":{"type":"true"}})"));
    EXPECT_TRUE(external->Check(&player));
    EXPECT_TRUE(external->Check(&player));
    // "night" now comes second and is false, so a requirement or position remembered from the
    // first table would give the wrong answer.
    design.Requirements.Set(
        BuildTable<RequirementContainer>(R"({"day":{"type":"true"},"night":{"type":"false"}})"));
    EXPECT_FALSE(external->Check(&player));
    design.Requirements.Set(BuildTable<RequirementContainer>("{}"));
    EXPECT_THROW(external->Check(&player), std::out_of_range);
}

TEST_F(LogicRequirementsTest, ReadTheCharacterAndTheContext) {
    Entity character("character");
    Entity head("head");
    player.AddProperty("character", &character);
    // The inner requirement runs on the character, so the character needs a "character" of its
    // own.
    character.AddProperty("character", &head);
    EXPECT_TRUE(Check(R"({"type":"player_character","requirement":
                          {"type":"player_character","requirement":{"type":"true"}}})"));
    context.SetAdverts(this);
    EXPECT_TRUE(Check(R"({"type":"ad_enable","placement_id":"chest"})"));
    EXPECT_FALSE(Check(R"({"type":"ad_enable"})"));
}

TEST_F(LogicRequirementsTest, BuildErrorCarriesItsPath) {
    const auto build = [&] {
        BuildTable<RequirementContainer>(R"({"night":{"type":"and","requirements":[{"type":"true"},
            {"type":"not","requirement":{"type":"unheard_of"}}]}})");
    };
    // The path counts children from 0: requirements[1] is the "not", whose own child has the
    // unknown type.
    EXPECT_THAT(build, testing::ThrowsMessage<std::exception>(
                           testing::AllOf(testing::StartsWith("night: requirements[1]: requirement: "),
                                          testing::HasSubstr("\"unheard_of\""))));
}

}  // namespace
}  // namespace game
