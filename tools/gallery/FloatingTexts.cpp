/*
 * Draws the game's floating texts together in one picture: numbers, speech bubbles, short notices
 * and a notification. It sets up a world with a camera that draws into a texture, fills a pool
 * with the text objects, takes each kind from it and starts it with sample values. After a few
 * frames the overlays are drawn over the camera's picture and the result is saved. The pool has to
 * be filled and added to the cache before the first Take.
 */
#include "FloatingTexts.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/hud/FloatingTexts.h"
#include "app/hud/NotificationController.h"
#include "app/pools/ObjectsCacheManager.h"
#include "platform/input/Input.h"
#include "platform/render/RenderTarget.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "platform/services/Preferences.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Canvases.h"
#include "tests/support/TestDevice.h"

using namespace game;

void WriteFloatingTexts(int width, int height, const std::filesystem::path& folder) {
    // These three are declared before the world and so outlive it, as its services keep pointers
    // to them.
    Input input;
    Preferences preferences(std::filesystem::temp_directory_path() / "gallery-preferences.json");
    test::TestDevice device;
    World world;
    auto& services = world.Single<GameServices>();
    services.input = &input;
    services.preferences = &preferences;
    services.device = &device.device;
    Canvases& canvases = world.Single<Canvases>();
    canvases.SetScreenSize({width, height});
    auto* camera = world.Make("Camera")->Add<Camera>();
    camera->target = std::make_shared<RenderTexture>(width, height);
    camera->background = {0.47f, 0.5f, 0.33f, 1};  // pale grass, the hardest background to read on

    auto* manager = world.Make("Root")->Add<GameManager>();
    manager->SetEnabled(false);
    // Stores the cache in the manager and names it in one step, so the manager already knows it
    // when Init runs.
    ObjectsCacheManager& cache = *(manager->CacheManager = manager->Object()->Add<ObjectsCacheManager>());
    cache.Init(*manager);
    auto* canvas = Template::Make(world, "ui/Canvas")->Find<Canvas>();
    auto* pools = Template::Make(world, "floating/Pools", canvas->Object())->Find<ObjectsCacheItem>();
    pools->FillScreenPool();
    cache.Add(CacheType::Object, *pools);

    // Gives a text an object in the world to follow. The columns stand 4.5 apart: 0 to 3 lie at x
    // = -6, -1.5, 3 and 7.5, all at a depth of 10.
    const auto follow = [&](FollowingTextController& text, int column, float y) {
        SceneObject* target = world.Make("Target");
        target->SetPosition({static_cast<float>(column) * 4.5f - 6, y, 10});
        text.Init(*manager, target, *canvas, *camera);
    };
    // One number for each of the first four types, with the values 7, 16, 25 and 34, so that they
    // can be compared side by side.
    for (int i = 0; i < 4; ++i) {
        auto* number = cache.Take<UiHpHudController>(CacheType::Object, UiHpHudController::PoolKey);
        follow(*number, i, 0.5f);
        number->Show(std::to_string(7 + i * 9), 24, 0, 1, static_cast<HpHudType>(i));
    }
    const char* lines[] = {"That is far enough, stranger. Turn round while you still can.", "Much obliged!",
                           "I could do with a drink."};
    // The count matches the three entries of `lines`; a further round would read past them.
    for (int i = 0; i < 3; ++i) {
        auto* bubble = cache.Take<SpeechHudController>(CacheType::Object, SpeechHudController::PoolKey);
        // Lower than the numbers at 0.5, so the two rows do not cover each other.
        follow(*bubble, i, -3);
        bubble->Show(lines[i], static_cast<NotifyHudType>(i), 2);

        auto* text = cache.Take<UiNotifyHudController>(CacheType::Object, UiNotifyHudController::PoolKey);
        text->Init(*manager);
        // This text follows no target and is placed directly, at x = -560, -140 and 280.
        text->Object()->SetLocalPosition({static_cast<float>(i) * 420 - 560, -400, 0});
        text->Show("-1 Roast meat", 26, 0, 1.5f, static_cast<NotifyHudType>(i));
    }
    auto* notices = world.Make("Notices")->Add<NotificationController>();
    notices->Notify("Your backpack is full", NotifyHudType::Bad, false);
    notices->Init(*manager);

    // Eight steps make about 0.27 seconds, so the picture shows the texts shortly after their
    // start.
    for (int frame = 0; frame < 8; ++frame) world.Frame(1.0 / 30);
    // ReadPixels takes no target of its own, so the camera's texture is selected first, and the
    // overlays land on top of what the camera drew.
    SetRenderTarget(camera->target.get());
    canvases.DrawOverlays();
    WritePng(ReadPixels(), folder / ("FloatingTexts-" + std::to_string(height) + ".png"));
}
