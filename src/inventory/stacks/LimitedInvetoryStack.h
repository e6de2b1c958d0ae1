#pragma once

#include "inventory/stacks/InventoryStack.h"

namespace game {

/// A limited inventory stack of stackable items: materials, food. An empty one stays in its cell until it is
/// removed.
class LimitedInvetoryStack : public InventoryStack {
 public:
    LimitedInvetoryStack(const std::string& id, const NodePtr& design, const NodePtr& save);

    int GetAmount() const override { return _amountValue; }
    int MaxAmount() const override { return _maxAmount; }
    int ChangeAmount(int diff) override;
    bool IsEmpty() const override { return _amountValue == 0; }
    bool CheckMerge(const IInventoryStack& stack) const override;
    void Merge(IInventoryStack& stack) override;
    Owned<IInventoryStack> Clone() const override;

 private:
    int _maxAmount;
    Saved<int> _amountValue;
};

}  // namespace game
