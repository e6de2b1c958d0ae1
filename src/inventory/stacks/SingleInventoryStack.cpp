/*
 * A one-unit stack without state: the save node goes unread, and a clone is rebuilt from the id
 * and design with an empty one.
 */
#include "inventory/stacks/SingleInventoryStack.h"

#include <stdexcept>

namespace game {

SingleInventoryStack::SingleInventoryStack(const std::string& id, const NodePtr& design, const NodePtr&)
    : OneUnitStack(id, design) {}

void SingleInventoryStack::Merge(IInventoryStack&) { throw std::logic_error("Not supported"); }

Owned<IInventoryStack> SingleInventoryStack::Clone() const {
    return MakeOwned<SingleInventoryStack>(Id(), Design(), JsonNode::Make());
}

}  // namespace game
