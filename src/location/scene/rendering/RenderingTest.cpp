/*
 * Renders small scenes through the fixture's camera and checks pixels, global uniforms and
 * component state. The fixture supplies the world, the view with its camera, the sun system and
 * the shadow component; tests add boxes and choose the hour or quality. Many expectations compare
 * two pixels or two runs instead of fixed colours, so they hold across drivers. Where a resource
 * must be freed, the test keeps only a weak pointer to it.
 */
#include "location/scene/rendering/RenderingTest.h"

#include "location/scene/rendering/FoliageController.h"
#include "location/scene/rendering/MapFogOfWar.h"
#include "location/scene/rendering/QualitySetter.h"
#include "location/scene/rendering/SunLightSwitch.h"
#include "location/scene/rendering/effects/CommandBufferPixelate.h"
#include "location/scene/rendering/effects/MaterialEffects.h"
#include "platform/render/scene/LineRenderer.h"
#include "platform/render/scene/ParticleSystem.h"
#include "platform/scene/Layers.h"

#include <epoxy/gl.h>

namespace game {
namespace {

using test::RenderingTest;
using Dimension = MobileShadow::Dimension;

TEST_F(RenderingTest, LightFollowsTheHour) {
    // Each period has its own red value, so an expected red shows which two periods are blended:
    // at 7.5 it is 0.15, halfway from morning to day, and at 17.25 it is 0.45, a quarter of the
    // way from evening to darkest night.
    sun->Morning = {{0.1f}, {0.1f}};
    sun->Day = {{0.2f}, {0.2f}};
    sun->Evening = {{0.4f}, {0.4f}};
    sun->DarkestNight = {{0.6f}, {0.6f}};
    sun->Night = {{1}, {1}};
    const struct {
        float hour, red, pointLight, opacity;
    } cases[] = {
        {2, 1, 0.5f, 1},  {5.25f, 1, 0.5f, 0.75f}, {6.5f, 0.55f, 0.25f, 0.5f},     {7.5f, 0.15f, 0, 1},
        {12, 0.2f, 0, 1}, {16.5f, 0.3f, 0, 1},     {17.25f, 0.45f, 0.375f, 0.75f}, {19, 0.8f, 1, 0.5f},
        {20, 1, 0.5f, 1}, {24, 1, 0.5f, 1}};
    for (const auto& it : cases) {
        SCOPED_TRACE(it.hour);
        sun->UpdateLightColor(it.hour);
        EXPECT_FLOAT_EQ(shadow->SunLight->color.r, it.red);
        EXPECT_FLOAT_EQ(world.Single<Renderer>().ambient.r, it.red);
        EXPECT_FLOAT_EQ(sun->PointLight->intensity, it.pointLight);
        EXPECT_EQ(sun->PointLight->IsEnabled(), it.pointLight > 0);
        EXPECT_FLOAT_EQ(shadow->ShadowOpacity, it.opacity);
        // Of the hours listed, 5.25 is the one at which shadows leave the sun's own direction.
        EXPECT_EQ(shadow->OverrideRotation, it.hour == 5.25f);
    }
}

TEST_F(RenderingTest, LocationFollowsTheQualityUntilDisposed) {
    sun->FogDistance = {25, 35};
    sun->Init(*root);
    EXPECT_EQ(shadow->TextureSize, Dimension::x512);
    sun->SetFogDistanceScale(2);
    // The scale applies to both distances: 25 and 35 become 50 and 70, so Z is -1 / 20 and W is 70
    // / 20.
    EXPECT_FLOAT_EQ(GlobalUniforms().GetFloat("_FogParamZ"), -0.05f);
    EXPECT_FLOAT_EQ(GlobalUniforms().GetFloat("_FogParamW"), 3.5f);

    root->QualityChanged.SetItem(&GraphicsQuality::Ultra);
    EXPECT_TRUE(shadow->SoftShadow && IsGlobalKeyword("ULTRA") && IsGlobalKeyword("FOG"));
    root->QualityChanged.SetItem(&GraphicsQuality::Low);
    // Asking for fog at Low must leave the keyword off.
    sun->SetFogEnabled(true);
    EXPECT_FALSE(shadow->SoftShadow || IsGlobalKeyword("HIGH") || IsGlobalKeyword("FOG"));
    EXPECT_EQ(SunLightSystem::UpdateLightSpeed, 2);

    // The listener has to cope with an empty selection. After Dispose, choosing Ultra must change
    // nothing, so the size is still the 256 set at Low.
    root->QualityChanged.SetItem(nullptr);
    sun->Dispose();
    root->QualityChanged.SetItem(&GraphicsQuality::Ultra);
    EXPECT_EQ(shadow->TextureSize, Dimension::x256);
}

TEST_F(RenderingTest, ChangingQualityShowsInTheNextFrameAndLeaksNothing) {
    sun->Init(*root);
    view->FindBelow<ReflectionController>()->Init(*root);
    AddBox({0, 1, 0}, "2 2 2");
    AddBox({0, -0.5f, 0}, "40 1 40");
    // Returns the width of the shadow map after a single render, which proves that a new quality
    // takes effect in that very frame.
    const auto renderAt = [&](const GraphicsQuality& quality) {
        root->QualityChanged.SetItem(&quality);
        camera->Render();
        Frame();  // frees the scene objects destroyed by the change
        return GlobalUniforms().GetTexture("_LightMapDynamic")->Width();
    };
    const auto countLiveObjects = [&] {
        // GL names are small integers; a fresh one bounds those that a driver hands out in sequence.
        GLuint newest = 0;
        glGenTextures(1, &newest);
        glDeleteTextures(1, &newest);
        size_t count = world.All<Camera>().size();
        // The margin of 4096 allows for kinds of objects whose names run ahead of the texture
        // names. The glIs functions return 0 or 1, so the sum counts live objects.
        for (GLuint name = 1; name < newest + 4096; ++name) {
            count += glIsTexture(name) + glIsFramebuffer(name) + glIsRenderbuffer(name) + glIsBuffer(name) +
                     glIsProgram(name);
        }
        return count;
    };

    std::vector<size_t> live;
    for (int round = 0; round < 3; ++round) {
        EXPECT_EQ(renderAt(GraphicsQuality::Ultra), 1024);
        EXPECT_EQ(renderAt(GraphicsQuality::High), 512);
        EXPECT_EQ(renderAt(GraphicsQuality::Low), 256);
        // Counted at Low in each round, so equal states are compared. Each round passes through
        // Ultra and High, which creates the reflection and releases it again.
        live.push_back(countLiveObjects());
    }
    EXPECT_EQ(live[2], live[0]) << "the first round compiles the shaders; later ones must add nothing";
}

TEST_F(RenderingTest, GlobalMapQualityLeavesFogToItsSwitch) {
    auto* setter = view->Add<QualitySetterGlobalMap>();
    setter->MobileShadow = shadow;
    setter->Clouds = world.Make("Clouds");
    setter->Init(*root);
    // The global map uses twice the shadow size of a location: 1024 against 512 at High, and 512
    // against 256 at Low.
    EXPECT_EQ(shadow->TextureSize, Dimension::x1024);
    EXPECT_EQ(GlobalUniforms().GetFloat("_GMFogFarDistance"), 50);
    // Init sets the fog distances but not the keyword, which waits for SetEnableFog.
    EXPECT_FALSE(IsGlobalKeyword("FOG"));
    setter->SetEnableFog(true);

    root->QualityChanged.SetItem(&GraphicsQuality::Low);
    EXPECT_EQ(shadow->TextureSize, Dimension::x512);
    EXPECT_FALSE(setter->Clouds->IsActive() || IsGlobalKeyword("HIGH"));
    // The fog was switched on before Low was chosen, and QualitySet does not touch the keyword.
    EXPECT_TRUE(IsGlobalKeyword("FOG"));
}

TEST_F(RenderingTest, XRayShowsThePlayerOnlyWhereHidden) {
    SetHour(12);
    sun->Init(*root);
    const Vector3 center(0, 0.5f, 0);
    MeshRenderer* body = AddBox(center, "0.5 0.5 0.5");
    body->Object()->SetLayer(LayerByName("ShadowCasterDynamic"));
    // Reads the same pixel with and without the tag, so a difference can come only from the X-ray
    // effect.
    const auto redWithTag = [&](const char* tag) {
        body->OwnMaterial().SetTag("XRay", tag);
        return RedAt(center);
    };
    // With nothing in front of the body, the tag must not change the picture.
    EXPECT_EQ(redWithTag("Player"), redWithTag(""));

    // Sits 15% of the way from the body to the camera and so hides it. Being black, it leaves the
    // red of the effect easy to see.
    MeshRenderer* cover = AddBox(Lerp(center, camera->Object()->Position(), 0.15f), "2 2 2");
    cover->OwnMaterial().SetColor(MainColor, {0, 0, 0, 1});
    EXPECT_GT(redWithTag("Player"), redWithTag("") + 50);
    cover->OwnMaterial().stencil = 1;
    EXPECT_EQ(redWithTag("Player"), redWithTag("")) << "a held tool is no cover";
}

TEST_F(RenderingTest, LampsBurnFromDuskToDawn) {
    SetHour(12);
    auto* lamp = Template::Make(world, "rendering/NightLamp")->Find<Light>();
    // Both limits count as day: at exactly 17.5 and 6.5 the lamp is off, and 0.02 hours into the
    // night it is on.
    const std::pair<double, bool> cases[] = {{17.5, false}, {17.52, true}, {6.48, true}, {6.5, false}};
    for (const auto& [hour, on] : cases) {
        SetHour(hour);
        Frames(2);
        EXPECT_EQ(lamp->IsEnabled(), on) << hour;
    }
}

TEST_F(RenderingTest, CasterDarkensTheGroundAlongTheSunAtEveryQuality) {
    SetHour(12);
    sun->Init(*root);
    // Centred at -0.5 with a height of 1, so its upper face is the ground at height 0.
    AddBox({0, -0.5f, 0}, "40 1 40");
    const Vector3 direction = shadow->SunLight->Object()->Forward();
    // Puts the caster at height 4 on the light ray through the origin, so its shadow falls there.
    // With a direction.y of -0.8 the factor is -5, which is five units back towards the sun.
    const Vector3 caster = direction * (4 / direction.y);
    AddBox(caster, "1.5 0.2 1.5");
    for (const GraphicsQuality* quality :
         {&GraphicsQuality::Low, &GraphicsQuality::High, &GraphicsQuality::Ultra}) {
        root->QualityChanged.SetItem(quality);
        // Lies outside the shadow of the 1.5 unit wide caster and serves as the reference for lit
        // ground.
        const int lit = RedAt({3, 0, -3});
        EXPECT_LT(RedAt({0, 0, 0}), lit - 80);
        // The point is the caster's upper face, half its thickness above the centre. It must be as
        // bright as the open ground, or the caster is shadowing itself.
        EXPECT_NEAR(RedAt(caster + Vector3(0, 0.1f, 0)), lit, 10) << "shadow acne";
        EXPECT_EQ(GlobalUniforms().GetTexture("_LightMapDynamic")->Width(), 256 << quality->Level);
    }
    // A weak pointer, so that the test does not keep the map alive itself.
    const std::weak_ptr<Texture> map = GlobalUniforms().GetTexture("_LightMapDynamic");
    shadow->SetEnabled(false);
    EXPECT_TRUE(map.expired());
    EXPECT_EQ(world.Find("_Shadow Camera"), nullptr);
    EXPECT_EQ(RedAt({0, 0, 0}), RedAt({3, 0, -3}));
}

TEST_F(RenderingTest, ShadowCameraMovesInWholeTexels) {
    camera->Render();
    const SceneObject& eye = *world.Find("_Shadow Camera");
    int jumps = 0;
    for (int step = 0; step < 20; ++step) {  // 0.1 units in all; a texel is about 0.06
        const Vector3 before = eye.Position();
        // Moves along the shadow camera's own right axis, so the whole motion lies in one snapped
        // direction.
        view->SetPosition(view->Position() + eye.Right() * 0.005f);
        camera->Render();
        jumps += eye.Position() != before;
    }
    // 0.1 units are about 1.6 texels, so one or two borders are crossed, depending on where the
    // first position lies within its texel. Without snapping, the camera would move at each of the
    // 20 steps.
    EXPECT_THAT(jumps, testing::AnyOf(1, 2));
}

TEST_F(RenderingTest, ReflectionMirrorsTheSceneOnlyAtUltra) {
    // At 22 the sky has the plain night colour, whose red is 203.
    SetHour(22);
    AddBox({0, 3, 0}, "1 1 1")->OwnMaterial().SetColor(MainColor, {0, 1, 0, 1});
    AddBox({0, -0.5f, 0}, "40 1 40");
    auto* reflection = view->FindBelow<ReflectionController>();
    reflection->Init(*root);
    root->QualityChanged.SetItem(&GraphicsQuality::Ultra);
    const Color ambient = world.Single<Renderer>().ambient;
    camera->Render();
    // The mirror pass swaps the ambient colour for its own; the scene's value must be back
    // afterwards.
    EXPECT_EQ(world.Single<Renderer>().ambient, ambient);

    const std::weak_ptr<Texture> texture = GlobalUniforms().GetTexture("_ReflectionTex");
    const Bitmap mirror = PixelsOf(texture.lock());
    EXPECT_EQ(mirror.width, 160);
    // The box at height 3 is mirrored at 0.07 and appears at -2.86. Halving the screen position
    // fits the half-size texture. The box is pure green, so its red is 0 where the sky would give
    // 203.
    const Vector3 image = camera->WorldToScreen({0, -2.86f, 0}) / 2.0f;
    EXPECT_EQ(*mirror.At(static_cast<int>(image.x), static_cast<int>(image.y)), 0);
    EXPECT_EQ(*mirror.At(5, 5), 203) << "the night sky, with the ground clipped away";

    root->QualityChanged.SetItem(&GraphicsQuality::High);
    // Releasing happens in the next render, not at the change of quality, hence this call before
    // the checks.
    camera->Render();
    EXPECT_TRUE(texture.expired());
    EXPECT_FALSE(reflection->ReflectionCamera);
}

TEST_F(RenderingTest, FogOfWarMaskShowsItsLayersWhereItsMatrixPoints) {
    MeshRenderer* revealed = AddBox({4, 0, 0}, "2 0.1 2");
    revealed->Object()->SetLayer(20);
    // Stays on its default layer, so it must be missing from the mask.
    AddBox({-4, 0, 0}, "2 0.1 2");
    auto* fog = view->Add<MapFogOfWar>();
    fog->ViewCamera = camera;
    fog->FogOfWarLayers = 1u << 20;
    // The component was added before it had a view camera, so Init returned early. Enabling it
    // again creates the fog camera now; otherwise the render below would only create it and draw
    // no mask.
    fog->SetEnabled(false);
    fog->SetEnabled(true);
    camera->Render();

    const Bitmap mask = PixelsOf(GlobalUniforms().GetTexture("_GlobalMapMaskUndistort"));
    ASSERT_EQ(mask.width, 80);
    const Matrix toMask = std::get<Matrix>(*GlobalUniforms().Find(ShaderName("_GlobalMapFogMatrix").Id()));
    const auto maskAt = [&](float x) {
        // The projection is a perspective one, so the division by w is needed before scaling to
        // the 80 by 45 mask.
        const Vector4 uv = toMask * Vector4(x, 0, 0, 1);
        return *mask.At(static_cast<int>(uv.x / uv.w * 80), static_cast<int>(uv.y / uv.w * 45));
    };
    EXPECT_GT(maskAt(4), 0);
    EXPECT_EQ(maskAt(-4), 0);
}

TEST_F(RenderingTest, WindAdvancesItsPhasesAndEasesItsFrequency) {
    const auto timeFrequency = [] { return GlobalUniforms().GetVector("_TimeFrequency"); };
    EXPECT_FLOAT_EQ(timeFrequency().x, 0.01f);
    EXPECT_FLOAT_EQ(timeFrequency().z, 0.75f);
    auto* wind = view->Find<FoliageController>();
    while (timeFrequency().x < 0.515f) wind->OnFixedStep();  // the sine is about 0.5
    EXPECT_NEAR(GlobalUniforms().GetVector("_GrassWind").x, 0.85f * 1.2254f, 0.005f);
    wind->WindFrequency = 1;
    wind->OnFixedStep();
    wind->OnFixedStep();
    // The starting value 0.75 is (0.25 * 4 + 1) * 0.375. Here 0.3 replaces 0.25, so after two
    // steps the published value shows one change of 0.05, although the target is 1.
    EXPECT_FLOAT_EQ(timeFrequency().z, (0.3f * 4 + 1) * 0.375f);
}

TEST(PixelateTest, CensorRectSnapsToTheCoarseGrid) {
    // The cells are 16 pixels wide here: 1920 / 16 is 120, and 1080 / 16 is 67.5, rounded down.
    EXPECT_EQ(CommandBufferPixelate::GridSize({1920, 1080}), Vector2(120, 67));
    EXPECT_EQ(CommandBufferPixelate::CensorRect({1920, 1080}, {100, 100}), (Rect{48, 64, 80, 49}));
    // An empty side still gets one cell.
    EXPECT_EQ(CommandBufferPixelate::GridSize({0, 40}), Vector2(1, 40));
}

TEST_F(RenderingTest, PixelateHidesDetailAndRemovesItsCapture) {
    camera->target = std::make_shared<RenderTexture>(640, 640);
    camera->background = {0, 0, 0, 1};
    MeshRenderer* detail = AddBox({0, 0, 0}, "0.06 0.06 0.06");
    auto* pixelate = view->Add<CommandBufferPixelate>();
    pixelate->GenTransform = detail->Object();
    pixelate->GameCamera = camera;
    pixelate->Material = Material::Load("effects/pixelate");
    pixelate->QualitySet(&GraphicsQuality::High);
    // Checks that the tiny box is visible without the effect, so that the 0 further down means it
    // was hidden.
    EXPECT_GT(RedAt({0, 0, 0}), 0);
    pixelate->SetEnabled(true);
    EXPECT_EQ(RedAt({0, 0, 0}), 0);
    pixelate->Dispose();
    // The effect hooks into the camera's list, so leaving an entry behind would keep it running
    // after Dispose.
    EXPECT_TRUE(camera->afterTransparent.empty());
}

TEST_F(RenderingTest, FaderReversesFromItsCurrentAlpha) {
    SceneObject* group = world.Make("Group");
    MeshRenderer* child = AddBox({0, 0, 0}, "1 1 1");
    child->Object()->SetParent(group);
    auto* fader = group->Add<MaterialColorFader>();
    EXPECT_FALSE(child->IsEnabled());
    fader->ShowTrue();
    Frames(3);
    // Alpha changes by 0.15 per frame: three frames up give 0.45 and one frame down gives 0.3,
    // with no jump to full at the reversal. Two more frames reach 0, after which the renderer is
    // disabled.
    EXPECT_FLOAT_EQ(child->OwnMaterial().GetColor(MainColor).a, 0.45f);
    fader->ShowFalse();
    Frame();
    EXPECT_FLOAT_EQ(child->OwnMaterial().GetColor(MainColor).a, 0.3f);
    Frames(3);
    EXPECT_FALSE(child->IsEnabled());
}

TEST_F(RenderingTest, StreamerGrowsHoldsAndShrinks) {
    const test::TempContent content;
    content.Write(
        "templates/Streamer.json",
        R"({"LineRenderer": {}, "ShiftingEffectLine": {"lineRenderer": ".", "particleSystem": "Tip"},
        "children": [{"name": "Tip", "ParticleSystem": {}}]})");
    const SceneObject* streamer = Template::Make(world, "Streamer");
    // Held by reference, so the later checks see the points as they change from frame to frame.
    const auto& points = streamer->Find<LineRenderer>()->Points();
    Frames(9);
    EXPECT_EQ(points.size(), 12u);
    EXPECT_NEAR(streamer->FindChild("Tip")->Position().y, 200, 0.01f);
    Frames(10);
    // Fully shrunk, the line keeps two points that coincide at the origin instead of becoming
    // empty.
    EXPECT_THAT(points, testing::ElementsAre(Vector3(0), Vector3(0)));
}

}  // namespace

}  // namespace game
