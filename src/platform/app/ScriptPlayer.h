#pragma once

#include "platform/app/Script.h"
#include "platform/scene/Component.h"
#include "platform/ui/ShownObjects.h"

#include <string>
#include <vector>

namespace platform {

class Application;

/// Plays a script: feeds the input as a finger would, looks at the screen as an eye would. The first line
/// that fails, the first logged error and a crash end the run and are named.
class ScriptPlayer : public Component {
 public:
    ~ScriptPlayer() override;

    void Begin(Application& application, std::vector<ScriptCommand> commands);
    bool HasFailed() const { return _failed; }

 private:
    Routine PlayAll();
    Routine Play(const ScriptCommand& command);
    Routine PlayTouch(Vector2 from, Vector2 to, double seconds);
    Routine WaitUntilShown(const ScriptCommand& command, bool shown);

    const ShownObject* Find(const std::string& name) const;
    void Check(const ScriptCommand& command) const;
    Vector2 PointOn(const std::string& name) const;
    void WriteTree(const std::string& file) const;
    void Fail(const std::string& reason);

    Application* _application = nullptr;
    std::vector<ScriptCommand> _commands;
    std::vector<ShownObject> _shown;  // in the frame that was drawn last
    int _sink = 0;
    bool _failed = false;
};

}  // namespace platform
