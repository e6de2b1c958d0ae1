#pragma once

#include "actors/NotifyHudType.h"

namespace game {

enum class HpHudType { Damage, DamageSelf, Heal, Notify };
enum class NotifyHudPriority { Low, Normal, Great };

}  // namespace game
