/*
 * Builds small element trees from JSON templates, lets their layouts run and compares the
 * resulting rectangles with worked-out numbers. RebuildLayout gives a result at once, while Frame
 * shows that a change by itself gets the layout rebuilt by the end of the frame. Rectangles are
 * measured from the parent's lower left corner, so the first child of a column has the highest
 * bottom value.
 */
#include "platform/scene/Template.h"
#include "platform/ui/RegisterUi.h"
#include "platform/ui/layout/Layout.h"
#include "tests/support/TempFolder.h"
#include "tests/support/UiTest.h"

namespace platform {
namespace {

struct LayoutTest : test::UiTest {
    // Templates refer to components by name, so the types must be registered before the first
    // Load.
    LayoutTest() { RegisterUiComponents(ComponentTypes::All()); }
    /// The element "x" of a template instantiated in the canvas.
    RectTransform* Load(std::string_view text) {
        // The counter is shared by the tests, so no two loads in a run write the same template
        // file.
        const std::string name = "layout" + std::to_string(++number);
        content.Write("templates/" + name + ".json", text);
        return Template::Make(world, name, canvas->Object())->Find<RectTransform>();
    }
    /// Left, bottom, width and height within the parent.
    static std::string SetChildSpan(const RectTransform& element) {
        // Rounding to whole numbers lets a test state thirds plainly: 93.33 becomes 93 and 186.67
        // becomes 187.
        const auto text = [](float value) { return std::to_string(std::lround(value)) + " "; };
        return text(element.SpanStart(0)) + text(element.SpanStart(1)) + text(element.Size().x) +
               text(element.Size().y);
    }
    // Lists inactive and ignored children too, in child order. Each child needs a RectTransform,
    // since the result of Find is dereferenced.
    static std::string Places(const RectTransform& parent) {
        std::string places;
        for (const SceneObject* child : parent.Object()->Children()) {
            places += SetChildSpan(*child->Find<RectTransform>()) + "| ";
        }
        return places;
    }

    test::TempContent content;
    static inline int number = 0;
};

// The inner width is 400 - 20 = 380. The fixed 60 and two gaps of 20 leave 280, shared 1:2 as
// 93.33 and 186.67; the flexible children's own width of 60 does not count. Stretch gives the
// three the inner height of 90. The last two children are not arranged: one is inactive and keeps
// its default place, the other is ignored and fills the whole row, padding included.
TEST_F(LayoutTest, FlexChildrenShareTheFreeSpace) {
    RectTransform* row = Load(R"({ "name": "row", "RectTransform": { "size": [400, 100] },
        "HorizontalLayout": { "padding": [10, 5, 10, 5], "spacing": [20, 0], "stretch": true },
        "children": [
            { "name": "a", "RectTransform": { "size": [60, 20] } },
            { "name": "b", "RectTransform": { "size": [60, 20] }, "LayoutChild": { "flex": 1 } },
            { "name": "c", "RectTransform": { "size": [60, 20] }, "LayoutChild": { "flex": 2 } },
            { "name": "disabledSprite", "active": false, "RectTransform": {} },
            { "name": "back", "RectTransform": { "fill": [0, 0, 0, 0] }, "LayoutChild": { "ignored": true } } ] })");
    RebuildLayout(*row);
    EXPECT_EQ(Places(*row), "10 5 60 90 | 90 5 93 90 | 203 5 187 90 | 150 0 100 100 | 0 0 400 100 | ");
}

// The second screen size turns the window back, which shows that the original size returns. The
// position is missing from PortraitRect, so it has to stay at 20 in both shapes.
TEST_F(LayoutTest, PortraitRectFollowsTheWindowShape) {
    RectTransform* rect = Load(R"({ "name": "x", "RectTransform": { "size": [400, 100], "position": [20, 0] },
        "PortraitRect": { "size": [200, 300] } })");
    for (const auto& [screen, size] :
         {std::pair(Vector2(300, 500), Vector2(200, 300)), {{500, 300}, {400, 100}}}) {
        world.Single<Canvases>().SetScreenSize(screen);
        Frame();
        EXPECT_EQ(rect->Size(), size);
        EXPECT_EQ(rect->AnchoredPosition(), Vector2(20, 0));
    }
}

// The row becomes 50 + 4 + 50 = 104 wide and 40 high, its tallest child. The box adds its padding
// for a width of 120, and its height is 8 + 40 + 4 + 10 + 8 = 70. The sizes of 1 in the template
// must not show up in the result, so the inner content has to be measured before the box is
// fitted.
TEST_F(LayoutTest, NestedLayoutsRebuildInOneCall) {
    RectTransform* box = Load(R"({ "name": "box", "RectTransform": { "size": [1, 1], "pivot": [0, 1] },
        "VerticalLayout": { "padding": [8, 8, 8, 8], "spacing": [0, 4] }, "FitContent": {},
        "children": [
            { "name": "row", "RectTransform": { "size": [1, 1] },
              "HorizontalLayout": { "spacing": [4, 0] }, "FitContent": {},
              "children": [ { "name": "a", "RectTransform": { "size": [50, 30] } },
                            { "name": "b", "RectTransform": { "size": [50, 40] } } ] },
            { "name": "c", "RectTransform": { "size": [20, 10] } } ] })");
    RebuildLayout(*box);
    EXPECT_EQ(box->Size(), Vector2(120, 70));
    EXPECT_EQ(Places(*box), "8 22 104 40 | 8 8 20 10 | ");
}

// Two cells and a gap take 210 of the 230 units; a third would need 320, so it wraps. The first
// row starts at 300 - 50 = 250 and the second at 250 - 10 - 50 = 190.
TEST_F(LayoutTest, GridFillsRowsFromTheTop) {
    RectTransform* grid = Load(R"({ "name": "grid", "RectTransform": { "size": [230, 300] },
        "GridLayout": { "cellSize": [100, 50], "spacing": [10, 10] },
        "children": [ { "name": "a" }, { "name": "b" }, { "name": "c" } ] })");
    // The template gives the cells no RectTransform, so they get one here, before the rebuild and
    // before Places reads it.
    for (SceneObject* child : grid->Object()->Children()) child->Add<RectTransform>();
    RebuildLayout(*grid);
    EXPECT_EQ(Places(*grid), "0 250 100 50 | 110 250 100 50 | 0 190 100 50 | ");
}

// Each step changes one thing and then runs a frame, with no explicit rebuild. With heights of 50,
// b starts at 300 - 50 - 50 = 200; once a is 80 high, b drops to 170.
TEST_F(LayoutTest, LayoutRebuildsWhenChildrenChange) {
    RectTransform* column = Load(R"({ "name": "column", "RectTransform": { "size": [100, 300] },
        "VerticalLayout": {},
        "children": [ { "name": "a", "RectTransform": { "size": [100, 50] } },
                      { "name": "b", "RectTransform": { "size": [100, 50] } } ] })");
    auto* b = column->Object()->FindChild("b")->Find<RectTransform>();
    Frame();
    EXPECT_EQ(SetChildSpan(*b), "0 200 100 50 ");
    SceneObject* a = column->Object()->FindChild("a");
    a->Find<RectTransform>()->SetSize({100, 80});
    Frame();
    EXPECT_EQ(SetChildSpan(*b), "0 170 100 50 ");
    // An inactive child gives up its space, so b moves to the top: 300 - 50 = 250.
    a->SetActive(false);
    Frame();
    EXPECT_EQ(SetChildSpan(*b), "0 250 100 50 ");
    a->SetActive(true);
    b->Object()->SetChildIndex(0);
    Frame();
    EXPECT_EQ(SetChildSpan(*b), "0 250 100 50 ");
    // Moving a child out and adding a new one must both reach the column. The new one lies under
    // b, at 250 - 20 = 230.
    a->SetParent(canvas->Object());
    b->Object()->SetChildIndex(0);
    Make("c", {0, 0, 100, 20}, column->Object());
    Frame();
    EXPECT_EQ(Places(*column), "0 250 100 50 | 0 230 100 20 | ");
}

// The exact width depends on where the lines break, so the test takes a range below the maximum. A
// height above 50 needs more than one line of size 20.
TEST_F(LayoutTest, LabelFitsItsTextAndWrapsAtMaxWidth) {
    content.Write("fonts/fonts.json", R"({ "text": "truetype/open-sans/OpenSans-Regular.ttf" })");
    RectTransform* label = Load(R"({ "name": "tip", "RectTransform": { "size": [0, 0] },
        "Label": { "text": "a b c d e f g h i j k l m n o p q r s t u v w x y z", "size": 20 },
        "FitContent": { "maxWidth": 200 } })");
    RebuildLayout(*label);
    EXPECT_GT(label->Size().x, 150);
    EXPECT_LE(label->Size().x, 200);
    EXPECT_GT(label->Size().y, 50);
}

}  // namespace
}  // namespace platform
