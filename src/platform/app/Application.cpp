/*
 * Sets up window, input, audio, HTTP and the world, then drives frames until a quit is requested.
 * With a script, Step runs frames of a fixed length as fast as the work allows; without one,
 * RunInteractive paces itself by the steady clock and passes SDL events to the input. Both go
 * through Frame, which hands the same elapsed time to clock, HTTP, audio and world. Input reaches
 * the world through a step in its Input stage.
 */
#include "platform/app/Application.h"

#include "platform/app/ColliderPointers.h"
#include "platform/app/ScriptRunner.h"
#include "platform/base/random/Random.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/ThreadedJob.h"
#include "platform/ui/Canvases.h"
#include "platform/ui/Pointers.h"

#include <chrono>
#include <thread>

#include <SDL.h>

namespace platform {
namespace {

// Replaces wall time when a run has both a script and a seed, so that what depends on the time can
// repeat.
constexpr double SeededStartTime = 1'800'000'000;  // Unix time
constexpr float DefaultDpi = 96;

}  // namespace

// An existing window is used as it is; otherwise one is created and owned here. The reference
// _window binds to the current window, so _ownWindow must be declared, and thus initialised,
// before it.
Application::Application(ApplicationSettings settings)
    : _settings(std::move(settings)),
      _clock(_settings.dataFolder / "clock", _settings.script.has_value(),
             _settings.script && _settings.seed ? [] { return SeededStartTime; } : DeviceClock::WallTime),
      _preferences(_settings.dataFolder / "preferences.json"),
      _ownWindow(Window::Current()
                     ? nullptr
                     : std::make_unique<Window>(_settings.title, _settings.width, _settings.height)),
      _window(*Window::Current()),
      _http(MakeHttp()),
      _audio(_settings.script ? Audio::Output::Loopback : Audio::Output::Device),
      _device(MakeDesktopDevice(
          {_preferences, [this] { Quit(); }, _settings.version, _settings.script.has_value()})) {
    if (_settings.seed) Random::SeedAll(*_settings.seed);
    _input.QuitRequested.Add<&Application::Quit>(this);
    _input.PausedChanged.Add(this, [this](bool paused) { _audio.SetPaused(paused); });
    _input.FocusedChanged.Add(this, [this](bool focused) { _audio.SetMuted(!focused); });
    UpdateScreen();
    _world.AddStep(Stage::Input, [this] { _input.BeginFrame(); });
    _world.Single<Canvases>();  // draws the UI from now on
    _world.Single<Pointers>().ReadFrom(_input);
    _world.Single<ColliderPointers>();
    if (_settings.script) {
        // A scripted run draws only if the settings ask for it; Step then also leaves out the
        // swap.
        _world.Single<Renderer>().enabled = _settings.drawsEveryFrame;
        auto* script = _world.Make("Script")->Add<ScriptRunner>();
        _script = script;
        script->Ended.Add<&Application::Quit>(this);
        script->Slept.Add<&Application::Sleep>(this);
        // Ends the process at once without destructors, so the preferences are not flushed as they
        // are on a normal exit.
        script->Killed.Add(this, [] { std::_Exit(0); });
        ScriptRunner::InstallCrashHandler();
        // Comes after the handlers are attached, so that no event of the script is missed.
        script->Begin(_input, std::move(*_settings.script));
    }
}

Application::~Application() { _preferences.Flush(); }

// The exit code is 1 only for a script that failed; an interactive run gives 0.
int Application::Run() {
    _script ? RunScripted() : RunInteractive();
    return _script && _script->HasFailed() ? 1 : 0;
}

/// Frames run far ahead of real time, so each one first waits for the server and for worker threads. That
/// keeps timeouts meaningful and a seeded run reproducible on any machine.
void Application::RunScripted() {
    while (!_quitRequested) Step();
    if (_script) _script->OnGameQuit();
}

void Application::Step() {
    ThreadedJob::WaitForAll();
    _audio.WaitForLoads();
    _http->WaitForResponses(_settings.responsePatience);
    // Read before the frame, which may change it: a switch made during the frame affects the swap
    // of the next one.
    const bool draws = _world.Single<Renderer>().enabled;
    Frame(FrameLength);
    if (draws) _window.Swap();
}

void Application::RunInteractive() {
    using Clock = std::chrono::steady_clock;
    constexpr auto length =
        std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(FrameLength));
    Clock::time_point last = Clock::now();
    while (!_quitRequested) {
        // Counts from the start of the last frame, so work is part of the length: with 16 ms to a
        // frame and 6 spent, it sleeps for 10. A late frame does not sleep at all.
        std::this_thread::sleep_until(last + length);
        PollEvents();  // after the sleep, so that input is not a frame old
        const Clock::time_point now = Clock::now();
        const double elapsed = std::chrono::duration<double>(now - last).count();
        // Also updated while suspended, so the first frame afterwards does not get the whole pause
        // as its elapsed time.
        last = now;
        if (_input.IsSuspended()) {  // the game stands still while minimised
            _world.AddRealTime(elapsed);
            continue;
        }
        Frame(elapsed);
        _window.Swap();
    }
}

// Lets time pass without running a world frame: the clock and the world's real time move on, and
// FrameEnded is raised once for the whole span.
void Application::Sleep(double seconds) {
    _clock.Advance(seconds);
    _clock.Store();  // it has passed even if the process is killed next
    _world.AddRealTime(seconds);
    FrameEnded.Raise(seconds);
}

void Application::UpdateScreen() {
    float dpi = 0;
    const bool isKnown =
        SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(_window.Handle()), nullptr, &dpi, nullptr) == 0;
    // A failed query or a DPI of 0 falls back to the default.
    _input.SetScreen({_window.Width(), _window.Height()}, isKnown && dpi > 0 ? dpi : DefaultDpi);
}

// The world comes after HTTP, device and audio, so its frame sees what they brought in; FrameEnded
// follows when all of them are done.
void Application::Frame(double elapsed) {
    _clock.Advance(elapsed);
    _http->Update(elapsed);
    _device.Update();
    _audio.Update(elapsed);
    _world.Frame(elapsed);
    FrameEnded.Raise(elapsed);
}

void Application::PollEvents() {
    int width = 0, height = 0;  // in mouse units, which differ from pixels on a high-DPI display
    SDL_GetWindowSize(_window.Handle(), &width, &height);
    // A window 800 units high with 1600 pixels has a density of 2. The lower bound of 1 avoids a
    // division by zero.
    const float density = static_cast<float>(_window.Height()) / static_cast<float>(std::max(1, height));
    const auto toPixels = [&](int x, int y) {
        // SDL counts y from the top, the input from the bottom: at that size y = 0 becomes 799 * 2
        // = 1598.
        return Vector2(static_cast<float>(x), static_cast<float>(height - 1 - y)) * density;
    };
    // SDL gives touches as fractions of the window, so they scale by its pixel size and need no
    // density.
    const auto finger = [this](const SDL_TouchFingerEvent& it) {
        return Vector2(it.x * static_cast<float>(_window.Width()),
                       (1 - it.y) * static_cast<float>(_window.Height()));
    };
    SDL_Event event;
    // SDL timestamps are in milliseconds. The event is captured by reference, so this reads the
    // one being handled.
    const auto seconds = [&] { return event.common.timestamp / 1000.0; };
    while (SDL_PollEvent(&event)) {
        switch (event.type) {
            case SDL_QUIT:
                _input.Quit();
                break;
            case SDL_WINDOWEVENT:
                if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) _input.SetPaused(true);
                if (event.window.event == SDL_WINDOWEVENT_RESTORED) _input.SetPaused(false);
                if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) _input.SetFocused(false);
                if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) _input.SetFocused(true);
                if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) UpdateScreen();
                break;
            case SDL_MOUSEWHEEL:
                _input.Scroll(-event.wheel.preciseY);
                break;
            case SDL_MOUSEBUTTONDOWN:
                // SDL also reports touches as mouse events; without this test a tap would press
                // twice, as a finger and as the mouse.
                if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT) {
                    _input.Press(Input::Mouse, toPixels(event.button.x, event.button.y));
                }
                break;
            case SDL_MOUSEMOTION:
                if (event.motion.which != SDL_TOUCH_MOUSEID) {
                    _input.Move(Input::Mouse, toPixels(event.motion.x, event.motion.y));
                }
                break;
            case SDL_MOUSEBUTTONUP:
                if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT) {
                    _input.Release(Input::Mouse, toPixels(event.button.x, event.button.y), seconds());
                }
                break;
            case SDL_FINGERDOWN:
                _input.Press(static_cast<int>(event.tfinger.fingerId), finger(event.tfinger));
                break;
            case SDL_FINGERMOTION:
                _input.Move(static_cast<int>(event.tfinger.fingerId), finger(event.tfinger));
                break;
            case SDL_FINGERUP:
                _input.Release(static_cast<int>(event.tfinger.fingerId), finger(event.tfinger), seconds());
                break;
            case SDL_TEXTINPUT:
                _input.Type(event.text.text);
                break;
            case SDL_KEYUP:
                _input.SetKeyDown(static_cast<Scancode>(event.key.keysym.scancode), false);
                // Acts on release, so a held key goes back once.
                if (event.key.keysym.sym == SDLK_ESCAPE || event.key.keysym.sym == SDLK_AC_BACK)
                    _input.GoBack();
                break;
            case SDL_KEYDOWN: {
                // Repeats do not count as a new press of the held key, but they do reach PressKey
                // below, so holding Backspace sends it again and again.
                if (!event.key.repeat)
                    _input.SetKeyDown(static_cast<Scancode>(event.key.keysym.scancode), true);
                static constexpr std::pair<SDL_Keycode, Key> keys[] = {
                    {SDLK_BACKSPACE, Key::Backspace}, {SDLK_DELETE, Key::Delete}, {SDLK_LEFT, Key::Left},
                    {SDLK_RIGHT, Key::Right},         {SDLK_HOME, Key::Home},     {SDLK_END, Key::End},
                    {SDLK_RETURN, Key::Enter},        {SDLK_KP_ENTER, Key::Enter}};
                for (const auto& [code, key] : keys) {
                    if (event.key.keysym.sym == code) _input.PressKey(key);
                }
                break;
            }
            default:
                break;
        }
    }
}

}  // namespace platform
