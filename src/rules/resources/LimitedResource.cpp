/*
 * Caps each written amount at the base maximum plus a saved boost. A loaded amount is taken as it
 * is.
 */
#include "rules/resources/LimitedResource.h"

#include "design/RawNodeExtension.h"

#include <algorithm>

namespace game {

LimitedResource::LimitedResource(const std::string& id, const NodePtr& design, const NodePtr& save)
    : Resource(id, design),
      _maxAmount(RawNodeExtension::GetDouble(design, "max_amount", 0)),
      _amount(Node(), "amount", RawNodeExtension::GetDouble(save, "amount", 0)),
      _boost(Node(), "boost", RawNodeExtension::GetDouble(save, "boost", 0)) {}

void LimitedResource::SetAmount(double value) {
    const double old = _amount;
    _amount = std::min(value, Maximum());
    CallAmountChanged(old, _amount);
}

// Raises no AmountChanged, as the amount stays: with a base of 100, an amount of 120 survives the
// boost's fall from 20 to 0.
void LimitedResource::SetBoostAmount(double value) {
    const double old = _boost;
    _boost = value;
    BoostChanged.Raise(*this, old, value);
    CallChanged();
}

}  // namespace game
