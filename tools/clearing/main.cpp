#include "ModelSheet.h"
#include "platform/base/Event.h"
#include "platform/base/Log.h"
#include "platform/render/Drawing.h"
#include "platform/render/Window.h"
#include "platform/scene/World.h"

#include <charconv>
#include <string>
#include <string_view>

using namespace platform;

namespace {

/// clearing [--model PATH] [--size WIDTH HEIGHT] [--frames COUNT] [--picture FILE]
struct Options {
    std::string model;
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

void Show(const Options& options) {
    Window window("The clearing", options.width, options.height);
    World world;
    clearing::ShowModel(world, options.model);
    for (int frame = 0; frame < options.frames; ++frame) {
        world.Frame(1.0 / 30);
        if (frame + 1 == options.frames && !options.picture.empty())
            WritePng(window.ReadPixels(), options.picture);
        window.Swap();
    }
    const DrawCounts counts = TakeDrawCounts();
    Log(std::to_string(counts.calls / options.frames) + " draw calls, " +
        std::to_string(counts.triangles / options.frames) + " triangles a frame");
}

}  // namespace

int main(int count, char** words) {
    return Guarded("the clearing", [&] { Show(Read(count, words)); }) ? 0 : 1;
}
