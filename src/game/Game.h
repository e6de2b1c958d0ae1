#pragma once

namespace game {

struct Options;

/// Runs the game and returns the process's exit code.
int Play(const Options& options);

}  // namespace game
