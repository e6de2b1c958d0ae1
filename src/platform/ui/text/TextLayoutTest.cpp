/*
 * Exercises TextLayout through its public interface with the default font: measuring, wrapping,
 * markup, broken input, overflow and carets. Widths depend on the font, so most expectations
 * compare with a measured width or allow a tolerance. A layout is often reused after another Set
 * or SetBox, which also tests that stale results are replaced.
 */
#include "platform/ui/text/TextLayout.h"

namespace platform {
namespace {

TextStyle Style(float size = 20) {
    TextStyle style;
    style.size = size;
    return style;
}

TEST(TextLayoutTest, TextGrowsWithItsSizeAndItsLines) {
    TextLayout text;
    text.Set("Северный лес, north wood", Style(20));
    const Vector2 small = text.PreferredSize();
    EXPECT_NEAR(small.x, 240, 25);
    EXPECT_NEAR(small.y, 27, 2);
    // Only the size changes, so this also covers the path that keeps the shaped words.
    text.Set("Северный лес, north wood", Style(40));
    EXPECT_NEAR(text.PreferredSize().x, small.x * 2, 0.1);
    text.Set("Северный лес,\nnorth wood", Style(20));
    EXPECT_NEAR(text.PreferredSize().y, small.y * 2, 1);
    text.Set("", Style());
    EXPECT_EQ(text.PreferredSize(), Vector2(0, 0));
}

TEST(TextLayoutTest, WrapsBetweenWordsAndInsideOverlongOnes) {
    TextLayout text;
    text.Set("wood and stone", Style());
    const float width = text.PreferredSize().x;
    text.SetBox({width, 100});
    EXPECT_EQ(text.Lines().size(), 1u) << "a box of the preferred size holds the text";
    // One unit less moves "stone" to the second line. The blank at index 8 belongs to neither
    // line.
    text.SetBox({width - 1, 100});
    ASSERT_EQ(text.Lines().size(), 2u);
    EXPECT_EQ(text.Lines()[0].end, 8u);
    EXPECT_EQ(text.Lines()[1].first, 9u);
    text.Set("woodandstone", Style());
    // Without blanks there is no break opportunity, so the word itself is split.
    text.SetBox({width / 2, 100});
    EXPECT_GE(text.Lines().size(), 2u);
    for (const TextLayout::Line& line : text.Lines()) EXPECT_LE(line.width, width / 2 + 0.1f);
}

TEST(TextLayoutTest, MarkupColoursSpansAndTakesNoSpace) {
    TextLayout plain, marked;
    plain.Set("3/5", Style());
    marked.Set("<color=#c83223>3</color>/5", Style());
    EXPECT_NEAR(marked.PreferredSize().x, plain.PreferredSize().x, 0.5);
    ASSERT_EQ(marked.Glyphs().size(), 3u);
    // The red part c8 is 200 of 255.
    EXPECT_NEAR(marked.SpanColor(marked.Glyphs()[0].span).r, 200 / 255.0f, 0.001);
    EXPECT_EQ(marked.Glyphs()[1].span, 0);
}

TEST(TextLayoutTest, InvalidMarkupIsShownLiterally) {
    TextLayout text;
    // These fail for different reasons: no hex colour, five digits, nothing open to close, no tag
    // at all, no closing bracket, another tag. All are ASCII, so bytes and characters agree in
    // number.
    for (const char* it : {"<color=red>", "<color=#12345>", "</color>", "a < b", "<color=#ff0000", "<b>"}) {
        text.Set(it, Style());
        EXPECT_EQ(text.CharacterCount(), std::string_view(it).size()) << it;
    }
    TextStyle typed = Style();
    typed.markup = false;
    text.Set("<color=#ff0000>me", typed);
    // 15 characters of tag and 2 of text.
    EXPECT_EQ(text.CharacterCount(), 17u);
}

TEST(TextLayoutTest, MalformedTextIsStillLaidOut) {
    // Size and line spacing of zero are raised to small minimums, so the arithmetic in Ellipsize
    // stays finite.
    TextStyle none = Style(0);
    none.lineSpacing = 0;
    none.overflow = Overflow::Ellipsis;
    for (const std::string text :
         {"a\xD0", "\xFF\xFE", "\n\n", " ", "e\xCC\x81", "\xF0\x9F\x8D\x96", "…\t-"}) {
        for (const TextStyle& style : {Style(), none}) {
            // The last box is negative and is treated as empty.
            for (const Vector2 box : {Vector2(0, 0), Vector2(100, 30), Vector2(-5, -5)}) {
                TextLayout layout;
                layout.Set(text, style);
                layout.SetBox(box);
                // A broken byte yields at most one character, hence the bound by bytes; the rest
                // leaves room for an ellipsis.
                EXPECT_LE(layout.Glyphs().size(), text.size() + 2);
                EXPECT_LE(layout.CaretAt({50, 10}), layout.CharacterCount());
            }
        }
    }
    TextLayout accent;
    accent.Set("e\xCC\x81", Style());
    EXPECT_LT(accent.PreferredSize().x, 15) << "a mark stands over its letter";
}

TEST(TextLayoutTest, OverflowClipsEllipsizesOrShrinks) {
    TextStyle style = Style(30);
    TextLayout text;
    style.overflow = Overflow::Ellipsis;
    text.Set("A long name for a small knife that cuts and cuts", style);
    text.SetBox({200, 85});
    ASSERT_EQ(text.Lines().size(), 2u);
    EXPECT_TRUE(text.Lines()[1].hasEllipsis);
    EXPECT_LE(text.Lines()[1].width, 200.1f);

    style.overflow = Overflow::Shrink;
    // Same text and box, but another overflow mode must lay it out anew.
    text.Set("A long name for a small knife that cuts and cuts", style);
    EXPECT_LT(text.Size(), 30);
    EXPECT_GT(text.Size(), style.minSize);
    EXPECT_FALSE(text.Lines().back().hasEllipsis);
    text.SetBox({60, 30});
    // Exactly equal, because the search never moves its lower end when no larger size fits.
    EXPECT_EQ(text.Size(), style.minSize);
    EXPECT_TRUE(text.Lines().back().hasEllipsis);
}

TEST(TextLayoutTest, CaretPositionAndHitTestAgree) {
    TextLayout text;
    text.Set("fire wood", Style());
    text.SetBox({1000, 30});
    const float end = text.CaretPosition(9).x;
    EXPECT_EQ(text.CaretPosition(0).x, 0);
    EXPECT_NEAR(end, text.PreferredSize().x, 0.01);
    // One unit to the right is less than half a character, so the hit test must return the same
    // index; five units up lies within the line.
    for (size_t i = 0; i <= 9; ++i) EXPECT_EQ(text.CaretAt(text.CaretPosition(i) + Vector2(1, 5)), i);
    EXPECT_EQ(text.CaretPosition(100).x, end);
    text.SetBox({60, 60});
    EXPECT_EQ(text.CaretPosition(5).x, 0) << "the second word begins a line";
    text.Set("", Style());
    EXPECT_EQ(text.CaretAt({50, 50}), 0u);
}

}  // namespace
}  // namespace platform
