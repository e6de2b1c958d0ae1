/*
 * Sets up a small lit world for tests and reads pixels back from it. The constructor registers
 * what the view template needs before making it, then looks up its sun, shadow and cameras. A test
 * moves the clock with SetHour, adds boxes and compares brightness through RedAt. Both cameras are
 * disabled and share one texture, so RedAt renders them itself, in a fixed order, before it reads
 * a pixel.
 */
#pragma once

#include "app/DayNightTimeManager.h"
#include "app/network/TsNow.h"
#include "design/SceneLayers.h"
#include "location/scene/rendering/MobileShadow.h"
#include "location/scene/rendering/ReflectionController.h"
#include "location/scene/rendering/RegisterRendering.h"
#include "location/scene/rendering/SunLightSystem.h"
#include "platform/render/RenderTarget.h"
#include "platform/render/models/ModelReader.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/render/scene/RenderComponents.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/Template.h"
#include "tests/support/Picture.h"
#include "tests/support/RootTest.h"
#include "ui/GraphicsQuality.h"

namespace test {

/// The location's view template, looking at the origin and rendering into a 320 x 180 texture.
struct RenderingTest : RootTest {
    explicit RenderingTest(const char* viewTemplate = "rendering/Daylight") {
        using namespace game;
        DrawingWindow();
        NameSceneLayers();
        RegisterRenderComponents(ComponentTypes::All());
        RegisterRendering(ComponentTypes::All());
        // Passes the address of the member, so SetHour can simply assign to `clock` afterwards.
        GameContext::Current().SetTsNow(&clock);
        root->DayNightTimeManager = Make<DayNightTimeManager>();
        root->QualityChanged.SetItem(&GraphicsQuality::High);
        view = Template::Make(world, viewTemplate);
        sun = view->Find<SunLightSystem>();
        shadow = view->FindBelow<MobileShadow>();
        camera = shadow->ViewCamera();
        camera->target = std::make_shared<RenderTexture>(320, 180);
        camera->SetEnabled(false);
        xRayCamera = camera->Object()->FindChild("XRayCamera")->Find<Camera>();
        xRayCamera->target = camera->target;
        xRayCamera->SetEnabled(false);
    }
    ~RenderingTest() override {
        // Uniforms and keywords are global, so values left behind would carry over into the next
        // test.
        platform::GlobalUniforms().Clear();
        for (const char* keyword : {"FOG", "HIGH", "ULTRA"}) platform::SetGlobalKeyword(keyword, false);
    }

    void SetHour(double hour) {
        // An hour is 150 clock units, so 24 hours make 3600 and the base is a whole number of such
        // days; hour 12 adds 1800. The frame runs after the change so that components see the new
        // time.
        clock = game::TsNow(3600 * 400000.0 + hour * 150, 0);
        Frame();
    }

    /// A white box with the standard lit material.
    platform::MeshRenderer* AddBox(platform::Vector3 position, const std::string& size) {
        using namespace platform;
        auto* box = world.Make("Box")->Add<MeshRenderer>();
        box->SetMesh(ModelReader::Read("test", "mesh box\nbox 0 0 0 " + size + " #ffffff").meshes.at("box"));
        box->SetSharedMaterial(std::make_shared<Material>("Vornk/Surface"));
        box->Object()->SetPosition(position);
        return box;
    }

    static platform::Bitmap PixelsOf(const platform::TexturePtr& texture) {
        const platform::RenderTargetScope scope;
        // The cast to a reference throws std::bad_cast if the texture is not a render texture.
        platform::SetRenderTarget(&dynamic_cast<platform::RenderTexture&>(*texture));
        return platform::ReadPixels();
    }

    /// Renders, and returns the red channel (0 to 255) where the camera sees a point.
    int RedAt(platform::Vector3 point) {
        camera->Render();
        xRayCamera->Render();
        const platform::Vector3 pixel = camera->WorldToScreen(point);
        // The point must project inside the picture. Fractions are cut off, so 160.7 reads column
        // 160.
        return *PixelsOf(camera->target).At(static_cast<int>(pixel.x), static_cast<int>(pixel.y));
    }

    game::TsNow clock{0, 0};
    platform::SceneObject* view = nullptr;
    game::SunLightSystem* sun = nullptr;
    game::MobileShadow* shadow = nullptr;
    platform::Camera* camera = nullptr;
    platform::Camera* xRayCamera = nullptr;
};

}  // namespace test
