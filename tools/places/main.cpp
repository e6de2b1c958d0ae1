/*
 * Takes screenshots of a generated location as the command line directs. Run works through the
 * words in two passes. The first reads what must be known before the window and the preview exist,
 * and the second changes the live preview in the order given. CommandLine consumes the words from
 * the front, and ReadPoint and ReadQuality take their values from the same line.
 */
#include "PlacePreview.h"
#include "location/model/LootObjectModel.h"
#include "platform/render/Window.h"
#include "ui/GraphicsQuality.h"

#include <cstdio>
#include <cstdlib>
#include <span>

using namespace game;

namespace {

constexpr const char* Help =
    "places PLACE [options] --shot FILE [options --shot FILE ...]\n"
    "Screenshots of a location from the game's camera. Options hold until they are given again.\n"
    "  --seed N  --size WIDTH HEIGHT  --underground     before all others\n"
    "  --at X Z | start | dense | chest                 where the camera looks\n"
    "  --hour 0..24  --quality low|high|ultra\n"
    "  --pitch DEGREES  --distance UNITS                the game: 55 and 25; an overview: 80 and 170\n"
    "  --minimap                                        the radar instead, from here on\n";

// A view of the words still to be read. It owns none of them, so a copy is cheap, but the
// arguments must outlive it.
class CommandLine {
 public:
    explicit CommandLine(std::span<char*> words) : _words(words) {}

    bool IsDone() const { return _words.empty(); }
    /// Consumes the next word if it is this one.
    bool Take(std::string_view word) {
        // A word that does not match stays in place, so callers can try one name after another.
        if (IsDone() || _words.front() != word) return false;
        Next();
        return true;
    }
    std::string Next() {
        if (IsDone()) throw std::invalid_argument("a value is missing");
        const std::string word = _words.front();
        _words = _words.subspan(1);
        return word;
    }
    float Number() { return std::stof(Next()); }

 private:
    std::span<char*> _words;
};

// The words are tried first; anything else must be two numbers, and braces guarantee that x is
// read before z.
Vector2 ReadPoint(CommandLine& line, const PlacePreview& preview) {
    if (line.Take("start")) return preview.Start();
    if (line.Take("dense")) return preview.DensestPoint();
    if (line.Take("chest")) {
        // at(0) throws if the location has no loot objects. The point lies two units beside the
        // chest, so the person does not stand in it.
        const Vector3 chest = preview.scene.location->LootObjects().Items().at(0)->Position();
        return {chest.x - 2, chest.z};
    }
    return {line.Number(), line.Number()};
}

const GraphicsQuality& ReadQuality(CommandLine& line) {
    if (line.Take("low")) return GraphicsQuality::Low;
    if (line.Take("high")) return GraphicsQuality::High;
    if (line.Take("ultra")) return GraphicsQuality::Ultra;
    // Next supplies the unknown word for the message. If the line has ended, it throws its own
    // error about a missing value instead.
    throw std::invalid_argument("there is no quality " + line.Next());
}

void Run(CommandLine line) {
    const std::string place = line.Next();
    int seed = 1, width = 1280, height = 720;
    std::string view = "rendering/Daylight";
    // Ends at the first word that is none of these three. If one of them comes later, the second
    // loop rejects it as an unknown option.
    while (true) {
        if (line.Take("--seed")) {
            seed = std::stoi(line.Next());
        } else if (line.Take("--size")) {
            width = std::stoi(line.Next());
            height = std::stoi(line.Next());
        } else if (line.Take("--underground")) {
            view = "rendering/Underground";
        } else {
            break;
        }
    }

    Window window("Places", width, height);
    PlacePreview preview(place, seed, view);
    Vector2 point = preview.Start();
    // The same values as LookAt's defaults. Point, pitch and distance are only remembered here and
    // take effect at the next --shot, while hour and quality change the preview at once. In
    // "--pitch 80 --shot a.png --hour 20 --shot b.png", the second picture still has pitch 80.
    float pitch = 55, distance = 25;
    while (!line.IsDone()) {
        if (line.Take("--at")) {
            point = ReadPoint(line, preview);
        } else if (line.Take("--hour")) {
            preview.SetHour(line.Number());
        } else if (line.Take("--quality")) {
            preview.SetQuality(ReadQuality(line));
        } else if (line.Take("--pitch")) {
            pitch = line.Number();
        } else if (line.Take("--distance")) {
            distance = line.Number();
        } else if (line.Take("--minimap")) {
            preview.ShowMiniMap();
        } else if (line.Take("--shot")) {
            preview.LookAt(point, pitch, distance);
            // Draws three frames with the new settings before the window is read.
            for (int frame = 0; frame < 3; ++frame) preview.Frame();
            WritePng(window.ReadPixels(), line.Next());
        } else {
            throw std::invalid_argument("there is no option " + line.Next());
        }
    }
}

}  // namespace

int main(int count, char** words) {
    // Needs at least a place and one more word.
    if (count < 3) return std::fputs(Help, stderr), 1;
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    // Leaves out the program's own name, so the first word is the place.
    return Guarded("places", [&] { Run(CommandLine({words + 1, words + count})); }) ? 0 : 1;
}
