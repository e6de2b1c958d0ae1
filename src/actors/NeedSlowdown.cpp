/*
 * Multiplies the move speed by 0.275 when the watched amount reaches its maximum and divides it
 * back when it drops below.
 */
#include "actors/NeedSlowdown.h"

#include "rules/resources/ConsumableResource.h"
#include "rules/resources/ResourceCollection.h"

#include <cmath>

namespace game {

NeedSlowdown::NeedSlowdown(const ResourceCollection& stats)
    : _moveSpeed(stats["move_speed"]),
      _defecate(stats.Get<ConsumableResource>("defecate")),
      _isFull(IsFull(_defecate.Amount())) {
    _defecate.AmountChanged.Add<&NeedSlowdown::OnDefecateChanged>(this);
}

// The tolerance absorbs rounding: with a maximum of 100, 99.9995 counts as full.
bool NeedSlowdown::IsFull(double amount) const { return std::abs(amount - _defecate.Maximum()) < 0.001; }

void NeedSlowdown::OnDefecateChanged(IResource&, double, double amount) {
    // Only a crossing passes; repeated changes at the maximum would compound the factor.
    if (IsFull(amount) == _isFull) return;
    _isFull = !_isFull;
    constexpr double Slow = 0.275f;  // a widened float: saved speeds were multiplied by exactly this
    _moveSpeed.SetAmount(_isFull ? _moveSpeed.Amount() * Slow : _moveSpeed.Amount() / Slow);
}

}  // namespace game
