#pragma once

namespace game {

/// How a text over a character looks: what it says, or what happens to it.
enum class NotifyHudType { Bad, Good, Neutral };

}  // namespace game
