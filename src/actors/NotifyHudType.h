#pragma once

namespace game {

/// The style of a floating text over a character: speech or a notice.
enum class NotifyHudType { Bad, Good, Neutral };

}  // namespace game
