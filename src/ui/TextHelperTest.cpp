/*
 * Checks both time formats and the cleaning of typed text with tables of inputs and expected
 * results. The streamed input names the failing row.
 */
#include "design/Namespace.h"
#include "platform/services/Localisation.h"
#include "platform/ui/text/Font.h"
#include "ui/TextHelper.h"

#include <limits>

namespace game {
namespace {

struct TextHelperTest : testing::Test {
    // The expected unit names are English, so the language is fixed before each test.
    TextHelperTest() { Localisation::Instance().SetLanguage("English"); }
};

TEST_F(TextHelperTest, ParsTimeShowsTwoLargestUnits) {
    // The values near 60 and 1 test the rounding to milliseconds. The text of the larger unit ends
    // in a space, which remains when the smaller one is left out.
    const std::pair<double, const char*> times[] = {
        {0, "0 s"},      {59, "59 s"},         {59.9996, "1 min "}, {65, "1 min 5 s"},
        {3600, "1 h "},  {3725, "1 h 2 min "}, {90061, "1 d 1 h "}, {86400 + 60, "1 d "},
        {0.9995, "1 s"}, {0.9985, "0 s"},      {-65, "-5 s"},
    };
    for (const auto& [seconds, text] : times) EXPECT_EQ(TextHelper::ParsTime(seconds), text) << seconds;
}

TEST_F(TextHelperTest, ParsTimeDigitsShowsTwoFields) {
    // The flag changes 65 seconds from "01:05" to "00:01", hours and minutes.
    const std::tuple<double, bool, const char*> times[] = {
        {0, false, "00:00"},    {5, false, "00:05"},    {65, false, "01:05"},    {65, true, "00:01"},
        {3725, false, "01:02"}, {36000, true, "10:00"}, {90061, false, "01:01"}, {-5, false, "00:0-5"},
    };
    for (const auto& [seconds, isHourse, text] : times)
        EXPECT_EQ(TextHelper::ParsTimeDigits(seconds, isHourse), text) << seconds;
}

TEST_F(TextHelperTest, InvalidDurationThrows) {
    // The last value is finite and fails by its size alone.
    for (const double wrong : {std::nan(""), std::numeric_limits<double>::infinity(), -1e300}) {
        EXPECT_THROW(TextHelper::ParsTime(wrong), std::out_of_range);
        EXPECT_THROW(TextHelper::ParsTimeDigits(wrong, true), std::out_of_range);
    }
}

TEST_F(TextHelperTest, TypedTextIsSanitised) {
    using namespace std::string_literals;
    // In the row with two backslashes and two letters n, removing the inner pair forms another
    // one, which must go too. The last row has a character without a glyph; the suffix s keeps the
    // null character inside the expected string, where a plain literal would end at it.
    const std::tuple<std::string, std::string, std::string> texts[] = {
        // typed, as a text, as a name
        {"", "", ""},
        {"   ", "", ""},
        {" \n", " ", ""},
        {" Ила из Рукмура ", " Ила из Рукмура ", "ИлаизРукмура"},
        {R"(a\\nb)", R"(a\b)", R"(a\b)"},
        {"a\\\\nnb\tc", "abc", "abc"},
        {"a\U0001F43Ab", "a\0b"s, "a\0b"s},
    };
    for (const auto& [typed, text, name] : texts) {
        EXPECT_EQ(TextHelper::CorrectString(Font::Default(), typed), text) << typed;
        EXPECT_EQ(TextHelper::CorrectName(Font::Default(), typed), name) << typed;
    }
}

}  // namespace
}  // namespace game
