#pragma once

namespace game {

enum class HpHudType { Damage, DamageSelf, Heal, Notify };
enum class NotifyHudType { Bad, Good, Neutral };
enum class NotifyHudPriority { Low, Normal, Great };

}  // namespace game
