/*
 * Checks every JSON file below the templates and scenes folders, and makes sure that the texts
 * named there and in the tips exist in English. Collect walks a parsed document for the text
 * values of one key, and ExpectTerms looks each of them up. The window and the component types
 * have to be ready before the first template is checked.
 */
#include "design/Namespace.h"
#include "game/RegisterGame.h"
#include "platform/json/Json.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Template.h"
#include "platform/services/Localisation.h"
#include "platform/ui/sprites/Sprite.h"
#include "tests/support/Picture.h"

#include <filesystem>

namespace game {
namespace {

/// Every value of that key, wherever it stands in the document.
void Collect(const JsonValue& value, std::string_view key, std::vector<std::string>& found) {
    if (value.GetKind() == JsonValue::Kind::List) {
        for (const JsonValue& item : value.AsList()) Collect(item, key, found);
    } else if (value.GetKind() == JsonValue::Kind::Node) {
        for (const JsonEntry& entry : value.AsNode()) {
            // A matching key that holds a node or a list is searched like any other, so texts
            // nested below it are found too.
            if (entry.Key() == key && entry.Value().GetKind() == JsonValue::Kind::Text) {
                found.emplace_back(entry.Value().AsText());
            } else {
                Collect(entry.Value(), key, found);
            }
        }
    }
}

std::vector<std::string> Collect(const std::string& file, std::string_view key) {
    std::vector<std::string> found;
    Collect(ParseJson(Resources::Text(file).value()), key, found);
    return found;
}

void ExpectTerms(const std::string& file, std::string_view key) {
    Localisation& texts = Localisation::Instance();
    texts.SetLanguage("English");
    for (const std::string& term : Collect(file, key))
        EXPECT_TRUE(texts.Contains(term)) << file << ": " << term;
}

TEST(TemplatesTest, EveryTemplateAndSceneIsValidAndLocalised) {
    test::DrawingWindow();  // materials need a GL context
    RegisterGame(ComponentTypes::All());
    int files = 0;
    for (const char* folder : {"templates", "scenes"}) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(Resources::Root() / folder)) {
            if (file.path().extension() != ".json") continue;
            ++files;
            // Collect reads the file through Resources, so the path is made relative to the
            // resource root.
            const std::string path = file.path().lexically_relative(Resources::Root()).string();
            for (const std::string& problem : Template::Check(path)) ADD_FAILURE() << problem;
            ExpectTerms(path, "term");
        }
    }
    // Without this the test would pass if the folders held no JSON files at all.
    EXPECT_GT(files, 0);
}

TEST(TemplatesTest, EveryTipHasTextsAndSprite) {
    const std::string file = "Other/tips.json";
    // ExpectTerms is content with a key that never occurs, so the captions are first shown to
    // exist.
    EXPECT_FALSE(Collect(file, "caption").empty());
    ExpectTerms(file, "caption");
    ExpectTerms(file, "text");
    for (const std::string& image : Collect(file, "image")) EXPECT_TRUE(Sprite::Get(image)) << image;
}

}  // namespace
}  // namespace game
