#include "design/RawNodeExtension.h"
#include "design/content/DesignFiles.h"
#include "platform/resources/Resources.h"
#include "platform/services/Localisation.h"
#include "tests/support/TempFolder.h"
#include "tests/support/fixtures/SourceLiterals.h"

#include <algorithm>
#include <sstream>

namespace game {
namespace {

namespace fs = std::filesystem;
using test::SourceLiteral;
using test::SourceLiterals;
using Names = std::set<std::string>;

/// A literal in one of these calls is a key that the code itself defines: of a save, a reply, a preference,
/// a dialog argument, a type or an error report.
const Names KeyCalls = {"AddKind",    "AddString", "AddVariant",  "GetBool", "GetDouble", "GetInt",
                        "GetIntList", "GetLong",   "GetLongList", "GetNode", "GetParam",  "GetString",
                        "ReadList",   "Report",    "Set",         "SetInt",  "TryGetNode"};
/// The ids in these files are those of outside services, or of bones; only their loader calls and paths are
/// checked.
const Names ForeignIdFiles = {"AnalyticsManager", "CharacterAuthoring", "PaymentsManager", "SignInProviders"};
/// The remaining snake_case literals that name no content, or content that may be absent.
const Names NotContent = {"death_count",   "death_reason", "description_1",      "description_2",
                          "exit_collider", "gas_station",  "inbox_items_order",  "lost_connection",
                          "main_sound",    "map_walk",     "save_current_file",  "save_index",
                          "save_slot",     "unknown_call", "write_permission_1", "write_permission_2"};

/// The folders of a layer, as "src/rules/".
std::vector<std::string> FoldersOf(std::string_view layer) {
    std::vector<std::string> folders;
    std::istringstream lines(ReadFile("cmake/layers.txt").value());
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string word;
        if (!(words >> word) || word != layer) continue;
        while (words >> word) folders.push_back("src/" + word + "/");
    }
    return folders;
}

/// Finds the string literals of the code that name missing content. The design data and the templates have
/// checks of their own.
///
/// A literal that is passed straight to a loader must exist as that kind of content. Many take a detour
/// through a constant or a helper, so every other literal that looks like a path or a snake_case id must be
/// accounted for as well: as an asset, a term, a word of some content file, or one of the exceptions above.
class MissingContent {
 public:
    explicit MissingContent(SourceLiterals literals) : _literals(std::move(literals)) {
        AddTerms();
        for (const JsonEntry& sound : RawNodeExtension::GetNode(DesignFiles().Document(), "audio_views"))
            _sounds.emplace(sound.Key());
        for (const fs::path& file : test::FilesBelow(Resources::Root())) AddFile(file);
        for (const SourceLiteral& literal : _literals) {
            if (KeyCalls.contains(literal.call)) _keys.insert(literal.text);
        }
    }

    std::vector<std::string> Errors() const {
        std::vector<std::string> errors;
        for (const SourceLiteral& literal : _literals) {
            if (const char* error = ErrorOf(literal))
                errors.push_back(literal.file + ":" + std::to_string(literal.line) + ": \"" + literal.text +
                                 "\" " + error);
        }
        return errors;
    }

 private:
    /// Only those that every language has.
    void AddTerms() {
        Localisation english, german, russian;
        english.SetLanguage("English");
        german.SetLanguage("German");
        russian.SetLanguage("Russian");
        for (const std::string& term : english.Terms()) {
            const auto has = [&](const Localisation& it) {
                return it.Contains(term) && !it.Translate(term).empty();
            };
            if (has(english) && has(german) && has(russian)) _terms.insert(term);
        }
    }

    void AddFile(const fs::path& file) {
        const fs::path path = file.lexically_relative(Resources::Root());
        const std::string folder = *path.begin();
        const std::string name = path.lexically_relative(folder).replace_extension();
        _assets.insert({path, name});
        if (folder == "sprites") _sprites.insert(name);
        if (folder == "templates") _templates.insert(name);
        if (folder != "texts" && folder != "sprites") test::CollectWords(ReadFile(file).value(), _words);
    }

    /// A prefix needs at least one name that starts with it.
    static bool Has(const Names& names, const SourceLiteral& literal) {
        const bool isPrefix = literal.isPrefix || literal.text.ends_with('/') || literal.text.ends_with('_');
        const auto name = names.lower_bound(literal.text);
        return name != names.end() && (isPrefix ? name->starts_with(literal.text) : *name == literal.text);
    }

    const char* ErrorOf(const SourceLiteral& literal) const {
        const std::string& text = literal.text;
        const auto isIn = [&](const Names& calls) {
            return !literal.isCompared && calls.contains(literal.call);
        };
        if (text.empty()) return nullptr;
        if (isIn(TermCalls)) return Has(_terms, literal) ? nullptr : "is no term in all three languages";
        if (isIn(SoundCalls) || text.starts_with("sounds_"))
            return Has(_sounds, literal) ? nullptr : "is no sound";
        if (isIn(SpriteCalls) && !_words.contains(text))
            return Has(_sprites, literal) ? nullptr : "is no sprite";
        if (IsPath(text))
            return Has(isIn(TemplateCalls) ? _templates : _assets, literal) || _words.contains(text)
                       ? nullptr
                       : "is no asset";
        if (!IsSnakeCase(text) || HasOwnIds(literal.file)) return nullptr;
        const bool isKnown =
            Has(_terms, literal) || Has(_words, literal) || _keys.contains(text) || NotContent.contains(text);
        return isKnown ? nullptr : "is no term, id or key; if it names no content, add it to NotContent";
    }

    /// The model's ids are keys of the design data and of saves, and most of those may be absent.
    bool HasOwnIds(const std::string& file) const {
        return ForeignIdFiles.contains(fs::path(file).stem()) ||
               std::ranges::any_of(_modelFolders,
                                   [&](const std::string& it) { return file.starts_with(it); });
    }
    static bool IsPath(std::string_view text) {
        return std::isalpha(static_cast<unsigned char>(text[0])) && text.find('/') != text.npos &&
               text.find_first_of(" :") == text.npos;
    }
    static bool IsSnakeCase(std::string_view text) {
        return std::islower(static_cast<unsigned char>(text[0])) && text.find('_') != text.npos &&
               text.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789_") == text.npos;
    }

    static inline const Names TermCalls = {"FillTerm", "SetStatus", "SetTerm", "Translate"};
    static inline const Names SoundCalls = {"PlaySound", "PlayBattleSound"};
    static inline const Names SpriteCalls = {"GetSprite", "ShowSprite"};
    static inline const Names TemplateCalls = {"Make"};

    SourceLiterals _literals;
    Names _terms, _sounds, _sprites, _templates, _assets;
    Names _words;  // of the content files
    Names _keys;
    std::vector<std::string> _modelFolders = FoldersOf("model");
};

TEST(MissingContentTest, EverythingThatTheCodeNamesExists) {
    SourceLiterals literals = test::ScanFolder("src");
    ASSERT_GT(literals.size(), 1000u);
    // The engine knows no content, and the program's options and script commands name none.
    std::erase_if(literals, [](const SourceLiteral& it) {
        return it.file.starts_with("src/platform/") || it.file.starts_with("src/game/");
    });
    for (const std::string& error : MissingContent(literals).Errors()) ADD_FAILURE() << error;
}

TEST(MissingContentTest, FindsEachKindOfMissingContent) {
    test::TempContent content;
    content.Write("texts/ui.json", R"({"languages": ["English", "German", "Russian"],
                                       "ui_yes": ["Yes", "Ja", "Да"], "ui_no": ["No", "Nein", ""]})");
    content.Write("design/audio_views.json", R"({"sounds_click": {}})");
    content.Write("sprites/UI/coin.svg", "");
    content.Write("templates/ui/Button.json", "{}");
    const auto errors = [](std::string_view code) {
        return MissingContent(test::ScanSource(code, "A.cpp")).Errors();
    };

    EXPECT_THAT(errors(R"code(
        Translate(id == "other" ? "ui_yes" : "ui_" + id);  // Translate("in_a_comment")
        PlaySound("sounds_click"); GetSprite("UI/coin"); Template::Make(world, "ui/Button");
        GetParam<std::string>("tab_key"); Show({{"tab_key", 1'000}, {'"', "two words"}});)code"),
                testing::IsEmpty());
    for (const char* code :
         {R"(Translate("gone");)", R"(label.SetTerm(isOn ? "ui_yes" : "ui_no");)",
          R"(Translate("gone_" + id);)", R"(constexpr auto Notice = "notice_gone";)",
          R"(PlaySound("ui_yes");)", R"(Arrival riding{"sounds_gone", 8};)", R"(GetSprite("ui/Button");)",
          R"(constexpr auto Icon = "UI/gone";)", R"(Template::Make(world, "UI/coin");)"}) {
        EXPECT_THAT(errors(code), testing::ElementsAre(testing::StartsWith("A.cpp:1: "))) << code;
    }
}

}  // namespace
}  // namespace game
