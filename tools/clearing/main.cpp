/*
 * Runs the clearing either as a game or as a fixed number of frames that are timed and can be
 * saved as a picture. Read turns the command line into Options, and main chooses from them between
 * Play, which leaves the loop to Application, and Show, which turns the frames itself in its own
 * window and world. Bad input is thrown as an exception from wherever it is found and leaves the
 * lambda in main, whose result then still says failure.
 */
#include "Clearing.h"
#include "ModelSheet.h"
#include "SunShadow.h"
#include "platform/app/Application.h"
#include "platform/base/Event.h"
#include "platform/render/RenderTarget.h"
#include "platform/render/Window.h"
#include "platform/resources/Resources.h"
#include "platform/scene/World.h"

#include <charconv>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

using namespace platform;

namespace {

constexpr const char* Help =
    "clearing [options]          play in it: touch the ground, the gate or an animal\n"
    "  --script FILE             plays it from a script; see docs/scripts.md\n"
    "  --frames COUNT            measures that many frames\n"
    "  --picture FILE            writes the last frame\n"
    "  --model PATH              shows a model from all sides instead\n"
    "  --clip PATH:NAME          shows the model's moments in a clip; --right TOOL and --left TOOL fill its "
    "hands\n"
    "  --quality low|high|ultra  --figures COUNT  --hour 0..1  --size WIDTH HEIGHT\n"
    "  --smooth                  draws the picture twice as large and scales it down\n";

struct Options {
    clearing::Strip strip;  // without a figure: the clearing itself
    std::string quality = "ultra";
    std::string script, picture;
    float hour = 0;
    int figures = 25;
    int width = 1280, height = 720;
    // Zero means not given: main may then choose to play, and Show turns a single frame.
    int frames = 0;
    bool smooth = false;
    bool help = false;
};

// Options may come in any order, and a repeated one overwrites the earlier value. Index 0 is
// skipped, as it holds the program's name.
Options Read(int count, char** words) {
    Options options;
    int at = 1;
    const auto next = [&]() -> std::string_view {
        // When the words run out, the last one is the option that lacks its value: a line ending
        // in "--picture" gives "--picture needs a value".
        if (at == count) throw std::invalid_argument(std::string(words[count - 1]) + " needs a value");
        return words[at++];
    };
    // Serves int and float alike, as from_chars follows the type of the variable. Parsing has to
    // reach the end of the word: "25x" stops at the x and throws, and so does "2.5" for a whole
    // number.
    const auto number = [&](auto& value) {
        const std::string_view word = next();
        const char* end = word.data() + word.size();
        if (std::from_chars(word.data(), end, value).ptr != end)
            throw std::invalid_argument("\"" + std::string(word) + "\" is no number");
    };
    while (at < count) {
        const std::string_view word = next();
        if (word == "--model") {
            options.strip.figure = next();
        } else if (word == "--clip") {
            options.strip.clip = next();
        } else if (word == "--right") {
            options.strip.right = next();
        } else if (word == "--left") {
            options.strip.left = next();
        } else if (word == "--script") {
            options.script = next();
        } else if (word == "--picture") {
            options.picture = next();
        } else if (word == "--quality") {
            options.quality = next();
        } else if (word == "--hour") {
            number(options.hour);
        } else if (word == "--figures") {
            number(options.figures);
        } else if (word == "--frames") {
            number(options.frames);
        } else if (word == "--size") {
            number(options.width);
            number(options.height);
        } else if (word == "--smooth") {
            options.smooth = true;
        } else if (word == "--help") {
            options.help = true;
        } else {
            throw std::invalid_argument("there is no option " + std::string(word));
        }
    }
    return options;
}

/// Half as wide and high: edges become smooth.
Bitmap Halved(const Bitmap& image) {
    // Each new pixel is made of a block of two by two. An odd last column or row is dropped by the
    // division, so 2 * x + 1 and 2 * y + 1 stay inside the image.
    Bitmap half(image.width / 2, image.height / 2);
    for (int y = 0; y < half.height; ++y) {
        for (int x = 0; x < half.width; ++x) {
            for (int part = 0; part < 4; ++part) {
                // Adding 2 before the division rounds to the nearest value: 0, 0, 1 and 1 give 4 /
                // 4 = 1 instead of 0. Four times 255 gives 1022 / 4 = 255, which still fits a
                // byte.
                half.At(x, y)[part] =
                    uint8_t((image.At(2 * x, 2 * y)[part] + image.At(2 * x + 1, 2 * y)[part] +
                             image.At(2 * x, 2 * y + 1)[part] + image.At(2 * x + 1, 2 * y + 1)[part] + 2) /
                            4);
            }
        }
    }
    return half;
}

int Play(const Options& options) {
    ApplicationSettings settings;
    settings.title = "The clearing";
    settings.width = options.width;
    settings.height = options.height;
    settings.dataFolder = std::filesystem::temp_directory_path() / "rookmoor-clearing";
    if (!options.script.empty()) {
        // Read before the application is made, so a wrong path ends the run before anything is set
        // up.
        const std::optional<std::string> text = ReadFile(options.script);
        if (!text) throw std::invalid_argument("the script " + options.script + " cannot be read");
        settings.drawsEveryFrame = true;
        settings.script = ParseScript(*text);
    }
    Application application(std::move(settings));
    World& world = application.GetWorld();
    // Declared after the application, so it is destroyed first, while its world still exists.
    // SetQuality has to follow, because it changes only the shadows it finds in the world.
    clearing::Clearing place(world, options.figures, options.hour);
    clearing::SetQuality(world, options.quality);
    // The step holds references to locals of this function; that works because Run returns before
    // they go out of scope.
    world.AddStep(Stage::Pointers, [&] {
        for (const Touch& touch : application.GetInput().Touches()) {
            // Only the start of a touch counts, so a finger that rests or moves does not touch the
            // place again.
            if (touch.phase == TouchPhase::Began) place.Touch(touch.position);
        }
    });
    return application.Run();
}

/// Turns frames as fast as they come, and tells what they cost.
void Show(const Options& options) {
    // With --smooth the default 1280 by 720 is drawn at 2560 by 1440, and Halved brings the
    // picture back to the size asked for.
    const int scale = options.smooth ? 2 : 1;
    Window window("The clearing", options.width * scale, options.height * scale);
    World world;
    // Optional, since only one branch builds the clearing, yet it must live until the last frame
    // is done.
    std::optional<clearing::Clearing> place;
    if (options.strip.figure.empty()) {
        place.emplace(world, options.figures, options.hour);
        clearing::SetQuality(world, options.quality);
    } else if (options.strip.clip.empty()) {
        clearing::ShowModel(world, options.strip.figure);
    } else {
        clearing::ShowClip(world, options.strip);
    }
    world.Frame(1.0 / 30);  // makes everything ready; not measured
    window.Swap();
    // Drops the counts of the first frame, so that the totals taken at the end belong to the loop
    // alone.
    TakeDrawStats();
    const auto start = std::chrono::steady_clock::now();
    // Three clocks run side by side: real time, the processor time of this thread, and that of the
    // whole process. The last adds up all threads and can therefore exceed the real time.
    const double work = ThreadSeconds();
    const std::clock_t all = std::clock();
    // At least one frame, because --picture alone leaves the count at 0 and the averages below
    // divide by it.
    const int frames = std::max(options.frames, 1);
    for (int frame = 0; frame < frames; ++frame) {
        // The step is fixed, so thirty frames move the world by one second however long they take
        // to draw, and the last frame shows the same moment on a slow machine.
        world.Frame(1.0 / 30);
        if (frame + 1 == frames && !options.picture.empty()) {
            // Has to be read before Swap, after which the contents of the back buffer are no
            // longer defined.
            const Bitmap image = window.ReadPixels();
            WritePng(options.smooth ? Halved(image) : image, options.picture);
        }
        window.Swap();
    }
    const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;
    const double worked = ThreadSeconds() - work;
    const double allWorked = double(std::clock() - all) / CLOCKS_PER_SEC;
    const DrawStats counts = TakeDrawStats();
    std::printf(
        "a frame: %.1f ms; all threads work %.1f ms, the main one %.1f, %.1f of them outside the driver\n"
        "%d draw calls, %ld triangles\n",
        passed.count() * 1000 / frames, allWorked * 1000 / frames, worked * 1000 / frames,
        (worked - counts.driverSeconds) * 1000 / frames, counts.calls / frames, counts.triangles / frames);
}

}  // namespace

int main(int count, char** words) {
    // Stays 1 unless a branch below runs to its end, so an exception makes the process report
    // failure.
    int result = 1;
    Guarded("the clearing", [&] {
        const Options options = Read(count, words);
        // Any of --model, --frames and --picture is enough to turn from playing to Show.
        const bool plays = options.strip.figure.empty() && options.frames == 0 && options.picture.empty();
        if (options.help) {
            std::fputs(Help, stdout);
            result = 0;
        } else if (plays) {
            result = Play(options);
        } else {
            Show(options);
            result = 0;
        }
    });
    return result;
}
