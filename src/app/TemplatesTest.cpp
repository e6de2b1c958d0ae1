/*
 * Checks the shipped content instead of code: the dialog and loading templates and the tips.
 * Values are gathered by key from the parsed JSON at any depth, then looked up among the English
 * texts or the sprites. A mistyped term or a missing image therefore fails here, with its name in
 * the message.
 */
#include "app/RegisterApp.h"
#include "design/Namespace.h"
#include "platform/json/Json.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Template.h"
#include "platform/services/Localisation.h"
#include "platform/ui/RegisterUi.h"
#include "platform/ui/sprites/Sprite.h"
#include "ui/RegisterUi.h"

#include <filesystem>

namespace game {
namespace {

// The names keep the folder in front and are relative to the resource root, the form that the
// resource and template calls below take. Subfolders are not searched.
std::vector<std::string> FilesIn(const std::string& folder) {
    std::vector<std::string> files;
    for (const auto& file : std::filesystem::directory_iterator(Resources::Root() / folder))
        files.push_back(folder + "/" + file.path().filename().string());
    return files;
}

/// Every value of that key, wherever it stands in the document.
void Collect(const JsonValue& value, std::string_view key, std::vector<std::string>& found) {
    if (value.GetKind() == JsonValue::Kind::List) {
        for (const JsonValue& item : value.AsList()) Collect(item, key, found);
    } else if (value.GetKind() == JsonValue::Kind::Node) {
        for (const JsonEntry& entry : value.AsNode()) {
            // Only a text counts as a find. A list or node under the same key is searched further,
            // so {"text":{"text":"a"}} yields "a".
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

struct ScreenTemplatesTest : testing::Test {
    // The component types are registered before a template is checked. A failed language assertion
    // here keeps the test body from running.
    void SetUp() override {
        RegisterUiComponents(ComponentTypes::All());
        RegisterUi(ComponentTypes::All());
        RegisterApp(ComponentTypes::All());
        ASSERT_TRUE(texts.SetLanguage("English"));
    }
    Localisation texts;
};

TEST_F(ScreenTemplatesTest, DialogsAndLoadingScreensAreValidAndLocalised) {
    for (const std::string folder : {"templates/dialogs", "templates/loading"}) {
        for (const std::string& file : FilesIn(folder)) {
            EXPECT_THAT(Template::Check(file), testing::IsEmpty());
            for (const std::string& term : Collect(file, "term"))
                EXPECT_TRUE(texts.Contains(term)) << file << ": " << term;
        }
    }
}

TEST_F(ScreenTemplatesTest, EveryTipHasTextsAndSprite) {
    const std::string file = "Other/tips.json";
    // Without this check a tips file with no captions would pass, as the loops below would have
    // nothing to test.
    EXPECT_THAT(Collect(file, "caption"), testing::Not(testing::IsEmpty()));
    for (const char* key : {"caption", "text"}) {
        for (const std::string& term : Collect(file, key)) EXPECT_TRUE(texts.Contains(term)) << term;
    }
    for (const std::string& image : Collect(file, "image")) EXPECT_TRUE(Sprite::Get(image)) << image;
}

}  // namespace
}  // namespace game
