/*
 * Supplies what the resource kinds share: identity, the server clock and the order of events, with
 * AmountChanged raised before the general Changed.
 */
#include "rules/resources/Resource.h"

#include "design/GameContext.h"
#include "design/RawNodeExtension.h"

namespace game {

Resource::Resource(const std::string& id, const NodePtr& design)
    : _id(id), _type(RawNodeExtension::GetString(design, "type", "")) {}

void Resource::CallAmountChanged(double old, double value) {
    AmountChanged.Raise(*this, old, value);
    CallChanged();
}

double Resource::Now() { return GameContext::Current().TsNow().Now(); }

}  // namespace game
