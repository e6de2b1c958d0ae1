#pragma once

#include <string>
#include <vector>

namespace platform {
class ScriptCommands;
}

namespace game {

class BuilderController;

/// Compares the scene grids with the model, cell by cell: the same building, in the view of its grade, at its
/// place and rotation. Returns a line for each difference.
std::vector<std::string> FindBaseMismatches(const BuilderController& builder);

/// The script command "check-base".
void RegisterBuilderCommands(platform::ScriptCommands& commands);

}  // namespace game
