/*
 * Checks two fallbacks of Font: an unknown name yields the default font, and a glyph missing in
 * one font is taken from another.
 */
#include "platform/base/Log.h"
#include "platform/ui/text/Font.h"

namespace platform {
namespace {

TEST(FontTest, UnknownFontWarnsOnceAndFallsBack) {
    std::vector<std::string> warnings;
    const int sink = AddLogSink([&](LogLevel, std::string_view text) { warnings.emplace_back(text); });
    EXPECT_EQ(&Font::Get("curly"), &Font::Default());
    EXPECT_EQ(&Font::Get("curly"), &Font::Default());
    // The sink refers to the local vector, so it is removed before the test ends.
    RemoveLogSink(sink);
    EXPECT_THAT(warnings, testing::ElementsAre(testing::HasSubstr("curly")));
}

TEST(FontTest, MissingGlyphUsesFallbackFont) {
    const Font &text = Font::Get("text"), &title = Font::Get("title");
    ASSERT_TRUE(text.HasGlyph(U'Ж'));
    // Without this precondition the fallback would not be exercised.
    ASSERT_FALSE(text.HasGlyph(U'₽'));
    const std::vector<Font::Glyph> price = text.Shape(U"5₽");
    ASSERT_EQ(price.size(), 2u);
    EXPECT_EQ(price[0].font, text.Number());
    EXPECT_EQ(price[1].font, title.Number());
    EXPECT_EQ(price[1].character, 1u);
    EXPECT_GT(title.Draw(price[1].id, 20, 0).height, 10);
}

}  // namespace
}  // namespace platform
