#include "design/content/DesignFiles.h"
#include "platform/resources/Resources.h"

#include <algorithm>
#include <cctype>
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
constexpr std::string_view AssetFolders[] = {"animators", "materials", "models",    "scenes",  "shaders",
                                             "sounds",    "sprites",   "templates", "textures"};

/// Finds the content that the code does not reach, by following names from file to file.
class ContentGraph {
 public:
    ContentGraph() {
        for (const char* folder : {"src", "tools"}) {
            for (const fs::path& file : FilesBelow(folder)) AddSource(file);
        }
        const NodePtr design = DesignFiles().Document();
        for (const JsonEntry& section : *design)
            AddSection(std::string(section.Key()), section.Value().AsNode());
        for (const fs::path& file : FilesBelow("content/texts")) {
            if (file.extension() != ".json") continue;
            const NodePtr table = ParseJson(ReadFile(file).value()).AsNode();
            for (const JsonEntry& term : *table) _unused.push_back({"term", std::string(term.Key()), ""});
        }
        for (const std::string_view folder : AssetFolders) AddAssets(std::string(folder));
        for (const char* file : {"content/settings.json", "content/Other/tips.json"})
            Mention(ReadFile(file).value());
    }

    std::vector<std::string> Unused() {
        while (std::erase_if(_unused, [&](const Item& item) { return Reach(item); }) > 0) {
        }
        std::vector<std::string> names;
        for (const Item& item : _unused) names.push_back(item.kind + ": " + item.name);
        std::ranges::sort(names);
        return names;
    }

 private:
    struct Item {
        std::string kind, name, text;
    };

    static std::vector<fs::path> FilesBelow(const fs::path& folder) {
        std::vector<fs::path> files;
        for (const auto& entry : fs::recursive_directory_iterator(folder)) {
            if (entry.is_regular_file() && entry.path().extension() != ".md") files.push_back(entry);
        }
        return files;
    }

    /// Only the string literals of the game and its tools count.
    void AddSource(const fs::path& file) {
        const std::string stem = file.stem();
        if (stem.ends_with("Test") || stem.ends_with("Bench")) return;
        const std::string text = ReadFile(file).value();
        bool isLiteral = false;
        std::string literals;
        for (const char letter : text) {
            if (letter == '"' || letter == '\n') isLiteral = letter == '"' && !isLiteral;
            literals += isLiteral ? letter : ' ';
        }
        Mention(literals);
    }

    void AddSection(const std::string& section, const NodePtr& entries) {
        const bool isNamed = std::ranges::count(NamedSections, section) > 0;
        for (const JsonEntry& entry : *entries) {
            const std::string text = WriteJson(entry.Value());
            isNamed ? _unused.push_back({section, std::string(entry.Key()), text}) : Mention(text);
        }
    }

    void AddAssets(const std::string& folder) {
        const fs::path root = "content/" + folder;
        for (const fs::path& file : FilesBelow(root)) {
            _unused.push_back(
                {folder, file.lexically_relative(root).replace_extension(), ReadFile(file).value()});
        }
    }

    void Mention(std::string_view text) {
        std::string word;
        for (const char letter : text) {
            if (std::isalnum(static_cast<unsigned char>(letter)) || letter == '_' || letter == '-' ||
                letter == '/') {
                word += letter;
            } else if (!word.empty()) {
                _words.insert(std::exchange(word, ""));
            }
        }
        _words.insert(word);
    }

    bool Reach(const Item& item) {
        const std::string& name = item.name;
        const std::string folder = fs::path(name).parent_path();
        const bool isNumbered = _words.contains(name.substr(0, name.find_last_not_of("0123456789") + 1));
        // Pools and shader includes take a folder and a file's bare name.
        const bool isInNamedFolder = item.kind != "sprites" && _words.contains(fs::path(name).filename()) &&
                                     (_words.contains(folder) || _words.contains(folder + "/"));
        if (!_words.contains(name) && !_words.contains(item.kind + "/" + name) && !isNumbered &&
            !isInNamedFolder)
            return false;
        Mention(item.text);
        return true;
    }

    std::vector<Item> _unused;
    std::set<std::string> _words;
};

TEST(UnusedContentTest, EverythingIsReachedFromTheCode) {
    // These belong to components that are built and tested, but that no scene holds.
    EXPECT_THAT(ContentGraph().Unused(), testing::ElementsAre("templates: shop/dialogs/MoneyComplete",
                                                              "templates: shop/dialogs/PackComplete"));
}

}  // namespace
}  // namespace game
