#pragma once

#include "platform/app/Script.h"
#include "platform/base/Event.h"
#include "platform/scene/Component.h"
#include "platform/ui/VisibleObjects.h"

#include <atomic>
#include <string>
#include <vector>

namespace platform {

class Input;

/// Plays a script: feeds the input as a finger would, looks at the screen as an eye would. The first line
/// that fails and the first logged error end the run and are named.
class ScriptRunner : public Component {
 public:
    ~ScriptRunner() override;

    void Begin(Input& input, std::vector<ScriptCommand> commands);
    void OnLateFrame() override;
    bool HasFailed() const { return _failed; }

    /// After the last line, or the first that failed.
    Event<> Ended;
    /// So many seconds pass without frames, since the game is in the background.
    Event<double> Slept;

    /// From now on a crash of the program says in which line it came, and of what kind it is.
    static void NameCrashes();

 private:
    Routine PlayAll();
    Routine Play(const ScriptCommand& command);
    Routine PlayTouch(Vector2 from, Vector2 to, double seconds);
    Routine WaitUntilShown(const ScriptCommand& command, bool shown);

    const VisibleObject* Find(const std::string& name) const;
    void Check(const ScriptCommand& command) const;
    Vector2 PointOn(const std::string& name) const;
    void WriteTree(const std::string& file) const;
    void Fail(const std::string& reason);

    Input* _input = nullptr;
    std::vector<ScriptCommand> _commands;
    std::vector<VisibleObject> _shown;  // in the frame that was drawn last
    int _sink = 0;
    std::atomic<bool> _sawError = false;  // workers log too
    bool _failed = false;
};

}  // namespace platform
