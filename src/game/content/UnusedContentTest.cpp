/*
 * Starts from the string literals of the source code and follows names through design entries and
 * asset files, to find content that nothing mentions. The constructor of ContentGraph fills
 * `_words` with what is mentioned from the start and `_unused` with all candidates. Unused then
 * drops each candidate whose name is among the words and adds the words of its text, until a pass
 * drops none. The rest is reported as "kind: name". One test runs this on the real content, the
 * other on a small made-up set.
 */
#include "design/content/DesignFiles.h"
#include "platform/resources/Resources.h"
#include "tests/support/TempFolder.h"
#include "tests/support/fixtures/SourceLiterals.h"

#include <algorithm>
#include <filesystem>
#include <set>

namespace game {
namespace {

namespace fs = std::filesystem;

/// Sections whose entries exist only to be named. The others are iterated, or share the ids of these.
constexpr std::string_view NamedSections[] = {"actions",
                                              "amounts",
                                              "audio_views",
                                              "behaviours",
                                              "behaviour_tree_conditions",
                                              "behaviour_tree_nodes",
                                              "effects",
                                              "inventories",
                                              "location_decor_object_views",
                                              "prices",
                                              "randoms",
                                              "requirements",
                                              "resources",
                                              "rewards",
                                              "states",
                                              "tools",
                                              "weapons"};
// Every file below these folders is a candidate, and the folder's name becomes its kind in the
// report.
constexpr std::string_view AssetFolders[] = {"animators", "materials", "models",    "scenes",  "shaders",
                                             "sounds",    "sprites",   "templates", "textures"};

/// Finds the content that the code does not reach, by following names from file to file.
class ContentGraph {
 public:
    explicit ContentGraph(const test::SourceLiterals& code) {
        for (const test::SourceLiteral& literal : code) Mention(literal.text);
        const NodePtr design = DesignFiles().Document();
        for (const JsonEntry& section : *design)
            AddSection(std::string(section.Key()), section.Value().AsNode());
        for (const fs::path& file : test::FilesBelow(Resources::Root() / "texts")) {
            if (file.extension() != ".json") continue;
            const NodePtr table = ParseJson(ReadFile(file).value()).AsNode();
            for (const JsonEntry& term : *table) {
                // A term has no text to follow, so reaching it leads no further. The "languages"
                // entry is not a term and is left out.
                if (term.Key() != "languages") _unused.push_back({"term", std::string(term.Key()), ""});
            }
        }
        for (const std::string_view folder : AssetFolders) AddAssets(std::string(folder));
        // These files count as reached from the start. One that cannot be read adds no words, as
        // in the test with made-up content.
        for (const char* file : {"settings.json", "Other/tips.json"})
            Mention(ReadFile(Resources::Root() / file).value_or(""));
    }

    std::vector<std::string> Unused() {
        // Reach adds words as it goes, so an item refused early in a pass may be accepted in the
        // next one. Items that only mention each other are never reached and stay in the list. The
        // search uses up `_unused`.
        while (std::erase_if(_unused, [&](const Item& item) { return Reach(item); }) > 0) {
        }
        std::vector<std::string> names;
        for (const Item& item : _unused) names.push_back(item.kind + ": " + item.name);
        // The tests compare in order, which must not depend on the order of sections and files.
        std::ranges::sort(names);
        return names;
    }

 private:
    // `text` is what the item mentions once it is reached itself.
    struct Item {
        std::string kind, name, text;
    };

    void AddSection(const std::string& section, const NodePtr& entries) {
        const bool isNamed = std::ranges::count(NamedSections, section) > 0;
        for (const JsonEntry& entry : *entries) {
            const std::string text = WriteJson(entry.Value());
            // An entry of any other section counts as reached, so its words are added at once.
            isNamed ? _unused.push_back({section, std::string(entry.Key()), text}) : Mention(text);
        }
    }

    void AddAssets(const std::string& folder) {
        const fs::path root = Resources::Root() / folder;
        for (const fs::path& file : test::FilesBelow(root)) {
            _unused.push_back(
                {folder, file.lexically_relative(root).replace_extension(), ReadFile(file).value()});
        }
    }

    void Mention(std::string_view text) { test::CollectWords(text, _words); }

    bool Reach(const Item& item) {
        const std::string& name = item.name;
        const std::string folder = fs::path(name).parent_path();
        // Digits at the end are cut off, so that names put together from a stem and a number are
        // found: "step_12" is reached by the word "step_". A name without such digits stays whole.
        const bool isNumbered = _words.contains(name.substr(0, name.find_last_not_of("0123456789") + 1));
        // Pools and shader includes take a folder and a file's bare name.
        const bool isInNamedFolder = item.kind != "sprites" && _words.contains(fs::path(name).filename()) &&
                                     (_words.contains(folder) || _words.contains(folder + "/"));
        // A name may be mentioned in full or with its kind in front, as in "sounds/click", besides
        // the two looser forms above.
        if (!_words.contains(name) && !_words.contains(item.kind + "/" + name) && !isNumbered &&
            !isInNamedFolder)
            return false;
        // Only now do the item's words count, so unused content cannot keep other content alive.
        Mention(item.text);
        return true;
    }

    std::vector<Item> _unused;
    std::set<std::string> _words;
};

TEST(UnusedContentTest, EverythingIsReachedFromTheCode) {
    test::SourceLiterals code = test::ScanFolder("src");
    // Content that only the tools name counts as used too.
    std::ranges::move(test::ScanFolder("tools"), std::back_inserter(code));
    // These belong to components that are built and tested, but that no scene holds.
    EXPECT_THAT(ContentGraph(code).Unused(), testing::ElementsAre("templates: shop/dialogs/MoneyComplete",
                                                                  "templates: shop/dialogs/PackComplete"));
}

// Two chains stand side by side. The code names ui/Used, which leads to ui_used, UI/used and
// click, and click leads on to sounds/click. Nothing reaches ui/Orphan or hum, so what they alone
// mention, such as rock and sounds/drone, has to be reported with them.
TEST(UnusedContentTest, FindsEachKindOfUnusedContent) {
    test::TempContent content;
    content.Write("texts/ui.json", R"({"languages": ["English"], "ui_used": ["a"], "ui_orphan": ["b"]})");
    content.Write("design/audio_views.json",
                  R"({"click": {"path": "sounds/click"}, "hum": {"path": "sounds/drone"}})");
    content.Write("templates/ui/Used.json", R"({"term": "ui_used", "sprite": "UI/used", "sound": "click"})");
    content.Write("templates/ui/Orphan.json",
                  R"({"term": "ui_orphan", "sprite": "UI/orphan", "model": "rock"})");
    for (const char* file : {"sprites/UI/used.svg", "sprites/UI/orphan.svg", "sounds/click.json",
                             "sounds/drone.json", "models/rock.model"})
        content.Write(file, "");
    // The second name stands in a comment of the scanned source, where it must not count as a
    // mention.
    const auto code = test::ScanSource(R"(Template::Make(world, "ui/Used");  // not "ui/Orphan")", "A.cpp");
    EXPECT_THAT(ContentGraph(code).Unused(),
                testing::ElementsAre("audio_views: hum", "models: rock", "sounds: drone",
                                     "sprites: UI/orphan", "templates: ui/Orphan", "term: ui_orphan"));
}

}  // namespace
}  // namespace game
