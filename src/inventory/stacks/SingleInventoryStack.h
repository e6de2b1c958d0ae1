#pragma once

#include "inventory/stacks/InventoryStack.h"

namespace game {

/// One item without state: a backpack, a piece of furniture.
class SingleInventoryStack : public OneUnitStack {
 public:
    SingleInventoryStack(const std::string& id, const NodePtr& design, const NodePtr& save);
    void Merge(IInventoryStack& stack) override;
    Owned<IInventoryStack> Clone() const override;
};

}  // namespace game
