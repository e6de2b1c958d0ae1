#pragma once

#include "actors/NotifyHudType.h"

namespace game {

/// Despite the names, `Damage` is what the player takes and `DamageSelf` what anybody else takes.
enum class HpHudType { Damage, DamageSelf, Heal, Notify };
enum class NotifyHudPriority { Low, Normal, Great };

}  // namespace game
