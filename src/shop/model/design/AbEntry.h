#pragma once

#include "world/player/Player.h"

#include <stdexcept>
#include <string>
#include <vector>

namespace game {

/// The entry of the player's A/B group in a list of the design data; a shorter list gives its first entry.
inline const std::string& AbEntry(const std::vector<std::string>& list, const Player& player) {
    if (list.empty()) throw std::invalid_argument("an A/B list of the shop is empty");
    const auto group = static_cast<size_t>(player.AbVersion());
    return list[group < list.size() ? group : 0];
}

}  // namespace game
