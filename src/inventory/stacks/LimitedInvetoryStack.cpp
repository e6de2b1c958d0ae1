/*
 * Keeps the amount of a stackable item between 0 and the design's maximum and moves units between
 * stacks of the same item. Merging goes through ChangeAmount on both sides, so each stack saves
 * its amount and raises its own events.
 */
#include "inventory/stacks/LimitedInvetoryStack.h"

#include "design/RawNodeExtension.h"
#include "platform/base/Math.h"

#include <algorithm>
#include <typeinfo>

namespace game {

LimitedInvetoryStack::LimitedInvetoryStack(const std::string& id, const NodePtr& design, const NodePtr& save)
    : InventoryStack(id, design),
      _maxAmount(Raw::GetInt(design, "max_amount", 0)),
      _amountValue(Node(), "amount", AddClamped(Raw::GetInt(save, "amount", 0), 0, _maxAmount)) {}

int LimitedInvetoryStack::ChangeAmount(int diff) {
    const int old = _amountValue;
    const int amount = AddClamped(old, diff, _maxAmount);
    if (amount != old) {
        _amountValue = amount;
        AmountChanged.Raise(*this, old, amount);
        Changed.Raise(*this);
    }
    // The double keeps the intermediate result from overflowing when diff is near the int limits.
    return TruncateToInt(1.0 * diff - amount + old);
}

// The exact class has to match as well as the id, so a derived kind does not merge with this one.
bool LimitedInvetoryStack::CheckMerge(const IInventoryStack& stack) const {
    return typeid(stack) == typeid(*this) && stack.Id() == Id();
}

void LimitedInvetoryStack::Merge(IInventoryStack& stack) {
    auto& other = dynamic_cast<LimitedInvetoryStack&>(stack);
    // Only what fits is moved: 18 and 15 with a maximum of 20 move 2 and leave 13 in the source.
    const int moved = AddClamped(_amountValue, other.GetAmount(), _maxAmount) - _amountValue;
    ChangeAmount(moved);
    other.ChangeAmount(-moved);
}

Owned<IInventoryStack> LimitedInvetoryStack::Clone() const {
    auto clone = MakeOwned<LimitedInvetoryStack>(Id(), Design(), JsonNode::Make());
    clone->ChangeAmount(_amountValue);
    return clone;
}

}  // namespace game
