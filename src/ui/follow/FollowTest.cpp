/*
 * Tests the followers, the border pointer and the geometry beneath them. The fixture's camera
 * looks straight down with world +z up on the screen, so expected pixels follow from world x and z
 * by hand. Each scene test moves the target, runs a frame to trigger the late updates and then
 * compares the follower's place.
 */
#include "platform/render/scene/Camera.h"
#include "platform/ui/elements/Image.h"
#include "tests/support/Picture.h"
#include "tests/support/UiTest.h"
#include "ui/follow/FollowPointers.h"
#include "ui/follow/MapBorder.h"
#include "ui/follow/Math3D.h"

namespace game {
namespace {

/// A camera that looks straight down on 100 x 100 units: a unit is 10 pixels.
struct FollowTest : test::UiTest {
    FollowTest() {
        camera->target = std::make_shared<RenderTexture>(1000, 1000);
        camera->SetEnabled(false);
        camera->orthographic = true;
        camera->size = 50;
        camera->Object()->SetPosition({0, 20, 0});
        camera->Object()->SetEuler({90, 0, 0});
    }
    Window& window = test::DrawingWindow();
    Camera* camera = world.Make("camera")->Add<Camera>();
    SceneObject* target = world.Make("target");
};

TEST_F(FollowTest, FollowObjectCopiesOrAddsTheTargetsRotation) {
    auto* arrow = world.Make("arrow")->Add<FollowObject>();
    arrow->Target = target;
    arrow->Offset = {0, 0, 2};
    target->SetEuler({0, 90, 0});
    Frame();
    // The target's yaw of 90 degrees turns the offset from +z to +x.
    EXPECT_LT(Distance(arrow->Object()->Position(), {2, 0, 0}), 0.001f);

    arrow->Object()->SetEuler({0, 180, 0});
    arrow->SetRotationOffset(target->Rotation());
    target->SetEuler({0, 180, 0});
    // The target turns from 90 to 180, so the arrow goes from 180 to 270 and its offset points to
    // -x. The second frame must add nothing, as the target has not turned again.
    Frame();
    Frame();
    EXPECT_LT(Distance(arrow->Object()->Position(), {-2, 0, 0}), 0.001f);
}

TEST_F(FollowTest, FollowUiTracksItsTargetUntilThatIsDestroyed) {
    auto* marker = Make("marker", {0, 0, 10, 10})->Object()->Add<FollowUi>();
    marker->Init(*canvas, *camera);
    marker->Follow(target);
    target->SetPosition({10, 0, -20});
    Frame();
    target->Destroy();
    Frame();
    // At 10 pixels per unit, (10, -20) lies 100 right of and 200 below the centre. The frame after
    // the destruction leaves the element there.
    EXPECT_LT(Distance(marker->Object()->LocalPosition(), {100, -200, 1000}), 0.01f);
}

TEST_F(FollowTest, PointerSitsOnTheBorderOnlyWhileItsTargetIsOutside) {
    auto* pointer = world.Make("pointer")->Add<FollowPointer>();
    pointer->BorderRect = canvas->GetRect();
    pointer->RootTransform = Make("root", {0, 0, 0, 0});
    pointer->PointerTransform = Make("arrow", {0, 0, 0, 0}, pointer->RootTransform->Object());
    pointer->PointerIcon = pointer->PointerTransform->Object()->Add<Image>();
    pointer->Init(*canvas, *camera);
    pointer->Init(*canvas, *camera);      // reused from a pool
    target->SetPosition({50.05f, 0, 0});  // outside by less than the slack
    pointer->Follow(target, true);
    EXPECT_FALSE(pointer->PointerIcon->IsEnabled());

    target->SetPosition({200, 0.5f, 0});
    Frame();
    EXPECT_TRUE(pointer->PointerIcon->IsEnabled());
    // The border is at pixel 1000 and the arrow is pulled in by 60. A second pull from the
    // repeated Init would give 880, and the target's height of 0.5 must not matter.
    EXPECT_LT(Distance(pointer->PointerTransform->Object()->Position(), {940, 500, 0}), 0.1f);

    // The view now reaches 300 units from the centre, so the target at 200 is inside and the icon
    // hides.
    camera->size = 300;
    Frame();
    EXPECT_FALSE(pointer->PointerIcon->IsEnabled());
}

TEST(Math3DTest, SegmentMustCrossTheEdgeAheadOfItsStart) {
    const auto crosses = [](Vector3 from, Vector3 to) {
        Vector3 point;
        return Math3D::InnerLineLineIntersection(point, {-5, 0, 10}, {5, 0, 10}, from, to, 0);
    };
    // Meets z = 10 at x = 2, within the edge's -5 to 5.
    EXPECT_TRUE(crosses({0, 0, 0}, {4, 0, 20}));
    EXPECT_FALSE(crosses({0, 0, 0}, {0, 0, -20})) << "behind";
    EXPECT_FALSE(crosses({0, 0, 0}, {0, 0, 9})) << "too short";
    // Meets z = 10 at x = 6, just past the edge's end at 5.
    EXPECT_FALSE(crosses({0, 0, 0}, {12, 0, 20})) << "beside the edge";
    EXPECT_FALSE(crosses({0, 0, 0}, {20, 0, 0})) << "parallel";
    // Passes 1 above the edge, so the lines never meet.
    EXPECT_FALSE(crosses({0, 1, 0}, {0, 1, 20})) << "skew";
}

TEST(MapBorderTest, ClampsAlongZWhereAnEdgeLiesThatWay) {
    MapBorder border;
    border.Polygon = Polygon({{-10, -10}, {10, -10}, {10, 10}, {-10, 10}});
    EXPECT_EQ(border.GetPoint({1, 2, 3}), Vector3(1, 2, 3));
    EXPECT_EQ(border.GetPoint({1, 2, 30}), Vector3(1, 2, 10));
    EXPECT_EQ(border.GetPoint({1, 2, -30}), Vector3(1, 2, -10));
    // No edge of the square lies along z from x = 30, so the point comes back unchanged.
    EXPECT_EQ(border.GetPoint({30, 2, 3}), Vector3(30, 2, 3));
}

}  // namespace
}  // namespace game
