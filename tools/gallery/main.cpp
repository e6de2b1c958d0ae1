/*
 * Renders the UI gallery, the floating texts and the dialogs, and saves pictures of them for two
 * screen sizes. main opens one small window and registers the component types before any template
 * is made. For each size, WriteControls builds a fresh World, plays a short touch sequence through
 * Touch and reads the picture back from its own RenderTexture. An exception in any step is logged
 * and ends the run with exit code 1.
 */
#include "Dialogs.h"
#include "FloatingTexts.h"
#include "app/RegisterApp.h"
#include "platform/base/Log.h"
#include "platform/input/Input.h"
#include "platform/render/RenderTarget.h"
#include "platform/render/RenderTexture.h"
#include "platform/render/Window.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvases.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/RegisterUi.h"
#include "platform/ui/VisibleObjects.h"
#include "ui/RegisterUi.h"

#include <algorithm>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <string>

using namespace platform;

namespace {

constexpr double FrameLength = 1.0 / 30;

/// Focuses one input field and holds some buttons down.
void Touch(World& world, Input& input) {
    // A name that is not visible throws, so a renamed control stops the run instead of giving an
    // incomplete picture.
    const auto centerOf = [&](std::string_view name) {
        const auto it = FindVisible(world, name);
        if (!it) throw std::runtime_error("the gallery shows no \"" + std::string(name) + "\"");
        return it->rect.Center();
    };
    // Fingers 1 to 3 are not released, so these buttons are still held when the picture is taken.
    int finger = 1;
    for (const char* name : {"HeldUsual", "HeldAccent", "HeldIcon"}) input.Press(finger++, centerOf(name));
    world.Frame(FrameLength);
    // Press and release are followed by a frame each, so that the UI meets them as two separate
    // changes.
    input.Press(0, centerOf("Selected"));
    world.Frame(FrameLength);
    input.Release(0, centerOf("Selected"));
    world.Frame(FrameLength);
}

void WriteControls(int width, int height, const std::filesystem::path& folder) {
    // Declared before the world, whose draw step refers to it, and therefore destroyed after it.
    RenderTexture target(width, height);
    World world;
    Input input;
    world.AddStep(Stage::Input, [&] { input.BeginFrame(); });
    Canvases& canvases = world.Single<Canvases>();
    canvases.SetScreenSize({width, height});
    world.Single<Pointers>().ReadFrom(input);
    world.AddStep(Stage::Draw, [&] {
        SetRenderTarget(&target);
        Clear({0, 0, 0, 1});
        canvases.DrawOverlays();
    });
    if (!Template::Make(world, "ui/Gallery")) throw std::runtime_error("there is no gallery");
    world.Frame(FrameLength);
    Touch(world, input);
    const auto file = folder / ("gallery-" + std::to_string(width) + "x" + std::to_string(height) + ".png");
    // Reads the target that the draw step of the last frame has bound.
    WritePng(ReadPixels(), file);
    Log("wrote " + file.string());
}

}  // namespace

/// Writes screenshots of every control in every state and of every dialog, at 720p and 1080p.
int main(int count, char** arguments) {
    // SDL reads this variable when video starts, so it is set before the window exists. The 0
    // keeps a driver that the caller has already chosen.
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    const std::filesystem::path folder = count > 1 ? arguments[1] : ".";
    try {
        const Window window("Gallery", 320, 200);
        RegisterUiComponents(ComponentTypes::All());
        game::RegisterUi(ComponentTypes::All());
        game::RegisterApp(ComponentTypes::All());
        for (const auto& [width, height] : {std::pair(1280, 720), std::pair(1920, 1080)}) {
            WriteControls(width, height, folder);
            WriteFloatingTexts(width, height, folder);
            WriteDialogs(width, height, folder);
        }
    } catch (const std::exception& error) {
        LogError(error.what());
        return 1;
    }
}
