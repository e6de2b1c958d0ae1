#pragma once

#include "design/Namespace.h"

#include <string_view>

namespace platform {
class JsonValue;
class ScriptCommands;
}  // namespace platform

namespace game {

/// The script commands `state`, `saved`, `progress`, `skip` and `kill`.
void RegisterSaveCommands(ScriptCommands& commands);

/// Evaluates `saved PATH OP VALUE` on a document; throws, with the actual value, unless it holds.
void CheckSavedValue(const JsonValue& document, std::string_view path, std::string_view op,
                     std::string_view value);

}  // namespace game
