#include "rules/resources/StaticResource.h"

#include "design/RawNodeExtension.h"
#include "platform/base/random/Random.h"

namespace game {
namespace {

/// With "init" a resource starts at a random number, which is then saved.
double InitialAmount(const NodePtr& design, const NodePtr& save) {
    const double saved = RawNodeExtension::GetDouble(save, "amount", 0);
    const bool draws = RawNodeExtension::GetBool(design, "init", false) && saved < 1;
    return draws ? Random::Shared().Int(1, (1 << 30) - 1) : saved;
}

}  // namespace

StaticResource::StaticResource(const std::string& id, const NodePtr& design, const NodePtr& save)
    : Resource(id, design), _amount(Node(), "amount", InitialAmount(design, save)) {}

void StaticResource::SetAmount(double value) {
    const double old = _amount;
    _amount = value;
    CallAmountChanged(old, value);
}

}  // namespace game
