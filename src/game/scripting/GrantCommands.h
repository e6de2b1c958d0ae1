#pragma once

#include "design/Namespace.h"

#include <string>

namespace platform {
class ScriptCommands;
}  // namespace platform

namespace game {

class Inventories;
class Player;

/// The script commands `grant` and `empty-bag`, which spare a script the gathering and the tidying up.
void RegisterGrantCommands(ScriptCommands& commands);

/// From 1, as the HUD shows it.
int LevelOf(Player& player);
/// Raises the player to that level, with the rewards of the levels passed. Never lowers it.
void GrantLevel(Player& player, int level);
/// Throws when the items do not fit.
void GrantItems(Inventories& bag, const std::string& id, int amount);

}  // namespace game
