/*
 * Runs the whole design check on a small content folder written to a temporary place. The fixture
 * starts from a design in which nothing is wrong, the tests overwrite or remove single files, and
 * Check then reads the folder afresh and returns the report lines. Expected lists are in sorted
 * order, because the check sorts its lines.
 */
#include "design/Factory.h"
#include "design/References.h"
#include "design/RegisterDesign.h"
#include "design/content/DesignCheck.h"
#include "design/content/DesignFiles.h"
#include "rules/RegisterRules.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct DesignCheckTest : testing::Test {
    DesignCheckTest() {
        FactoryManager::Init(RegisterRules);
        content.Write("settings.json", R"({"design_scrambler":7})");
        content.Write("texts/items.json", R"({"languages":["English"],"chest":["Chest"]})");
        content.Write("sprites/UI/smile.svg", "<svg/>");
        content.Write("templates/Smile.json", "{}");
        const References design;
        // An absent section is an error in itself, so each gets an empty file first. Resources and
        // characters are then filled, because rules in the tests refer to wood and health.
        for (const ReferenceSection* it : design.Sections()) Write(it->Key(), "{}");
        for (const std::string_view it : References::RawSections) Write(it, "{}");
        Write("resources", R"({"wood":{"type":"static_resource"}})");
        Write("characters", R"({"default":{"stats":{"health":{"type":"limited_resource"}}}})");
    }
    void Write(std::string_view section, std::string_view text) {
        content.Write("design/" + std::string(section) + ".json", text);
    }
    static std::vector<std::string> Check() {
        // A lambda without captures, since CheckDesign takes a plain function pointer.
        return CheckDesign(DesignFiles(), [](References& design) {
            RegisterDesign(design);
            RegisterRules(design);
            // A trial that reads the title as a term, which makes it a known key and lets a wrong
            // term be reported.
            design.TryWith("loot_objects", [](const std::string&, const NodePtr& node) {
                RawNodeExtension::GetTerm(node, "title");
            });
        });
    }

    test::TempContent content;
};

TEST_F(DesignCheckTest, ViewParamsAreChecked) {
    // "tiem" is reported because the trial for emotion_ entries reads "emotion_index" and "time"
    // from the params, while "gone" is looked up in actions.
    Write("content_view",
          R"({"emotion_smile":{"params":{"tiem":1}},"sale_rewards":{"params":{"action_rewards":["gone"]}}})");
    EXPECT_THAT(Check(), testing::ElementsAre(testing::HasSubstr("unread key \"tiem\""),
                                              testing::HasSubstr("\"gone\" is not in actions")));
}

TEST_F(DesignCheckTest, ValidDesignPasses) {
    Write("content_view", R"({"smile":{"prefab":"Smile","sprite":"UI/smile"}})");
    Write("loot_objects", R"({"chest":{"title":"chest"}})");
    // The rules lean on the fixture and on each other: wood and health exist there, and "richer"
    // names "rich".
    Write("requirements", R"({"rich":{"type":"resource","resource":"wood","amount":5},
                              "richer":{"type":"external","id":"rich"},
                              "hurt":{"type":"stat_max","stat":"health"}})");
    EXPECT_THAT(Check(), IsEmpty());
}

TEST_F(DesignCheckTest, ErrorsNameFileEntryAndKey) {
    // The entries hold different mistakes and the lines for all of them appear, which shows that
    // an entry that throws, such as c or d, does not stop the rest. The cycle of e and f is
    // reported once, at e, and g shows that a missing id counts as an empty one.
    Write("rewards", R"({"a":{"type":"composite","rewards":[{"type":"empty"},{"type":"empty","ammount":2}]},
                         "b":{"type":"static_resource","resource":"wod","amount":1},
                         "c":{"type":"composite","rewards":[{"type":"gift"}]},
                         "d":{"type":"static_resource","resource":"wood","amount":"x"},
                         "e":{"type":"external","id":"f"},
                         "f":{"type":"requirement","requirement":{"type":"true"},"reward":{"type":"external","id":"e"}},
                         "g":{"type":"external"}})");
    Write("content_view", R"({"smile":{"prefab":"Frown","sprite":"UI/frown","sound":"frown"}})");
    Write("loot_objects", R"({"chest":{"title":"chst"}})");
    // A misspelt file name costs two lines: one for a name that is not known, one for the section
    // that is now missing.
    Write("analitics", "{}");
    std::filesystem::remove(content.Path() / "design/analytics.json");
    const std::string rewards = "design/rewards.json: ";
    EXPECT_THAT(Check(),
                ElementsAre("design/analitics.json: there is no section of this name",
                            "design/analytics.json: the section is missing",
                            "design/content_view.json: smile: \"prefab\": \"Frown\" is not in templates",
                            "design/content_view.json: smile: \"sound\": \"frown\" is not in audio_views",
                            "design/content_view.json: smile: \"sprite\": \"UI/frown\" is not in sprites",
                            "design/loot_objects.json: chest: \"title\": \"chst\" is not in terms",
                            rewards + "a: rewards[1]: unread key \"ammount\"",
                            rewards + "b: \"resource\": \"wod\" is not in resources or transport.*.resources",
                            rewards + "c: rewards[0]: no class of IReward has the type \"gift\"",
                            rewards + "d: \"amount\": \"x\" is not a number",
                            rewards + "e: reference cycle: rewards.e -> rewards.f -> rewards.e",
                            rewards + "g: \"id\": \"\" is not in rewards"));
}

TEST_F(DesignCheckTest, LargeSectionIsAFolderOfFiles) {
    // The folder takes the place of the single file that the fixture wrote.
    std::filesystem::remove(content.Path() / "design/rewards.json");
    // The reference from a to b crosses files and is found; the error of c names the file that
    // holds it, b.json.
    content.Write("design/rewards/a.json", R"({"a":{"type":"external","id":"b"}})");
    content.Write("design/rewards/b.json", R"({"b":{"type":"empty"},"c":{"type":"gift"}})");
    EXPECT_THAT(Check(), ElementsAre("design/rewards/b.json: c: no class of IReward has the type \"gift\""));
    content.Write("design/rewards/c.json", R"({"a":{"type":"empty"}})");
    // A duplicate id is rejected while the files are read, so constructing DesignFiles throws and
    // no check is run.
    EXPECT_THAT([] { DesignFiles(); }, testing::ThrowsMessage<std::exception>(
                                           "design/rewards/c.json: \"a\" is also in design/rewards/a.json"));
}

TEST_F(DesignCheckTest, PackRoundTrips) {
    const DesignFiles files;
    // Comparing the written text covers the order of the keys as well as their values.
    EXPECT_EQ(DesignFiles::Unpack(files.Pack()), WriteJson(files.Document(), JsonStyle::Readable));
}

}  // namespace
}  // namespace game
