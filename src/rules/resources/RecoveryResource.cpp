/*
 * Derives the amount from elapsed server time. The saved _ts marks the start of the current unit,
 * and queries first turn the full intervals since then into units.
 */
#include "rules/resources/RecoveryResource.h"

#include "rules/Rule.h"

#include <algorithm>
#include <cmath>

namespace game {

RecoveryResource::RecoveryResource(const std::string& id, const NodePtr& design, const NodePtr& save)
    : Resource(id, design),
      _timeRecovery(AboveZero("time_recovery", RawNodeExtension::GetDouble(design, "time_recovery", 0))),
      _maxAmount(RawNodeExtension::GetDouble(design, "max_amount", 0)),
      _amount(Node(), "amount", RawNodeExtension::GetDouble(save, "amount", 0)),
      _ts(Node(), "ts", RawNodeExtension::GetDouble(save, "ts", 0)) {}

double RecoveryResource::Amount() {
    Update(Now());
    return _amount;
}

void RecoveryResource::SetAmount(double value) {
    const double old = _amount;
    // Without this, time spent at the cap would count as recovery. A write that starts below the
    // cap leaves _ts alone and so keeps the progress.
    if (old >= _maxAmount && value < _maxAmount) _ts = Now();
    _amount = value;
    if (value != old) CallAmountChanged(old, value);
}

void RecoveryResource::Update(double now) {
    if (_amount >= _maxAmount) return;
    const double old = _amount;
    const double units = std::floor((now - _ts) / _timeRecovery);
    // Keeps the remainder: from 1000 to 1130 at 60 seconds a unit, two units are added and _ts
    // becomes 1120.
    _ts = now - std::fmod(now - _ts, _timeRecovery);
    _amount = std::min(_maxAmount, old + std::max(0.0, units));
    if (_amount != old) CallAmountChanged(old, _amount);
}

double RecoveryResource::Ts() {
    Update(Now());
    return _ts;
}

double RecoveryResource::TsAtAmount(double target) {
    const double now = Now();
    Update(now);
    const double reachable = std::min(target, _maxAmount);
    return reachable > _amount ? _ts + _timeRecovery * (reachable - _amount) : now;
}

double RecoveryResource::AmountAfterTime(double seconds) {
    const double now = Now();
    Update(now);
    // The negated comparison also catches NaN.
    if (!(seconds > 0)) return _amount;
    if (_amount >= _maxAmount) return _maxAmount;
    // Counting from _ts includes the progress so far: at 1130 with _ts 1120, 49 seconds add
    // nothing and 50 add one unit.
    return std::min(_maxAmount, std::floor((now + seconds - _ts) / _timeRecovery) + _amount);
}

}  // namespace game
