/*
 * Checks where rectangles end up when anchors, pivots, sizes, parents or the screen change. Each
 * test gets a fresh world with a screen of 1000 by 500 pixels and one canvas, and hangs named
 * rectangles below it. It sets properties and reads back sizes, positions and corners, which run
 * lower left, upper left, upper right, lower right. Outside the scaler test no reference size is
 * set, and the expected numbers count one canvas unit as one pixel.
 */
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Canvases.h"
#include "platform/ui/RectTransform.h"

namespace platform {
namespace {

struct RectTransformTest : testing::Test {
    RectTransformTest() {
        world.Single<Canvases>().SetScreenSize({1000, 500});
        canvas = world.Make("canvas")->Add<Canvas>();
    }
    RectTransform* Make(std::string name, RectTransform* parent) {
        return world.Make(std::move(name), parent->Object())->Add<RectTransform>();
    }

    World world;
    Canvas* canvas;
};

TEST_F(RectTransformTest, WorldCornersRunClockwiseFromLowerLeftInPixels) {
    RectTransform* rect = Make("a", canvas->GetRect());
    rect->SetAnchorMin({1, 1});
    rect->SetAnchorMax({1, 1});
    rect->SetPivot({1, 1});
    rect->SetSizeDelta({200, 100});
    rect->SetAnchoredPosition({-10, -20});
    const auto corners = rect->WorldCorners();
    // The anchor is the canvas corner (1000, 500), so the pivot lies at (990, 480) and the
    // rectangle extends 200 to the left and 100 down from there.
    EXPECT_EQ(corners[0], Vector3(790, 380, 0));
    EXPECT_EQ(corners[1], Vector3(790, 480, 0));
    EXPECT_EQ(corners[2], Vector3(990, 480, 0));
    EXPECT_EQ(corners[3], Vector3(990, 380, 0));
}

TEST_F(RectTransformTest, StretchedRectanglesFollowTheirParentAndTheScreen) {
    RectTransform* outer = Make("outer", canvas->GetRect());
    outer->SetAnchorMin({0, 0});
    outer->SetAnchorMax({1, 1});
    outer->SetOffsetMin({10, 20});
    outer->SetOffsetMax({-30, -40});
    RectTransform* half = Make("half", outer);
    half->SetAnchorMin({0.5f, 0});
    half->SetAnchorMax({1, 1});
    half->SetSizeDelta({0, 0});
    // 1000 - 10 - 30 = 960 and 500 - 20 - 40 = 440; the half starts at 10 + 960 / 2 = 490.
    EXPECT_EQ(outer->Size(), Vector2(960, 440));
    EXPECT_EQ(half->WorldCorners()[0], Vector3(490, 20, 0));

    world.Single<Canvases>().SetScreenSize({2000, 500});
    // No setter ran on either rectangle: the outer one is now 2000 - 40 = 1960 wide, and its right
    // edge is at 2000 - 30 = 1970.
    EXPECT_EQ(half->Size(), Vector2(980, 440));
    EXPECT_EQ(half->WorldCorners()[2], Vector3(1970, 460, 0));
}

TEST_F(RectTransformTest, TransformAndAnchoredPositionStayInSync) {
    RectTransform* rect = Make("a", canvas->GetRect());
    rect->SetAnchorMin({0, 0});
    rect->SetAnchorMax({0, 0});
    rect->Object()->SetPosition({300, 200, 5});
    EXPECT_EQ(rect->AnchoredPosition(), Vector2(300, 200));
    rect->SetAnchoredPosition({10, 20});
    // Depth is no part of the anchored position, so the 5 must survive.
    EXPECT_EQ(rect->Object()->Position(), Vector3(10, 20, 5));
}

TEST_F(RectTransformTest, ResizeKeepsThePivotInPlace) {
    RectTransform* rect = Make("a", canvas->GetRect());
    rect->SetPivot({0, 1});
    rect->SetSizeDelta({100, 50});
    const auto before = rect->WorldCorners();
    rect->SetSize({150, 50});
    // Corner 1 is the upper left, where the pivot sits, so all 50 extra units go to the right.
    EXPECT_EQ(rect->WorldCorners()[1], before[1]);
    EXPECT_EQ(rect->WorldCorners()[2], before[2] + Vector3(50, 0, 0));
}

TEST_F(RectTransformTest, ReparentingKeepsWorldOrAnchoredPosition) {
    RectTransform* left = Make("left", canvas->GetRect());
    left->SetSizeDelta({100, 100});
    RectTransform* large = Make("large", canvas->GetRect());
    large->SetSizeDelta({400, 400});
    RectTransform* rect = Make("a", left);
    rect->SetAnchorMin({0, 0});
    rect->SetAnchorMax({0, 0});
    rect->SetAnchoredPosition({5, 5});
    const Vector3 place = rect->Object()->Position();
    rect->Object()->SetParent(large->Object());
    EXPECT_EQ(rect->Object()->Position(), place);
    rect->Object()->SetParent(left->Object());
    rect->Object()->SetParent(large->Object(), Keep::LocalTransform);
    EXPECT_EQ(rect->AnchoredPosition(), Vector2(5, 5));
    EXPECT_EQ(rect->Object()->Position(), large->WorldCorners()[0] + Vector3(5, 5, 0));
}

TEST_F(RectTransformTest, CanvasScalerMatchesWidthOrHeight) {
    struct Case {
        float match, scale;
    };
    // The width ratio is 1000 / 2000 = 0.5 and the height ratio 500 / 250 = 2. Halfway between
    // them the scale is 1, their geometric mean, not the average 1.25.
    for (const auto& [match, scale] : {Case{0, 0.5f}, Case{1, 2}, Case{0.5f, 1}}) {
        canvas->SetReferenceSize({2000, 250}, match);
        EXPECT_FLOAT_EQ(canvas->ScaleFactor(), scale);
        EXPECT_FLOAT_EQ(canvas->GetRect()->Size().x, 1000 / scale);
        EXPECT_EQ(canvas->GetRect()->WorldCorners()[2], Vector3(1000, 500, 0));
    }
}

}  // namespace
}  // namespace platform
