/*
 * Checks canvases from three sides: how often their meshes are rebuilt, what a pointer hits, and
 * which pixels end up in a camera's texture. The camera fixture draws into a texture of 400 by 200
 * pixels. Mesh counts and pixels reflect a change only after a frame, so those tests run one
 * between the change and the check.
 */
#include "platform/render/RenderTarget.h"
#include "platform/render/RenderTexture.h"
#include "platform/render/scene/Camera.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Mask.h"
#include "platform/ui/paint/CanvasMesh.h"
#include "tests/support/Picture.h"
#include "tests/support/UiTest.h"

namespace platform {
namespace {

struct CanvasTest : test::UiTest {
    Image* Area(const char* name, Rect rect) { return Make(name, rect)->Object()->Add<Image>(); }
    /// How many mesh rebuilds the change causes.
    int PaintsAfter(const std::function<void()>& change) {
        // Flushes what is still pending, so that only the change itself is counted.
        Frame();
        const int before = canvas->RebuildCount();
        change();
        Frame();
        // The second frame shows whether the change leaves the canvas dirty: it would then count
        // as two.
        Frame();
        return canvas->RebuildCount() - before;
    }
};

TEST_F(CanvasTest, RebuildsOnlyAfterAVisibleChange) {
    Image* image = Area("a", {0, 0, 100, 100});
    SceneObject* object = image->Object();
    Canvas* other = world.Make("other")->Add<Canvas>();
    const auto nothing = [] {};
    EXPECT_EQ(PaintsAfter(nothing), 0);
    EXPECT_EQ(PaintsAfter([&] { image->SetColor({1, 0, 0, 1}); }), 1);
    // The same colour again: SetColor returns before it marks anything dirty.
    EXPECT_EQ(PaintsAfter([&] { image->SetColor({1, 0, 0, 1}); }), 0);
    EXPECT_EQ(PaintsAfter([&] { object->SetLocalEuler({0, 0, 45}); }), 1);
    EXPECT_EQ(PaintsAfter([&] { object->SetActive(false); }), 1);
    EXPECT_EQ(PaintsAfter([&] { object->SetActive(true); }), 1);
    EXPECT_EQ(PaintsAfter([&] { image->SetEnabled(false); }), 1);
    EXPECT_EQ(PaintsAfter([&] { object->Destroy(); }), 1);
    object = Area("b", {0, 0, 100, 100})->Object();
    EXPECT_EQ(PaintsAfter([&] { object->Add<Canvas>(); }), 1);  // it is batched there from now on
    EXPECT_EQ(other->RebuildCount(), 1);
}

TEST_F(CanvasTest, WritingAnUnchangedTransformDoesNotRebuild) {
    SceneObject* object = Area("a", {0, 0, 100, 100})->Object();
    const auto place = [&](Vector3 position) {
        // Each call moves z away and then sets it to 1000, so writes do happen, but the frame
        // finds the same final position.
        object->SetPosition(position);
        object->SetLocalPosition({object->LocalPosition().x, object->LocalPosition().y, 1000});
    };
    place({100, 100, 3});
    EXPECT_EQ(PaintsAfter([&] { place({100, 100, 3}); }), 0);
    EXPECT_EQ(PaintsAfter([&] { place({101, 100, 3}); }), 1);
}

TEST_F(CanvasTest, TransparentAndInactiveElementsAreCulled) {
    Area("a", {0, 0, 100, 100});
    auto* group = Area("b", {0, 0, 100, 100})->Object()->Add<Group>();
    Frame();
    EXPECT_EQ(canvas->GetMesh().Quads(), 2);
    group->SetAlpha(0);
    Frame();
    EXPECT_EQ(canvas->GetMesh().Quads(), 1);
    canvas->Object()->FindChild("a")->SetActive(false);
    Frame();
    EXPECT_EQ(canvas->GetMesh().Quads(), 0);
}

struct CameraCanvasTest : CanvasTest {
    CameraCanvasTest() {
        camera->target = std::make_shared<RenderTexture>(400, 200);
        camera->Object()->SetPosition({5, 6, 7});
        camera->Object()->SetEuler({30, 40, 0});
        // 800 by 400 units on 400 by 200 pixels: two units per pixel along both axes.
        canvas->SetReferenceSize({800, 400}, 0.5f);
    }
    // Member initialisers run before the constructor body, so window and camera both exist when
    // the body creates the texture.
    platform::Window& window = test::DrawingWindow();
    Camera* camera = world.Make("camera")->Add<Camera>();
};

TEST_F(CameraCanvasTest, CameraCanvasFillsTheViewAndFollowsTheCamera) {
    canvas->SetMode(Canvas::Mode::Camera);
    canvas->SetCamera(camera);
    Image* image = Area("a", {0, 0, 400, 200});
    const auto corners = [&] {
        const auto world = image->GetRect()->WorldCorners();
        return std::pair(canvas->ToScreen(world[0]), canvas->ToScreen(world[2]));
    };
    Frame();
    EXPECT_EQ(canvas->GetRect()->Size(), Vector2(800, 400));
    EXPECT_NEAR(Length(corners().first), 0, 0.05f);
    EXPECT_NEAR(Length(corners().second - Vector2(200, 100)), 0, 0.05f);

    const int paints = canvas->RebuildCount();
    camera->Object()->SetPosition({-50, 0, 3});
    Frame();
    EXPECT_NEAR(Length(corners().second - Vector2(200, 100)), 0, 0.05f);
    // The canvas matrix is applied when drawing, so following the camera leaves the mesh as it is.
    EXPECT_EQ(canvas->RebuildCount(), paints);
    EXPECT_TRUE(image->GetRect()->IsHitBy(canvas->ScreenRay({199, 99})));
    EXPECT_FALSE(image->GetRect()->IsHitBy(canvas->ScreenRay({201, 99})));
}

TEST_F(CameraCanvasTest, WorldCanvasIsDrawnByItsCamera) {
    canvas->SetMode(Canvas::Mode::World);
    canvas->SetCamera(camera);
    canvas->Object()->SetPosition(camera->Object()->Position() + camera->Object()->Forward() * 5.0f);
    canvas->Object()->SetRotation(camera->Object()->Rotation());
    canvas->GetRect()->SetSize({100, 100});
    Area("a", {0, 0, 100, 100})->SetColor({1, 0, 0, 1});
    canvas->Object()->SetLocalScale(Vector3(0));  // a singular matrix
    // This frame has no inverse matrix to work with. The canvas must get over it and draw normally
    // in the next one.
    world.Frame(0.03);
    // 100 units at 0.01 are one world unit, five in front of the camera: enough to cover the
    // centre pixel but not the left border.
    canvas->Object()->SetLocalScale(Vector3(0.01f));
    world.Frame(0.03);
    SetRenderTarget(camera->target.get());
    const Bitmap seen = ReadPixels();
    EXPECT_EQ(seen.At(200, 100)[0], 255);
    EXPECT_EQ(seen.At(20, 100)[0], 0);
}

TEST_F(CanvasTest, NestedCanvasInheritsRectangleAndHitTesting) {
    SceneObject* panel = Make("panel", {100, 100, 200, 200})->Object();
    auto* group = panel->Add<Group>();
    auto* nested = world.Make("nested", panel)->Add<Canvas>();
    // Covers 100 to 150 on the screen, as the nested canvas takes over its panel's rectangle.
    // "over" ends at 110, so both lie under 105 and only "inner" under 140.
    Make("inner", {0, 0, 50, 50}, nested->Object())->Object()->Add<Image>();
    Area("over", {0, 0, 110, 110});
    const auto hit = [&](float at) {
        const SceneObject* object = world.Single<Pointers>().HitTest({at, at});
        return object ? object->Name() : "";
    };
    EXPECT_EQ(nested->GetRect()->Size(), Vector2(200, 200));
    EXPECT_EQ(hit(105), "over");
    EXPECT_EQ(hit(140), "inner");
    // An order of its own lifts the nested canvas out of its place in the tree, above the later
    // sibling.
    nested->SetOrder(1);
    EXPECT_EQ(hit(105), "inner");
    group->SetHitTestable(false);
    EXPECT_EQ(hit(140), "");
}

TEST_F(CameraCanvasTest, NestedCanvasIsDrawnInHierarchyOrderWithInheritedAlphaAndRoundMask) {
    canvas->SetMode(Canvas::Mode::Camera);
    canvas->SetCamera(camera);
    Area("below", {0, 0, 800, 400})->SetColor({0, 0, 1, 1});
    // In pixels the radar covers x 150 to 250 and y 50 to 150, so its circle has the centre (200,
    // 100) and the radius 50.
    SceneObject* radar = Make("radar", {300, 100, 200, 200})->Object();
    radar->Add<Group>();
    radar->Add<Mask>()->SetRound(true);
    Make("map", {0, 0, 200, 200}, world.Make("nested", radar)->Add<Canvas>()->Object())
        ->Object()
        ->Add<Image>();
    const auto texture = std::make_shared<RenderTexture>(8, 8);
    SetRenderTarget(texture.get());
    Clear({1, 0, 0, 1});
    auto* map = radar->FindBelow<Image>();
    map->SetTexture(texture);
    Area("above", {390, 190, 20, 20})->SetColor({0, 1, 0, 1});
    const auto channel = [&](int x, int y, size_t index) {
        world.Frame(0.03);
        SetRenderTarget(camera->target.get());
        return ReadPixels().At(x, y)[index];
    };
    EXPECT_EQ(channel(200, 100, 1), 255) << "the later sibling";
    // (245, 100) is 45 from the centre and inside; (245, 145) is about 64 away, so the blue image
    // shows there.
    EXPECT_EQ(channel(245, 100, 0), 255) << "inside the circle";
    EXPECT_EQ(channel(245, 145, 2), 255) << "the corner is masked";
    radar->Find<Group>()->SetAlpha(0.5f);
    EXPECT_NEAR(channel(245, 100, 0), 128, 2);

    const int rebuilds = canvas->RebuildCount();
    // Only the nested canvas has to rebuild; the parent shows the change without a new mesh of its
    // own.
    map->SetColor({0, 0, 0, 1});
    EXPECT_EQ(channel(245, 100, 0), 0);
    EXPECT_EQ(canvas->RebuildCount(), rebuilds);
}

TEST_F(CameraCanvasTest, MaskFadesItsChildrenTowardsAnEdge) {
    canvas->SetMode(Canvas::Mode::Camera);
    canvas->SetCamera(camera);
    Area("white", {0, 0, 800, 400});
    // The fade spans 200 units, or 100 pixels, from the y = 0 edge: pixel 50 is halfway at 128,
    // and 198 is full because the other edge has no fade.
    canvas->Object()->Add<Mask>()->SetFade(200, 0);
    world.Frame(0.03);
    SetRenderTarget(camera->target.get());
    const Bitmap pixels = ReadPixels();
    for (const auto& [y, red] : {std::pair(0, 0), {50, 128}, {100, 255}, {198, 255}})
        EXPECT_NEAR(pixels.At(200, y)[0], red, 3) << y;
}

TEST_F(CanvasTest, ReferenceSizeFitsEveryWindowShape) {
    canvas->SetReferenceSize({1920, 1080});
    for (const Vector2 screen : {Vector2(540, 960), Vector2(2560, 540)}) {
        world.Single<Canvases>().SetScreenSize(screen);
        // One axis fits exactly and the other has room to spare: 540 by 960 scales by 540 / 1920,
        // giving 1920 by about 3413.
        const Vector2 spare = canvas->GetRect()->Size() - Vector2(1920, 1080);
        EXPECT_NEAR(std::min(spare.x, spare.y), 0, 0.01f);
    }
}

TEST_F(CanvasTest, HigherOrdersAreHitFirst) {
    Area("below", {0, 0, 100, 100});
    Canvas* above = world.Make("above")->Add<Canvas>();
    auto* image = world.Make("top", above->Object())->Add<Image>();
    image->GetRect()->SetSpan(0, 0, 100);
    image->GetRect()->SetSpan(1, 0, 100);
    const auto hit = [&] { return world.Single<Pointers>().HitTest({50, 50})->Name(); };
    // At equal order the canvas added later is sorted behind the first, thus drawn on top and hit
    // first.
    EXPECT_EQ(hit(), "top");
    canvas->SetOrder(1);
    EXPECT_EQ(hit(), "below");
}

}  // namespace
}  // namespace platform
