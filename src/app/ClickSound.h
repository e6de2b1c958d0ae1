#pragma once

namespace game {

class GameManager;

/// The sound of every button. Silent during start-up, before there is a sound manager.
void PlayClickSound(const GameManager& manager);

}  // namespace game
