/*
 * Renders small scenes through a real camera and checks the picture, mostly by its centre pixel.
 * The fixture owns a world with one camera that draws into a 100 x 50 texture; tests add objects,
 * then call Seen, which renders, binds that texture and reads it back. Depth, culling, sorting and
 * batching thus show up as a plain colour: the wrong object in front gives the wrong colour. Tests
 * of things that change with time step the world with Frame first, and one test compares a whole
 * picture instead.
 */
#include "platform/render/Projection.h"
#include "platform/render/RenderTarget.h"
#include "platform/render/models/ModelReader.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/Light.h"
#include "platform/render/scene/LineRenderer.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/render/scene/ParticleSystem.h"
#include "platform/render/scene/Renderer.h"
#include "platform/render/scene/TrailRenderer.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "tests/support/Picture.h"
#include "tests/support/TempFolder.h"

#include <glm/geometric.hpp>

namespace platform {
namespace {

// Compares by distance, so the tolerance covers the rounding of all three coordinates together; a
// failure prints the first point.
void ExpectNear(Vector3 a, Vector3 b, float tolerance = 1e-3f) {
    EXPECT_LT(Distance(a, b), tolerance) << a.x << " " << a.y << " " << a.z;
}

/// A camera at (0, 0, -10) looks along +z into a texture of 100 x 50 pixels.
class CameraTest : public testing::Test {
 protected:
    CameraTest() : camera(world.Make("Camera")->Add<Camera>()) {
        camera->Object()->SetPosition({0, 0, -10});
        camera->fieldOfView = 90;
        camera->near = 1;
        camera->far = 101;
        camera->target = std::make_shared<RenderTexture>(100, 50);
    }

    /// A square of the given half size that faces the camera, in one colour.
    MeshRenderer* AddSquare(Color color, Vector3 position, float size = 3) {
        MeshData data;
        // Seen from the camera the corners run clockwise from the lower left, which makes the side
        // towards -z the front. Turned by 180 degrees about y, the square is culled.
        data.positions = {{-size, -size, 0}, {-size, size, 0}, {size, size, 0}, {size, -size, 0}};
        data.colors.assign(4, color);
        data.triangles = {{0, 1, 2, 0, 2, 3}};
        auto* renderer = world.Make("Square")->Add<MeshRenderer>();
        // Each call makes a mesh of its own, so two squares are not drawn in one call unless a
        // test gives them the same mesh.
        renderer->SetMesh(std::make_shared<Mesh>(std::move(data)));
        renderer->SetSharedMaterial(plain);
        renderer->Object()->SetPosition(position);
        return renderer;
    }

    /// Renders and returns the centre pixel.
    Color Seen() {
        camera->Render();
        // ReadPixels takes no target and reads what is bound, so the camera's texture is bound
        // before it.
        SetRenderTarget(camera->target.get());
        const Bitmap image = ReadPixels();
        const uint8_t* pixel = image.At(50, 25);
        // 0 and 255 become exactly 0 and 1, so tests may compare pure colours with ==; blended or
        // lit ones need a tolerance.
        return {pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f, pixel[3] / 255.0f};
    }

    const Color black{0, 0, 0, 1}, red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1};
    // Members are initialised in this order: the camera's initialiser calls the world, so the
    // world has to stand before it.
    Window& window = test::DrawingWindow();
    World world;
    Camera* camera;
    MaterialPtr plain = std::make_shared<Material>("Unlit");
};

TEST_F(CameraTest, ScreenAndWorldConversionsRoundTrip) {
    // Ten units ahead, 90 degrees show 10 units up and, at 2 to 1, 20 to the right.
    ExpectNear(camera->WorldToViewport({0, 0, 0}), {0.5f, 0.5f, 10});
    // At depth 10 the view reaches 20 to the right and 10 up. So x = 10 is viewport 0.75, or pixel
    // 75 of 100, and y = 5 is 0.75, or pixel 37.5 of 50.
    ExpectNear(camera->WorldToScreen({10, 5, 0}), {75, 37.5f, 10});
    ExpectNear(camera->ScreenToWorld({75, 37.5f, 10}), {10, 5, 0});
    const Ray ray = camera->ScreenRay({75, 37.5f});
    // The ray starts on the near plane, not at the camera, so the distance to travel is measured
    // from its origin.
    ExpectNear(ray.At(Distance(ray.origin, {10, 5, 0})), {10, 5, 0});

    camera->Object()->SetEuler({0, 90, 0});  // now +x is ahead and +z to the left
    // The camera still stands at z = -10, so the point is 10 ahead and 10 to the left: 0.5 - 10 /
    // 40 = 0.25.
    ExpectNear(camera->WorldToViewport({10, 0, 0}), {0.25f, 0.5f, 10});

    camera->orthographic = true;
    camera->size = 5;
    // Half the height is 5, so half the width is 10. The point lies 5 to the right, at 0.75 of the
    // width, whatever its depth.
    ExpectNear(camera->WorldToScreen({10, 0, -15}), {75, 25, 10});
    // Depth 10 less the near distance of 1 leaves 9 along the ray.
    ExpectNear(camera->ScreenRay({75, 25}).At(9), {10, 0, -15});
}

TEST_F(CameraTest, ObliqueNearPlaneClips) {
    // The plane is given in camera space, as a normal and an offset: a point is kept where y + 1
    // is not negative.
    const Matrix cut =
        WithObliqueNearPlane(camera->Projection(), {0, 1, 0, 1});  // keeps what lies above y = -1
    const auto depth = [&](Vector3 point) {
        const Vector4 projected = cut * Vector4(point, 1);
        return projected.z / projected.w;
    };
    // A depth of -1 after the division by w is the near limit of clip space, so points on the
    // plane land on it and points below it fall outside.
    EXPECT_NEAR(depth({3, -1, 10}), -1, 1e-4f);
    EXPECT_LT(depth({3, -2, 10}), -1);
    EXPECT_GT(depth({3, 0, 10}), -1);
}

TEST_F(CameraTest, CullingMaskAndBackFaceCulling) {
    EXPECT_EQ(Seen(), black);
    MeshRenderer* square = AddSquare(red, {0, 0, 0});
    EXPECT_EQ(Seen(), red);
    AddSquare(green, {0, 0, 5});  // hidden behind the other
    EXPECT_EQ(Seen(), red);
    square->Object()->SetLayer(7);
    // Clears only bit 7, so the red square vanishes and the green one on the default layer shows
    // through.
    camera->layers = ~(1u << 7);
    EXPECT_EQ(Seen(), green);
    camera->layers = 1u << 7;
    // Now its back is towards the camera, and the mask leaves out the green square behind it.
    square->Object()->SetEuler({0, 180, 0});
    EXPECT_EQ(Seen(), black);
    camera->windingFlipped = true;
    EXPECT_EQ(Seen(), red);
    // The negative scale reverses the winding, and DrawList toggles the flip for such an object,
    // so the result stays the same even with the camera's own flip.
    square->Object()->SetLocalScale({-1, 1, 1});  // mirroring keeps the front face
    EXPECT_EQ(Seen(), red);
}

TEST_F(CameraTest, MirroredViewFlipsWinding) {
    camera->Object()->SetPosition({0, 10, -10});
    camera->Object()->SetEuler({45, 0, 0});  // looks at the origin
    AddSquare(red, {0, 2, 2})->Object()->SetEuler({-90, 0, 0});
    // Mirrored, this square appears at y = 3, nearer to the camera than the red one at y = -2.
    // Only the clip plane at the ground keeps it from covering the red one.
    AddSquare(blue, {0, -3, -3})->Object()->SetEuler({-90, 0, 0});
    EXPECT_EQ(Seen(), black);  // both fronts look down

    // Mirrors the world at y = 0 before the ordinary view is applied, as a reflection in the
    // ground would.
    const Matrix toCamera = camera->WorldToCamera() * TransformMatrix({0, 0, 0}, NoRotation, {1, -1, 1});
    const Vector3 up = toCamera * Vector4(0, 1, 0, 0);
    const Vector3 ground = toCamera * Vector4(0, 0, 0, 1);
    // Expresses the ground in camera space: its normal, and an offset that makes the plane pass
    // through the transformed origin. What lies below y = 0 in the world is cut away.
    camera->SetProjection(WithObliqueNearPlane(camera->Projection(), Vector4(up, -glm::dot(up, ground))));
    camera->SetWorldToCamera(toCamera);
    // One mirrored axis reverses the winding of the whole view; without the flip the fronts would
    // be culled as backs.
    camera->windingFlipped = true;
    EXPECT_EQ(Seen(), red);
}

TEST_F(CameraTest, EqualMeshesAreInstancedUnlessTheyHaveOwnUniforms) {
    const MeshPtr mesh = AddSquare(red, {0, 0, 0})->GetMesh();
    for (int i = 1; i < 5; ++i) AddSquare(red, {float(i), 0, 0})->SetMesh(mesh);
    AddSquare(red, {500, 0, 0})->SetMesh(mesh);  // culled
    // Drops what was counted so far, so that the next counts cover this render alone.
    TakeDrawStats();
    camera->Render();
    DrawStats counts = TakeDrawStats();
    EXPECT_EQ(counts.calls, 1);
    // Five squares of two triangles each; the one at x = 500 is outside the view.
    EXPECT_EQ(counts.triangles, 10);

    MeshRenderer* blueOne = AddSquare(red, {0, 0, -1});
    blueOne->SetMesh(mesh);
    blueOne->OwnUniforms().SetColor(MainColor, {0, 0, 1, 1});
    EXPECT_EQ(Seen(), black);  // red vertices in blue light
    // One call for the five plain squares and one for this square, since an object with its own
    // uniforms cannot join a batch.
    EXPECT_EQ(TakeDrawStats().calls, 2);
}

TEST_F(CameraTest, ReplacementShaderDrawsTaggedMaterials) {
    AddSquare(red, {0, 0, 0});
    MeshRenderer* tagged = AddSquare(green, {0, 0, 5});
    // Tags a private copy of the material; the red square keeps the shared one, which has no such
    // tag.
    tagged->OwnMaterial().SetTag("XRay", "Bones");
    camera->SetReplacement(
        std::make_shared<Shader>("Test",
                                 "@pass\n@tag XRay Skin\n@vertex\nvoid main() {}\n@fragment\n"
                                 "void main() { fragColor = vec4(1); }\n"
                                 "@pass\n@tag XRay Bones\n@vertex\n"
                                 "void main() { gl_Position = ToClip(ToWorld(position)); }\n"
                                 "@fragment\nvoid main() { fragColor = vec4(0, 0, 1, 1); }"),
        "XRay");
    // The red square is nearer but has no matching pass, so it is skipped and does not hide the
    // blue one. The first pass has another value for the tag and is not chosen.
    EXPECT_EQ(Seen(), blue);
    tagged->SetEnabled(false);
    EXPECT_EQ(Seen(), black);
    camera->ResetReplacement();
    EXPECT_EQ(Seen(), red);
}

TEST_F(CameraTest, TransparentQueueSortsByOrderThenDepth) {
    const auto glass = std::make_shared<Material>(
        std::make_shared<Shader>("Glass",
                                 "@queue transparent\n@blend alpha\n@depth test\n@vertex\nout vec4 tint;\n"
                                 "void main() { tint = color; gl_Position = ToClip(ToWorld(position)); }\n"
                                 "@fragment\nin vec4 tint;\nvoid main() { fragColor = tint; }"));
    MeshRenderer* far = AddSquare(green, {0, 0, 5});
    AddSquare(red, {0, 0, 0})->SetSharedMaterial(glass);
    far->SetSharedMaterial(glass);
    // Although added first, the far square would also be drawn first by depth; the near one then
    // covers it, as both are fully opaque in alpha.
    EXPECT_EQ(Seen(), red);
    // A higher order outranks depth, so the far square is drawn last. It can cover the near one
    // only because the glass tests depth without writing it.
    far->SetSortingOrder(1);
    EXPECT_EQ(Seen(), green);
}

TEST_F(CameraTest, CamerasRenderInOrderWithCallbacks) {
    std::string order;
    auto* second = world.Make("Second")->Add<Camera>();
    second->order = 5;
    const auto name = [&](Camera& it) { return &it == camera ? "first" : "second"; };
    auto& renderer = world.Single<Renderer>();
    renderer.BeforeCamera.Add(camera, [&](Camera& it) { order += std::string(name(it)) + " "; });
    renderer.AfterCamera.Add(camera, [&](Camera& it) { order += std::string("/") + name(it) + " "; });
    renderer.Overlay.Add(camera, [&] { order += "interface"; });
    auto grab = std::make_shared<CommandBuffer>(CommandBuffer{"Grab", {[&](Camera&) { order += "grab "; }}});
    camera->afterTransparent.push_back(grab);
    world.Frame(0.02);
    // The buffer's step runs inside the first camera's render, between its two callbacks. The
    // second camera has no buffer, and the overlay runs once, after both.
    EXPECT_EQ(order, "first grab /first second /second interface");
}

TEST_F(CameraTest, FlatShadingWithSunPointLightAndFog) {
    const Model model =
        ModelReader::Read("test",
                          "mesh shapes\nbox 0 -3 2 30 0.5 30 #8a8a70\ntube 7\n"
                          "ring -3 -2.8 0 2 2 #a05030\nring -3 0 0 2 2 #d0a060\nring -3 3 0 0 0 #ffffff\n"
                          "tube 5\nring 3 -2.8 2 1 1 #405060\nring 3 2 2 1.5 1.5 #60708000\n");
    auto* shapes = world.Make("Shapes")->Add<MeshRenderer>();
    shapes->SetMesh(model.meshes.at("shapes"));
    shapes->SetSharedMaterial(std::make_shared<Material>("Vornk/Surface"));
    auto* sun = world.Make("Sun")->Add<Light>();
    sun->Object()->SetEuler({50, 40, 0});
    auto* lamp = world.Make("Lamp")->Add<Light>();
    lamp->type = Light::Type::Point;
    lamp->color = {1, 0.5f, 0.1f, 1};
    lamp->intensity = 2;
    lamp->Object()->SetPosition({0, -1.5f, -2});
    for (const char* keyword : {"HIGH", "FOG"}) SetGlobalKeyword(keyword, true);
    GlobalUniforms().SetFloat("_FogParamZ", -0.08f);
    GlobalUniforms().SetFloat("_FogParamW", 1.8f);
    camera->background = {0.6f, 0.65f, 0.7f, 1};
    camera->Object()->SetPosition({0, 4, -11});
    camera->Object()->SetEuler({22, 0, 0});
    camera->fieldOfView = 50;
    // Seen expects a 100 x 50 target, so this test renders and reads the larger picture itself.
    camera->target = std::make_shared<RenderTexture>(240, 135);
    camera->Render();
    SetRenderTarget(camera->target.get());
    const Bitmap picture = ReadPixels();
    // Global keywords do not belong to this world and would change the shaders of later tests.
    for (const char* keyword : {"HIGH", "FOG"}) SetGlobalKeyword(keyword, false);
    EXPECT_TRUE(test::LooksLike(picture, "lit_shapes"));
}

TEST_F(CameraTest, TexturedSurfaceUsesBakedLight) {
    const TexturePtr flag = [] {
        // The temporary content exists until the lambda returns, so the texture is loaded while
        // its file is still there.
        const test::TempContent content;
        content.Write("flag.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="64" height="64">
            <rect width="64" height="64" fill="#00ff00"/><rect width="32" height="64" fill="#ff0000"/></svg>)");
        return Texture::Load("flag.svg");
    }();
    const Model model = ModelReader::Read("test", "mesh wall\nbox 0 0 0 40 40 1 #ffffff\nuv front\n");
    MeshData data = model.meshes.at("wall")->Data();
    // Baked light is stored per vertex, so it needs as many entries as there are positions.
    data.light.assign(data.positions.size(), Color{1, 1, 1, 1});
    auto* wall = world.Make("Wall")->Add<MeshRenderer>();
    wall->Object()->SetEuler({0, 180, 0});  // its front to the camera
    wall->Object()->SetPosition({5, 0, 0});
    wall->SetMesh(std::make_shared<Mesh>(std::move(data)));
    wall->SetSharedMaterial(std::make_shared<Material>("Vornk/Surface"));
    wall->OwnMaterial().EnableKeyword("TEXTURED");
    wall->OwnMaterial().SetTexture(MainTexture, flag);
    world.Single<Renderer>().ambient = black;
    // No lamp and no ambient light: the white baked light has no effect until its keyword is on.
    EXPECT_EQ(Seen(), black);
    wall->OwnMaterial().EnableKeyword("BAKED");
    EXPECT_EQ(Seen(), red);  // the left half of the texture
    // The centre ray now meets the wall 5 units right of its middle instead of 5 left, in the
    // green half.
    wall->Object()->SetPosition({-5, 0, 0});
    EXPECT_EQ(Seen(), green);
}

TEST_F(CameraTest, LineFacesTheCameraWithItsGradient) {
    auto* line = world.Make("Line")->Add<LineRenderer>();
    line->SetSharedMaterial(std::make_shared<Material>("Vornk/UnlitAlphaVertexColor"));
    line->SetPointCount(3);
    line->SetPoint(0, {-10, 0, 0});
    line->SetPoint(1, {0, 0, 0});
    line->SetPoint(2, {10, 0, 0});
    line->startWidth = line->endWidth = 2;
    line->gradient.colors = {green, red, blue};
    EXPECT_GT(Seen().r, 0.9f);
    camera->Object()->SetPosition({0, 10, 0});  // equally wide from above
    camera->Object()->SetEuler({90, 0, 0});
    EXPECT_GT(Seen().r, 0.9f);
    line->colorSteps = {0.2f, 0.4f, 1};
    // The middle of the line, at 0.5, is past the second step at 0.4, so it takes the third
    // colour.
    EXPECT_GT(Seen().b, 0.9f);
    // Seen from above, the line now bends away from the centre.
    line->SetPoint(1, {0, 0, 5});
    EXPECT_EQ(Seen(), black);
}

TEST_F(CameraTest, ParticlesEmitWhilePlayingThenExpire) {
    auto* sparks = world.Make("Sparks")->Add<ParticleSystem>();
    sparks->SetSharedMaterial(std::make_shared<Material>("Vornk/Particle"));
    sparks->settings.rate = 100;
    sparks->settings.speed = {0, 0};
    sparks->settings.size = {2, 2};
    sparks->settings.lifetime = {0.5f, 0.5f};
    for (int i = 0; i < 4; ++i) world.Frame(0.1);
    // 0.4 seconds at 100 a second make 40, and with a lifetime of 0.5 none has expired yet.
    EXPECT_NEAR(sparks->Count(), 40, 2);
    EXPECT_GT(Seen().g, 0.9f);
    sparks->Stop();
    // 0.6 seconds outlast the lifetime of the last particle emitted.
    for (int i = 0; i < 6; ++i) world.Frame(0.1);
    EXPECT_EQ(sparks->Count(), 0);
    // Settings not named here go back to their defaults, so only the burst of 7 emits.
    sparks->settings = {.duration = 0.1f, .looping = false, .rate = 0, .burst = 7};
    sparks->Play();
    for (int i = 0; i < 3; ++i) world.Frame(0.1);
    EXPECT_EQ(sparks->Count(), 7);
    EXPECT_FALSE(sparks->IsPlaying());
    sparks->Object()->SetActive(false);  // back to the pool, and taken again
    EXPECT_EQ(sparks->Count(), 0);
    // Activation starts the system again without a call to Play, which gives a new burst of 7.
    sparks->Object()->SetActive(true);
    sparks->settings.gravity = 10;
    for (int i = 0; i < 3; ++i) world.Frame(0.1);
    EXPECT_EQ(sparks->Count(), 7);
    // Free fall from rest at 10 covers 0.45 in 0.3 seconds, so the limit leaves room for coarse
    // steps.
    EXPECT_LT(sparks->WorldBounds().Center().y, -0.2f) << "they fall";
}

TEST_F(CameraTest, CombineMeshesKeepsWorldPositions) {
    MeshRenderer* group = AddSquare(red, {3, 0, 0});
    // The group has a material but no mesh; it receives the combined one.
    group->SetMesh(nullptr);
    group->Object()->SetEuler({0, 180, 0});
    MeshRenderer* part = AddSquare(red, {0, 0, 0});
    MeshRenderer* left = AddSquare(blue, {0, 0, 0});
    part->Object()->SetParent(group->Object());
    left->Object()->SetParent(group->Object());
    left->Object()->SetTag("IgnoreMeshCombine");
    CombineMeshes(*group->Object(), false);
    EXPECT_FALSE(part->IsEnabled());
    EXPECT_TRUE(left->IsEnabled());
    // Both squares lie in the same place, so the blue one must go before the red can be checked.
    left->SetEnabled(false);
    EXPECT_EQ(Seen(), red);
    const Box bounds = group->WorldBounds();
    // The group's own offset and turn must be taken out of the combined vertices; otherwise x from
    // -3 to 3 would become 0 to 6.
    ExpectNear(bounds.min, {-3, -3, 0});
    ExpectNear(bounds.max, {3, 3, 0});
}

TEST_F(CameraTest, TrailCoversTheSweptAreaUntilItHasFaded) {
    auto* trail = world.Make("Axe")->Add<TrailRenderer>();
    trail->SetSharedMaterial(std::make_shared<Material>("Vornk/UnlitAlphaVertexColor"));
    trail->base = {0, -6, 0};
    trail->lifetime = 10;
    const auto swingTo = [&](float x) {
        trail->Object()->SetPosition({x, 0, 0});
        world.Frame(0.1);
        return Seen().r;
    };
    swingTo(-3);
    // Movement before Activate leaves no trail.
    EXPECT_EQ(swingTo(3), 0);
    trail->Activate();
    swingTo(-3);
    const float full = swingTo(3);
    EXPECT_GT(full, 0.3f);
    trail->StopSmoothly(0.19f);
    // The object rests at x = 3, so only time passes: 0.1 of the 0.19 seconds, about half the
    // fade. The next frame passes its end.
    EXPECT_NEAR(swingTo(3), full / 2, 0.04f);
    EXPECT_EQ(swingTo(3), 0);
    EXPECT_FALSE(trail->IsActive());
}

TEST_F(CameraTest, PointLightsOutsideTheViewLeaveRoomForThoseInIt) {
    AddSquare({}, {0, 0, 0}, 1)->SetSharedMaterial(std::make_shared<Material>("Vornk/Surface"));
    world.Single<Renderer>().ambient = black;
    const auto addLamp = [&](Vector3 position) {
        auto* lamp = world.Make("Lamp")->Add<Light>();
        lamp->type = Light::Type::Point;
        lamp->range = 4;
        lamp->Object()->SetPosition(position);
    };
    // Behind the camera at z = -10, and with a range of 4 they reach no farther than z = -26. They
    // must not use up the places for point lights.
    for (int i = 0; i < 20; ++i) addLamp({0, 0, -30});
    EXPECT_EQ(Seen(), black);
    EXPECT_FALSE(IsGlobalKeyword("POINT_LIGHTS"));
    // About 1.4 from the square's centre, well within its range.
    addLamp({1, 0, -1});
    EXPECT_GT(Seen().r, 0.1f);
}

}  // namespace
}  // namespace platform
