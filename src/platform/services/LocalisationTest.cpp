/*
 * Checks language changes, missing terms and the agreement of the languages with each other. The
 * tests build their own Localisation objects rather than use the shared instance, and they read
 * the string tables under the resource root, so an edit to a translation can make them fail.
 */
#include "platform/base/Life.h"
#include "platform/base/Log.h"
#include "platform/resources/Resources.h"
#include "platform/services/Localisation.h"

#include <algorithm>

namespace platform {
namespace {

TEST(LocalisationTest, TextsFollowTheLanguage) {
    struct Label : Tracked {
        std::string text;
    } label;
    Localisation localisation;
    localisation.Changed.Add(&label, [&] { label.text = localisation.Translate("language_name"); });
    ASSERT_TRUE(localisation.SetLanguage("English"));
    EXPECT_EQ(label.text, "English");
    ASSERT_TRUE(localisation.SetLanguage("Russian"));
    EXPECT_EQ(label.text, "Русский");
    // The name is only compared with the table headers and never used as a path, so this is just
    // an unknown language.
    EXPECT_FALSE(localisation.SetLanguage("../texts/Nowhere"));
    EXPECT_EQ(localisation.Language(), "Russian");
}

TEST(LocalisationTest, MissingTermReturnsItselfAndWarnsOnce) {
    int warnings = 0;
    // The sink counts warnings from any source and refers to the local counter, so it must be
    // removed before the test returns.
    const int sink =
        AddLogSink([&](LogLevel level, std::string_view) { warnings += level == LogLevel::Warning; });
    Localisation localisation;
    localisation.SetLanguage("English");
    EXPECT_EQ(localisation.Translate("no_such_term"), "no_such_term");
    EXPECT_EQ(localisation.Translate("no_such_term"), "no_such_term");
    EXPECT_EQ(localisation.Translate(""), "");
    RemoveLogSink(sink);
    // Two lookups of the missing term give one warning, and the empty term gives none.
    EXPECT_EQ(warnings, 1);
}

/// The sorted placeholders of a text: "{1} of {0}" gives "{0}{1}".
std::string Places(const std::string& text) {
    std::vector<std::string> places;
    for (size_t at = text.find('{'); at != text.npos; at = text.find('{', at + 1)) {
        places.push_back(text.substr(at, text.find('}', at) + 1 - at));
    }
    std::ranges::sort(places);
    // Repeats count once: "{0}, {0}" and "{0}" both give "{0}". The sort comes first because
    // `unique` only drops equal neighbours.
    places.erase(std::ranges::unique(places).begin(), places.end());
    std::string all;
    for (const std::string& place : places) all += place;
    return all;
}

TEST(LocalisationTest, EveryLanguageHasTheSameTermsAndPlaceholders) {
    const std::vector<std::string> languages = Localisation::Languages();
    EXPECT_THAT(languages, testing::IsSupersetOf({"English", "German", "Russian"}));
    Localisation english;
    ASSERT_TRUE(english.SetLanguage("English"));
    for (const std::string& language : languages) {
        Localisation other;
        ASSERT_TRUE(other.SetLanguage(language));
        for (const std::string& term : english.Terms()) {
            if (!other.Contains(term)) {
                ADD_FAILURE() << language << " lacks \"" << term << "\"";
            } else {
                EXPECT_EQ(Places(other.Translate(term)), Places(english.Translate(term)))
                    << language << ": " << term;
            }
        }
        // The loop above finds terms that English has and the other language lacks; this one finds
        // the reverse.
        for (const std::string& term : other.Terms()) {
            EXPECT_TRUE(english.Contains(term)) << "only " << language << " has \"" << term << "\"";
        }
    }
}

}  // namespace
}  // namespace platform
