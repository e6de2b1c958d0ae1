#include "Clearing.h"
#include "ModelSheet.h"
#include "SunShadow.h"
#include "platform/base/Event.h"
#include "platform/render/Drawing.h"
#include "platform/render/Window.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <charconv>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <optional>
#include <string>
#include <string_view>

using namespace platform;

namespace {

/// clearing [--model PATH [--clip PATH:NAME] [--right TOOL] [--left TOOL]] [--dusk] [--figures COUNT]
/// [--quality LEVEL]
///          [--size WIDTH HEIGHT] [--frames COUNT] [--picture FILE]
struct Options {
    std::string model;  // none: the clearing itself
    std::string clip, right, left;
    bool dusk = false;
    int figures = 6;
    std::string quality = "ultra";  // or high, low
    std::string picture;
    int width = 1280, height = 720;
    int frames = 3;
};

int Number(std::string_view text) {
    int value = 0;
    std::from_chars(text.data(), text.data() + text.size(), value);
    return value;
}

Options Read(int count, char** words) {
    Options options;
    auto next = [&, i = 1]() mutable { return std::string_view(i < count ? words[i++] : ""); };
    for (std::string_view word = next(); !word.empty(); word = next()) {
        if (word == "--model") {
            options.model = next();
        } else if (word == "--clip") {
            options.clip = next();
        } else if (word == "--right") {
            options.right = next();
        } else if (word == "--left") {
            options.left = next();
        } else if (word == "--dusk") {
            options.dusk = true;
        } else if (word == "--quality") {
            options.quality = next();
        } else if (word == "--figures") {
            options.figures = Number(next());
        } else if (word == "--picture") {
            options.picture = next();
        } else if (word == "--frames") {
            options.frames = Number(next());
        } else if (word == "--size") {
            options.width = Number(next());
            options.height = Number(next());
        }
    }
    return options;
}

/// The view of the game: from the south-west, at a slant, 25 units away from what it looks at.
void AddCamera(World& world, bool dusk) {
    auto* camera = world.Make("Camera")->Add<Camera>();
    camera->fieldOfView = 40;
    camera->far = 80;
    camera->background = dusk ? Color{0.17f, 0.20f, 0.27f, 1} : Color{0.60f, 0.64f, 0.62f, 1};
    SceneObject* object = camera->Object();
    object->SetEuler({48, 45, 0});
    object->SetPosition(Vector3(0, 0.75f, 1) - object->Forward() * 25.0f);
    const float near = 25, far = 52;
    GlobalValues().SetFloat("_FogParamZ", -1 / (far - near));
    GlobalValues().SetFloat("_FogParamW", far / (far - near));
}

void SetQuality(World& world, std::string_view quality) {
    for (clearing::SunShadow* shadow : world.All<clearing::SunShadow>()) {
        shadow->textureSize = quality == "low" ? 256 : quality == "high" ? 512 : 1024;
        shadow->soft = quality == "ultra";
    }
    SetGlobalKeyword("FOG", quality != "low");
}

void Show(const Options& options) {
    Window window("The clearing", options.width, options.height);
    World world;
    std::optional<clearing::Clearing> place;
    if (options.model.empty()) {
        place.emplace(world, options.dusk ? clearing::Clearing::Light::Dusk : clearing::Clearing::Light::Day,
                      options.figures);
        AddCamera(world, options.dusk);
        SetQuality(world, options.quality);
    } else if (!options.clip.empty()) {
        clearing::ShowClip(world, {options.model, options.clip, options.right, options.left});
    } else {
        clearing::ShowModel(world, options.model);
    }
    world.Frame(1.0 / 30);  // makes everything ready; not measured
    window.Swap();
    TakeDrawCounts();
    const auto start = std::chrono::steady_clock::now();
    const double work = ThreadSeconds();
    const std::clock_t all = std::clock();
    for (int frame = 0; frame < options.frames; ++frame) {
        world.Frame(1.0 / 30);
        if (frame + 1 == options.frames && !options.picture.empty())
            WritePng(window.ReadPixels(), options.picture);
        window.Swap();
    }
    const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;
    const double worked = ThreadSeconds() - work;
    const double allWorked = double(std::clock() - all) / CLOCKS_PER_SEC;
    const DrawCounts counts = TakeDrawCounts();
    std::printf(
        "a frame: %.1f ms; all threads work %.1f ms, the main one %.1f, %.1f of them outside the driver\n"
        "%d draw calls, %ld triangles\n",
        passed.count() * 1000 / options.frames, allWorked * 1000 / options.frames,
        worked * 1000 / options.frames, (worked - counts.driverSeconds) * 1000 / options.frames,
        counts.calls / options.frames, counts.triangles / options.frames);
}

}  // namespace

int main(int count, char** words) {
    return Guarded("the clearing", [&] { Show(Read(count, words)); }) ? 0 : 1;
}
