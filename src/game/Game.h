#pragma once

namespace game {

struct Options;

/// Starts the game, plays it to its end and returns what the program returns.
int Play(const Options& options);

}  // namespace game
