/*
 * Turns a command line into one PNG contact sheet. Parse fills Options, and Draw picks the layout
 * from them: film strips if there are clips, a line-up for several models, or else all views of
 * one model. The layout returns its size in units, from which Draw derives the picture's
 * resolution and the camera's frame. One rendered frame is then read back and written.
 */
#include "ModelSheet.h"
#include "platform/base/Event.h"
#include "platform/render/Bitmap.h"
#include "platform/render/RenderTarget.h"
#include "platform/render/RenderTexture.h"
#include "platform/render/Window.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/Light.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <stdexcept>

using namespace platform;

namespace {

constexpr const char* Help = R"(modelviewer PICTURE.png MODEL               one model from all sides
modelviewer PICTURE.png MODEL MODEL ...     several side by side
modelviewer PICTURE.png MODEL --clip PATH:NAME [--right MESH] [--left MESH] [--second-hand X Y Z] --clip ...
                                            one film strip per clip
A model is a mesh such as animals/deer or people/person:boots, or several joined by "+".
)";

struct Options {
    std::string picture;
    std::vector<std::string> models;
    std::vector<modelviewer::Strip> strips;
};

// Expects at least a picture and a model, which main's count check ensures. Hand items belong to
// the latest --clip, so they are refused before the first one, and a plain model name is refused
// after it.
Options Parse(int count, char** words) {
    int at = 1;
    const auto next = [&]() -> std::string {
        if (at == count) throw std::invalid_argument(std::string(words[count - 1]) + " needs a value");
        return words[at++];
    };
    // Braces evaluate from left to right, so the first word is the picture and the second the
    // model. The three coordinates of --second-hand rely on the same order.
    Options options{next(), {next()}, {}};
    while (at < count) {
        const std::string word = next();
        if (word == "--clip") {
            options.strips.emplace_back().clip = next();
        } else if (options.strips.empty() && !word.starts_with("--")) {
            options.models.push_back(word);
        } else if (!options.strips.empty() && (word == "--right" || word == "--left")) {
            (word == "--right" ? options.strips.back().right : options.strips.back().left) = next();
        } else if (!options.strips.empty() && word == "--second-hand") {
            options.strips.back().secondHand =
                Vector3{std::stof(next()), std::stof(next()), std::stof(next())};
        } else {
            throw std::invalid_argument("unexpected " + word);
        }
    }
    return options;
}

void Draw(const Options& options) {
    // Created first and so destroyed last, after the world and the sheet that are drawn with it.
    Window window("Model viewer", 64, 64);
    World world;
    // ShowClips needs no namespace, because its Strip argument leads the lookup there. With
    // strips, only the first model is used.
    const Vector2 size = !options.strips.empty()     ? ShowClips(world, options.models[0], options.strips)
                         : options.models.size() > 1 ? modelviewer::ShowLineUp(world, options.models)
                                                     : modelviewer::ShowModel(world, options.models[0]);
    SceneObject* sun = world.Make("Sun");
    sun->SetEuler({45, -35, 0});
    sun->Add<Light>()->color = {0.85f, 0.8f, 0.7f, 1};
    world.Single<Renderer>().ambient = {0.45f, 0.48f, 0.52f, 1};

    // At most 1920 pixels wide and 400 per unit. The 4 by 2 sheet of one model would get 480 per
    // unit, so the limit makes it 1600 by 800.
    const float pixelsPerUnit = std::min(1920 / size.x, 400.0f);
    const auto sheet =
        std::make_shared<RenderTexture>(int(size.x * pixelsPerUnit), int(size.y * pixelsPerUnit));
    auto* camera = world.Make("Camera")->Add<Camera>();
    // The sheet runs down from the origin, so its middle has a negative y: (2, -1) for a 4 by 2
    // sheet.
    camera->Object()->SetPosition({size.x / 2, -size.y / 2, -10});
    camera->orthographic = true;
    // Half the height, measured from the centre, so the view covers the sheet exactly.
    camera->size = size.y / 2;
    camera->background = {0.38f, 0.40f, 0.33f, 1};
    camera->target = sheet;
    world.Frame(1.0 / 30);
    // Binds the camera's texture again, so that ReadPixels reads the sheet and not whatever the
    // frame bound last.
    SetRenderTarget(sheet.get());
    WritePng(ReadPixels(), options.picture);
}

}  // namespace

int main(int count, char** words) {
    if (count < 3) {
        std::fputs(Help, stderr);
        return 2;
    }
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    return Guarded("the model viewer", [&] { Draw(Parse(count, words)); }) ? 0 : 1;
}
