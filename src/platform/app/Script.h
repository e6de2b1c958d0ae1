#pragma once

#include "platform/base/Vector.h"

#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// One line of a script that plays the game without a person. docs/scripts.md lists them for their writers.
struct ScriptCommand {
    enum class Kind {
        Wait,
        Until,
        Gone,
        TapObject,
        TapPoint,
        Hold,
        Drag,
        Swipe,
        Back,
        Type,
        Expect,
        Refuse,
        Shot,
        Tree,
        Pause,
        Resume,
        Log,
        Quit
    };

    Kind kind;
    int line;
    std::string name;  ///< of an object or a file
    std::string text;  ///< to type, to log, or expected
    bool hasText = false;
    double seconds = 0;
    Vector2 from{0, 0};  ///< or the way of a swipe
    Vector2 to{0, 0};
    std::string source;  ///< the line as written, for messages
};

/// Raises an error that names the line when one is no command or lacks what it needs.
std::vector<ScriptCommand> ParseScript(std::string_view text);

}  // namespace platform
