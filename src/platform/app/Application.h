#pragma once

#include "platform/app/DeviceClock.h"
#include "platform/app/Script.h"
#include "platform/audio/Audio.h"
#include "platform/input/Input.h"
#include "platform/render/Window.h"
#include "platform/scene/World.h"
#include "platform/services/Device.h"
#include "platform/services/Http.h"
#include "platform/services/Preferences.h"

#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace platform {

class ScriptRunner;

/// How the program was started.
struct ApplicationSettings {
    std::string title;
    std::string version;
    int width = 1280;
    int height = 720;
    std::filesystem::path dataFolder;  ///< for saves and preferences
    /// A scripted run is headless and silent, with fixed frames as fast as the machine allows.
    std::optional<Script> script;
    bool drawsEveryFrame = false;  ///< of a scripted run; otherwise only its screenshots
    /// Seconds of real time for which the frames of a scripted run wait for a response. Frames that overtake
    /// a server on a busy machine let requests time out.
    double responsePatience = 60;
    std::optional<uint64_t> seed;  ///< also fixes the date at which a scripted run starts
};

/// Owns the window, the world and the device services, and runs the main loop.
class Application : public Tracked {
 public:
    static constexpr double FrameLength = 1.0 / 30;

    explicit Application(ApplicationSettings settings);
    ~Application();

    World& GetWorld() { return _world; }
    Input& GetInput() { return _input; }
    Http& GetHttp() { return *_http; }
    Preferences& GetPreferences() { return _preferences; }
    Device& GetDevice() { return _device; }
    const DeviceClock& Clock() const { return _clock; }
    const std::filesystem::path& DataFolder() const { return _settings.dataFolder; }

    /// Raised after each frame with its duration in seconds.
    Event<double> FrameEnded;

    /// Runs until Quit. Returns the exit code: non-zero when a script failed.
    int Run();
    /// One frame of a scripted run, for tests and benchmarks that drive the loop themselves.
    void Step();
    void Quit() { _quitRequested = true; }
    /// In a scripted run: time passes without frames, as while the game is in the background.
    void Sleep(double seconds);

 private:
    void RunScripted();
    void RunInteractive();
    void PollEvents();
    void UpdateScreen();
    void Frame(double elapsed);

    ApplicationSettings _settings;
    DeviceClock _clock;
    Preferences _preferences;
    std::unique_ptr<Window>
        _ownWindow;  // none in a test program, whose cached textures need one lasting context
    Window& _window;
    std::unique_ptr<Http> _http;
    Audio _audio;
    Device _device;
    Input _input;
    World _world;
    Handle<ScriptRunner> _script;
    bool _quitRequested = false;
};

}  // namespace platform
