/*
 * Stores an amount with the time of its last write and sets it to 0 on the first read in another
 * window. That reset is an ordinary write, so it raises events.
 */
#include "rules/resources/ExpiringResource.h"

#include "rules/Rule.h"

namespace game {

ExpiringResource::ExpiringResource(const std::string& id, const NodePtr& design, const NodePtr& save)
    : Resource(id, design),
      _begin(RawNodeExtension::GetLong(design, "begin", 0)),
      _period(AboveZero("period", RawNodeExtension::GetLong(design, "period", 0))),
      _ts(Node(), "ts", RawNodeExtension::GetLong(save, "ts", 0)),
      _amount(Node(), "amount", RawNodeExtension::GetDouble(save, "amount", 0)) {}

double ExpiringResource::Amount() {
    // With begin 0 and period 86400, 86399 is in window 0 and 86400 in window 1.
    if (WindowAt(static_cast<int64_t>(Now())) != WindowAt(_ts)) SetAmount(0);
    return _amount;
}

void ExpiringResource::SetAmount(double value) {
    const double old = _amount;
    _ts = static_cast<int64_t>(Now());
    _amount = value;
    CallAmountChanged(old, value);
}

}  // namespace game
