/*
 * Tests the small static helpers for angles, digits, streams, rect sizes, canvas coordinates,
 * alpha and layers. The first tests call pure functions, while the canvas tests build elements on
 * the fixture's canvas and switch its mode to reach each branch of the position helpers. Those
 * expect pixels from an overlay canvas, world points from a camera canvas and zero from a world
 * canvas.
 */
#include "platform/base/Math.h"
#include "platform/render/scene/Camera.h"
#include "platform/ui/elements/Image.h"
#include "tests/support/Picture.h"
#include "tests/support/UiTest.h"
#include "ui/extensions/SceneObjectExtension.h"
#include "ui/extensions/StringExtension.h"
#include "ui/extensions/StringExtensionCanvasExtension.h"
#include "ui/extensions/UiExtension.h"
#include "ui/extensions/Vector2Extension.h"

#include <sstream>

namespace game {
namespace {

using Canvases = StringExtensionCanvasExtension;

TEST(Vector2ExtensionTest, AngleIsClockwiseFromUp) {
    const std::pair<Vector2, float> angles[] = {
        {{0, 1}, 0}, {{1, 0}, 90}, {{0, -1}, 180}, {{-1, 0}, 270}, {{0, 0}, 0}};
    for (const auto& [direction, angle] : angles) EXPECT_FLOAT_EQ(Vector2Extension::Angle(direction), angle);
    // The y of 5 plays no part: x and z give the direction (-1, 0), which is 270 degrees.
    EXPECT_FLOAT_EQ(Vector2Extension::RotationVector({-1, 5, 0}).y, 270);
}

TEST(StringExtensionTest, DigitsAndStreams) {
    EXPECT_TRUE(StringExtension::IsZero("0"));
    EXPECT_FALSE(StringExtension::IsZero("00"));
    EXPECT_EQ(CharExtensions::CharToInt('7'), 7);
    EXPECT_EQ(CharExtensions::CharToInt(U'ж'), -1);
    // Longer than two of CopyTo's 16384-byte buffers, so the last 7232 characters arrive in a
    // partial read that must still be written.
    std::istringstream input(std::string(40000, 'x'));
    std::ostringstream output;
    StreamExtensions::CopyTo(input, output);
    EXPECT_EQ(output.str().size(), 40000);
}

struct CanvasExtensionTest : test::UiTest {};

TEST_F(CanvasExtensionTest, ResizeKeepsThePivot) {
    RectTransform* rect = Make("rect", {100, 100, 100, 50});
    // Left edge and top edge: a wider rect grows to the right and a taller one downwards.
    rect->SetPivot({0, 1});
    const float left = rect->SpanStart(0);
    const float low = rect->SpanStart(1);
    Canvases::SetWidth(*rect, 150);
    EXPECT_EQ(rect->Size(), Vector2(150, 50));
    EXPECT_EQ(rect->SpanStart(0), left);
    Canvases::SetHeight(*rect, 70);
    // The height goes from 50 to 70 under a fixed top, so the low edge drops by 20.
    EXPECT_EQ(rect->SpanStart(1), low - 20);
}

TEST_F(CanvasExtensionTest, OverlayCanvasPositionsArePixels) {
    test::DrawingWindow();
    auto* camera = world.Make("camera")->Add<Camera>();
    const Vector3 point = Canvases::PositionFromWorldToCanvas(*canvas, {0, 0, 10}, *camera);
    EXPECT_NEAR(point.x, camera->PixelSize().x / 2, 0.01f);
    EXPECT_NEAR(point.z, 10, 0.001f);
    // The z of an overlay position carries the depth from the camera, which lets the way back
    // recover 10.
    EXPECT_NEAR(Canvases::PositionFromCanvasToWorld(*canvas, point, *camera).z, 10, 0.001f);
    Press({120, 340});
    EXPECT_EQ(Canvases::PositionFromPointerToCanvas(*canvas, camera), Vector3(120, 340, 0));
    canvas->SetMode(Canvas::Mode::World);
    EXPECT_EQ(Canvases::PositionFromWorldToCanvas(*canvas, {1, 2, 3}, *camera), Vector3(0, 0, 0));
}

TEST_F(CanvasExtensionTest, CameraCanvasPositionsAreWorldPoints) {
    test::DrawingWindow();
    auto* camera = world.Make("camera")->Add<Camera>();
    canvas->SetMode(Canvas::Mode::Camera);
    canvas->SetCamera(camera);
    Frame();
    // A point at twice the canvas distance projects to half its offset from the centre.
    const float distance = canvas->Object()->Position().z;
    const Vector3 shown = Canvases::PositionFromWorldToCanvas(*canvas, {8, 4, 2 * distance}, *camera);
    EXPECT_LT(Distance(shown, {4, 2, distance}), 0.01f);
    // The shown point already lies in the canvas plane, so projecting it again must return the
    // same point.
    EXPECT_LT(Distance(Canvases::PositionFromCanvasToWorld(*canvas, shown, *camera), shown), 0.01f);
}

TEST_F(CanvasExtensionTest, AlphaIsClampedAndLayerIsRecursive) {
    auto* image = Make("image", {0, 0, 10, 10})->Object()->Add<Image>();
    image->SetColor({0.5f, 0.25f, 1, 1});
    UiExtension::SetAlpha(*image, -0.2f);
    EXPECT_EQ(image->GetColor(), Color(0.5f, 0.25f, 1, 0));
    // Starts at the canvas and checks the image, so the layer has to reach a descendant.
    SceneObjectExtension::ChangeLayers(*canvas->Object(), 5);
    EXPECT_EQ(image->Object()->Layer(), 5);
}

}  // namespace
}  // namespace game
