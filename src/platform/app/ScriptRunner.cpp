/*
 * Plays a parsed script inside the frame loop of a world, turning its actions into presses, moves
 * and keys on Input. Run takes the lines in order, and RunStep runs an action, also the nested
 * ones of conditions and loops, then waits for the end of the frame. Failures meet in Fail:
 * exceptions caught by RunStep, reasons given by routines, logged errors and an early quit. Both
 * Fail and the end of Run raise Ended. Begin must come before the methods that use `_input`.
 */
#include "platform/app/ScriptRunner.h"

#include "platform/base/Log.h"
#include "platform/input/Input.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvases.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/TextOverflows.h"

#include <csignal>
#include <cstring>
#include <stdexcept>

#include <unistd.h>

namespace platform {
namespace {

constexpr int GestureFinger = 10;  // scripts number theirs 0 to 9

/// A plain buffer, because the signal handler reads it.
char currentLine[256] = "the start of the script";

// Uses write and a text prepared beforehand, because a signal handler may not allocate or lock.
// Restoring the default action before raising again lets the process end with the original signal.
void ReportCrash(int signal) {
    const char* kind = sigdescr_np(signal);
    for (const char* part : {"error: the game crashed in ", static_cast<const char*>(currentLine), ": ",
                             kind ? kind : "unknown signal", "\n"}) {
        if (write(STDERR_FILENO, part, std::strlen(part)) < 0) break;
    }
    std::signal(signal, SIG_DFL);
    std::raise(signal);
}

}  // namespace

ScriptRunner::~ScriptRunner() { RemoveLogSink(_sink); }

void ScriptRunner::InstallCrashHandler() {
    for (const int signal : {SIGSEGV, SIGABRT, SIGFPE, SIGBUS, SIGILL}) std::signal(signal, ReportCrash);
}

void ScriptRunner::Begin(Input& input, Script script) {
    _input = &input;
    _script = std::move(script);
    // The sink may be called on a worker thread, so it only sets the atomic flag; OnLateFrame
    // turns that into a failure.
    _sink = AddLogSink([this](LogLevel level, std::string_view) {
        if (level == LogLevel::Error) _sawError = true;
    });
    StartRoutine(Run());
}

void ScriptRunner::OnLateFrame() {
    if (_sawError) Fail("an error was logged");
}

void ScriptRunner::OnGameQuit() {
    // `_next` already points behind the current line. A `quit` there is no failure, since the game
    // has just done what it asks.
    if (!_stopped && _next < _script.lines.size() && _script.lines[_next].source != "quit")
        Fail("the game quit before the end of the script");
}

void ScriptRunner::Fail(const std::string& reason) {
    // The guard also covers the LogError below: that error reaches the sink too, and OnLateFrame
    // may call Fail again.
    if (_failed) return;
    _failed = true;
    LogError(std::string(currentLine) + (_step.empty() ? "" : ", at \"" + _step + "\"") + ": " + reason);
    StopRoutines();
    Ended.Raise();
}

/// A frame passes between two lines, so each line sees the effect of the input that the last one queued.
Routine ScriptRunner::Run() {
    co_await EndOfFrame{};
    while (!_stopped && _next < _script.lines.size()) {
        const ScriptLine& line = _script.lines[_next++];
        const std::string place =
            "line " + std::to_string(line.number) + " of the script, \"" + line.source + "\"";
        // Copying one byte less than the buffer holds keeps its final zero, so a long line is cut
        // but stays terminated.
        std::strncpy(currentLine, place.c_str(), sizeof currentLine - 1);
        co_await RunStep(line.action, "");
    }
    _stopped = true;
    Ended.Raise();
}

Routine ScriptRunner::RunStep(ScriptAction action, std::string source) {
    // `source` now holds the outer step's text until the swap below puts it back, so nested steps
    // behave like a stack.
    std::swap(_step, source);
    try {
        if (action.immediate) action.immediate(*this);
        if (action.routine) co_await action.routine(*this);
    } catch (const std::exception& error) {
        Fail(error.what());
    }
    co_await EndOfFrame{};
    std::swap(_step, source);
    WarnOfTextOverflows();
}

void ScriptRunner::WarnOfTextOverflows() {
    GetWorld().Single<Canvases>().UpdateLayouts();
    for (const std::string& message : FindTextOverflows(GetWorld())) {
        if (_overflows.insert(message).second) LogWarning(message);
    }
}

void ScriptRunner::SetPaused(bool paused) {
    if (paused) _fingers.clear();  // Input cancels them
    _input->SetPaused(paused);
}

void ScriptRunner::SetFocused(bool focused) {
    if (!focused) _fingers.clear();
    _input->SetFocused(focused);
}

VisibleObject ScriptRunner::Require(const std::string& path) const {
    const std::optional<VisibleObject> found = FindVisible(GetWorld(), path);
    if (!found) throw std::runtime_error("\"" + path + "\" is not visible");
    return *found;
}

Vector2 ScriptRunner::PointOn(const std::string& path) const {
    const VisibleObject visible = Require(path);
    if (const std::optional<Vector2> point = visible.FindTouchPoint()) return *point;
    // Nothing of the object can be touched, so a hit test at its centre finds what to name as the
    // cover.
    const SceneObject* cover = GetWorld().Single<Pointers>().HitTest(visible.rect.Center());
    throw std::runtime_error("\"" + path + "\" is covered by " + cover->Path());
}

void ScriptRunner::FingerDown(int finger, Vector2 position) {
    if (!_fingers.emplace(finger, position).second) throw std::runtime_error("the finger is already down");
    _input->Press(finger, position);
}

void ScriptRunner::FingerUp(int finger) {
    _input->Release(finger, FingerPosition(finger));
    _fingers.erase(finger);
}

Vector2 ScriptRunner::FingerPosition(int finger) const {
    const auto it = _fingers.find(finger);
    if (it == _fingers.end()) throw std::runtime_error("the finger is not down");
    return it->second;
}

Routine ScriptRunner::MoveFinger(int finger, Vector2 to, double seconds) {
    const Vector2 from = FingerPosition(finger);
    // With frames of 0.1 s and `seconds` 0.25, the moves queued are at 0.4 and 0.8 of the way, and
    // then `to` itself.
    const double begin = Time().unscaledNow - Time().unscaledDelta;  // the first step is queued at once
    while (Time().unscaledNow < begin + seconds) {
        const auto progress = static_cast<float>((Time().unscaledNow - begin) / seconds);
        if (to != from) _input->Move(finger, from + (to - from) * progress);
        co_await EndOfFrame{};
    }
    if (to == from) co_return;
    _fingers[finger] = to;
    _input->Move(finger, to);
    co_await EndOfFrame{};
}

Routine ScriptRunner::Wait(double seconds) {
    if (_input->IsPaused()) {
        // A paused game is not waited for frame by frame; listeners learn of the whole time at
        // once.
        Slept.Raise(seconds);
        co_return;
    }
    const double end = Time().unscaledNow + seconds;
    while (Time().unscaledNow < end) co_await EndOfFrame{};
}

Routine ScriptRunner::Drag(Vector2 from, Vector2 to, double seconds) {
    FingerDown(GestureFinger, from);
    co_await EndOfFrame{};
    co_await MoveFinger(GestureFinger, to, seconds);
    FingerUp(GestureFinger);
    co_await EndOfFrame{};
}

Routine ScriptRunner::HoldKey(Scancode key, double seconds) {
    _input->SetKeyDown(key, true);
    co_await Wait(seconds);
    _input->SetKeyDown(key, false);
    co_await EndOfFrame{};
}

}  // namespace platform
