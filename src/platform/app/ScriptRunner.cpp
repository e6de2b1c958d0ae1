#include "platform/app/ScriptRunner.h"

#include "platform/app/Input.h"
#include "platform/base/Log.h"
#include "platform/base/SafeFile.h"
#include "platform/json/Json.h"
#include "platform/render/Window.h"
#include "platform/scene/World.h"
#include "platform/ui/Pointers.h"

#include <chrono>
#include <csignal>
#include <cstring>
#include <stdexcept>

#include <unistd.h>

namespace platform {
namespace {

constexpr int Finger = 1;

/// The line that is being played, where a crash finds it.
char presentLine[256] = "the start of the script";

void NameTheCrash(int signal) {
    const char* kind = sigdescr_np(signal);
    for (const char* part : {"error: the game crashed in ", static_cast<const char*>(presentLine), ": ",
                             kind ? kind : "unknown signal", "\n"}) {
        if (write(STDERR_FILENO, part, std::strlen(part)) < 0) break;
    }
    std::signal(signal, SIG_DFL);
    std::raise(signal);
}

double RealTime() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

}  // namespace

ScriptRunner::~ScriptRunner() { RemoveLogSink(_sink); }

void ScriptRunner::NameCrashes() {
    for (const int signal : {SIGSEGV, SIGABRT, SIGFPE, SIGBUS, SIGILL}) std::signal(signal, NameTheCrash);
}

void ScriptRunner::Begin(Input& input, std::vector<ScriptCommand> commands) {
    _input = &input;
    _commands = std::move(commands);
    _sink = AddLogSink([this](LogLevel level, std::string_view) {
        if (level == LogLevel::Error) _sawError = true;
    });
    StartRoutine(PlayAll());
}

void ScriptRunner::OnLateFrame() {
    if (_sawError) Fail("an error was logged");
}

void ScriptRunner::Fail(const std::string& reason) {
    if (_failed) return;
    _failed = true;
    LogError(std::string(presentLine) + ": " + reason);
    StopRoutines();
    Ended.Raise();
}

/// Everything happens at the end of a frame: the picture is drawn, and what is fed now belongs to the next
/// one.
Routine ScriptRunner::PlayAll() {
    for (const ScriptCommand& command : _commands) {
        co_await EndOfFrame{};
        const std::string line =
            "line " + std::to_string(command.line) + " of the script, \"" + command.source + "\"";
        std::strncpy(presentLine, line.c_str(), sizeof presentLine - 1);
        co_await Play(command);
        if (command.kind == ScriptCommand::Kind::Quit) break;
    }
    Ended.Raise();
}

Routine ScriptRunner::Play(const ScriptCommand& command) {
    using Kind = ScriptCommand::Kind;
    _shown = VisibleObjects(GetWorld());
    try {
        switch (command.kind) {
            case Kind::Wait: {
                if (_input->IsPaused()) {
                    Slept.Raise(command.seconds);
                    break;
                }
                const double end = Time().unscaledNow + command.seconds;
                while (Time().unscaledNow < end) co_await EndOfFrame{};
                break;
            }
            case Kind::Until:
            case Kind::Gone:
                co_await WaitUntilShown(command, command.kind == Kind::Until);
                break;
            case Kind::TapObject:
            case Kind::Hold: {
                const Vector2 point = PointOn(command.name);
                co_await PlayTouch(point, point, command.seconds);
                break;
            }
            case Kind::TapPoint:
                co_await PlayTouch(command.from, command.from, 0);
                break;
            case Kind::Drag:
                co_await PlayTouch(command.from, command.to, command.seconds);
                break;
            case Kind::Swipe: {
                const Vector2 point = PointOn(command.name);
                co_await PlayTouch(point, point + command.to, command.seconds);
                break;
            }
            case Kind::Back:
                _input->GoBack();
                co_await EndOfFrame{};
                break;
            case Kind::Type:
                if (!GetWorld().Single<Pointers>().Selected())
                    throw std::runtime_error("no field was tapped that could take it");
                _input->Type(command.text);
                co_await EndOfFrame{};
                break;
            case Kind::Expect:
            case Kind::Refuse:
                Check(command);
                break;
            case Kind::Shot:
                WritePng(Window::Current()->ReadPixels(), command.name);
                break;
            case Kind::Tree:
                WriteTree(command.name);
                break;
            case Kind::Pause:
            case Kind::Resume:
                _input->SetPaused(command.kind == Kind::Pause);
                co_await EndOfFrame{};
                break;
            case Kind::Log:
                Log(command.text);
                break;
            case Kind::Quit:
                break;
        }
    } catch (const std::exception& error) {
        Fail(error.what());
    }
}

Routine ScriptRunner::PlayTouch(Vector2 from, Vector2 to, double seconds) {
    const double begin = Time().unscaledNow;
    _input->Press(Finger, from);
    co_await EndOfFrame{};
    while (Time().unscaledNow < begin + seconds) {
        const double passed = (Time().unscaledNow - begin) / seconds;
        if (to != from) _input->Move(Finger, from + (to - from) * static_cast<float>(passed));
        co_await EndOfFrame{};
    }
    if (to != from) {
        _input->Move(Finger, to);
        co_await EndOfFrame{};
    }
    _input->Release(Finger, to);
    co_await EndOfFrame{};  // the frame in which the interface hears of it
}

Routine ScriptRunner::WaitUntilShown(const ScriptCommand& command, bool shown) {
    const double end = Time().unscaledNow + command.seconds;
    const double realEnd = RealTime() + command.seconds;
    while ((Find(command.name) != nullptr) != shown) {
        // Machines differ in speed, and a server answers in real time: both clocks must have run out.
        if (Time().unscaledNow > end && RealTime() > realEnd) {
            Fail(shown ? "it did not appear" : "it did not go away");
            co_return;
        }
        co_await EndOfFrame{};
        _shown = VisibleObjects(GetWorld());
    }
}

const VisibleObject* ScriptRunner::Find(const std::string& name) const {
    for (const VisibleObject& object : _shown) {
        if (object.name == name) return &object;
    }
    return nullptr;
}

Vector2 ScriptRunner::PointOn(const std::string& name) const {
    const VisibleObject* object = Find(name);
    if (!object) throw std::runtime_error("it is not to be seen");
    const Vector2 point = object->rect.Center();
    if (!object->isReachable) throw std::runtime_error("something else is in the way of a finger");
    return point;
}

void ScriptRunner::Check(const ScriptCommand& command) const {
    const VisibleObject* object = Find(command.name);
    if (command.kind == ScriptCommand::Kind::Refuse) {
        if (object) throw std::runtime_error("it is to be seen");
    } else if (!object) {
        throw std::runtime_error("it is not to be seen");
    } else if (command.hasText && object->text != command.text) {
        throw std::runtime_error("it shows \"" + object->text + "\"");
    }
}

void ScriptRunner::WriteTree(const std::string& file) const {
    const ListPtr list = JsonList::Make();
    for (const VisibleObject& object : _shown) {
        const NodePtr node = JsonNode::Make();
        node->Set("name", object.name);
        const ListPtr rect = JsonList::Make();
        for (const float number : {object.rect.x, object.rect.y, object.rect.width, object.rect.height}) {
            rect->Add(number);
        }
        node->Set("rect", rect);
        if (!object.text.empty()) node->Set("text", object.text);
        list->Add(node);
    }
    if (!ReplaceFile(file, WriteJson(list, JsonStyle::Readable)))
        throw std::runtime_error("it cannot be written");
}

}  // namespace platform
