/*
 * Checks how chest colours are read from JSON: scaling to 0 to 1, the default colour and the place
 * named in an error.
 */
#include "design/views/ChestPaintViews.h"

namespace game {
namespace {

TEST(ChestPaintViewsTest, ColourDefaultsToWhite) {
    const ChestPaintViews views(ParseJson(R"({
        "red": {"paints": [{"paint_id": "red_paint", "count": 2}], "color": [255, 0, 51]},
        "plain": {"color": []}
    })")
                                    .AsNode());
    using Paints = std::vector<std::pair<std::string, int>>;
    // The extra parentheses keep the macro from splitting the braces at their comma.
    EXPECT_EQ(views["red"].Paints(), (Paints{{"red_paint", 2}}));
    EXPECT_EQ(views["red"].Color32(), (Color{1, 0, 0.2f}));
    EXPECT_EQ(views["red"].UiColor(), Color());
    // An empty list counts as no colour, just like the missing "ui_color" above.
    EXPECT_EQ(views["plain"].Color32(), Color());
    // Two numbers do not make a colour. The message lists the table id first, then the key.
    EXPECT_THAT([] { ChestPaintViews(ParseJson(R"({"red":{"ui_color":[255,0]}})").AsNode()); },
                testing::ThrowsMessage<std::exception>(testing::StartsWith("red: ui_color: ")));
}

}  // namespace
}  // namespace game
