#pragma once

#include "platform/app/Script.h"
#include "platform/base/Event.h"
#include "platform/scene/Component.h"
#include "platform/ui/VisibleObjects.h"

#include <atomic>
#include <map>
#include <string>

namespace platform {

class Input;
enum class Scancode : int;

/// Runs a play script, one line at the end of a frame, through the same input path as a player. The first
/// line that fails, or the first logged error, ends the run and is reported. Created by Application.
class ScriptRunner : public Component {
 public:
    ~ScriptRunner() override;

    void Begin(Input& input, Script script);
    void OnLateFrame() override;
    bool HasFailed() const { return _failed; }
    /// The game quit by itself: a failure unless the current line is the last.
    void OnGameQuit();

    /// After the last line, or the first that failed.
    Event<> Ended;
    /// Seconds that pass without frames, as when the game is in the background.
    Event<double> Slept;
    /// The process is to end at once, as if it had been killed.
    Event<> Killed;

    /// Installs signal handlers that report the current line on a crash.
    static void InstallCrashHandler();

    // For commands. What is not a routine throws when it cannot be done.
    Input& GetInput() const { return *_input; }
    const Script& GetScript() const { return _script; }
    void Fail(const std::string& reason);
    /// Skips the remaining lines.
    void Stop() { _stopped = true; }
    void SetPaused(bool paused);
    void SetFocused(bool focused);

    /// The visible object of that path; see FindVisible.
    VisibleObject Require(const std::string& path) const;
    /// A screen position where a touch reaches it.
    Vector2 PointOn(const std::string& path) const;

    void FingerDown(int finger, Vector2 position);
    void FingerUp(int finger);
    Vector2 FingerPosition(int finger) const;
    Routine MoveFinger(int finger, Vector2 to, double seconds);

    /// Runs a command as a step of the current line, and lets a frame pass. `source` is added to a failure.
    Routine RunStep(ScriptAction action, std::string source);

    Routine Wait(double seconds);
    /// These use a finger of their own, so they work while numbered fingers are down.
    Routine Drag(Vector2 from, Vector2 to, double seconds);
    Routine Hold(Vector2 position, double seconds) { return Drag(position, position, seconds); }
    Routine HoldKey(Scancode key, double seconds);

 private:
    Routine Run();
    void WarnOfTextOverflows();

    Input* _input = nullptr;
    Script _script;
    size_t _next = 0;                  // index of the line after the current one
    std::string _step;                 // the innermost step of the current line, if it has steps
    std::map<int, Vector2> _fingers;   // those that are down
    std::set<std::string> _overflows;  // already reported
    int _sink = 0;
    std::atomic<bool> _sawError = false;  // worker threads log too
    bool _failed = false;
    bool _stopped = false;
};

}  // namespace platform
