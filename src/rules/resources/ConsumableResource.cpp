/*
 * Grows an amount by a fixed step for each full period of server time while it is switched on.
 * Reading the amount first catches up to the current time, so a read can raise change events.
 */
#include "rules/resources/ConsumableResource.h"

#include "platform/base/Math.h"
#include "rules/Rule.h"

#include <algorithm>

namespace game {

ConsumableResource::ConsumableResource(const std::string& id, const NodePtr& design, const NodePtr& save)
    : Resource(id, design),
      _period(AboveZero("period", RawNodeExtension::GetInt(design, "period", 0))),
      _step(RawNodeExtension::GetInt(design, "step", 0)),
      _maximum(RawNodeExtension::GetInt(design, "maximum", 0)),
      _ts(Node(), "ts", RawNodeExtension::GetDouble(save, "ts", 0)),
      _amount(Node(), "amount", RawNodeExtension::GetInt(save, "amount", 0)),
      _startTime(Now()) {}

double ConsumableResource::Amount() {
    if (_isRunning) Update(Now());
    return _amount;
}

void ConsumableResource::SetAmount(double value) {
    const double old = _amount;
    _amount = std::min<double>(std::max(value, 0.0), _maximum);
    _startTime = Now();
    if (_amount != old) CallAmountChanged(old, _amount);
}

// With period 60 and step 1, 150 seconds give two periods: the amount rises by 2 and 30 seconds
// stay in _ts for the next call.
void ConsumableResource::Update(double now) {
    if (!_isRunning) return;
    const double old = _amount;
    const double elapsed = now - _startTime + _ts;
    _startTime = now;
    const int64_t periods = TruncateToInt(elapsed / _period);
    _ts = elapsed - static_cast<double>(_period * periods);
    _amount = std::min<double>(old + static_cast<double>(_step * periods), _maximum);
    if (_amount != old) CallAmountChanged(old, _amount);
}

void ConsumableResource::SetIsRunning(bool value) {
    // Starts counting from now, or the time spent switched off would be added as growth.
    if (value) _startTime = Now();
    _isRunning = value;
}

}  // namespace game
