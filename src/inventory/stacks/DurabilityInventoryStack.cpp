/*
 * Keeps an item's durability between 0 and the design's maximum, writes it to the stack's save
 * node and raises events when it really changes.
 */
#include "inventory/stacks/DurabilityInventoryStack.h"

#include "design/Factory.h"
#include "design/RawNodeExtension.h"
#include "platform/base/Math.h"

#include <algorithm>

namespace game {

// A save without durability means a new item at full durability, and a saved value above the
// maximum is cut to it. The maximum must be declared before the saved value, which is initialized
// from it.
DurabilityInventoryStack::DurabilityInventoryStack(const std::string& id, const NodePtr& design,
                                                   const NodePtr& save)
    : OneUnitStack(id, design),
      _maxDurability(Raw::GetInt(design, "max_durability", 0)),
      _brokeable(Raw::GetBool(design, "brokeable", true)),
      _durabilityValue(Node(), "durability",
                       std::min(Raw::GetInt(save, "durability", _maxDurability), _maxDurability)) {}

int DurabilityInventoryStack::ChangeDurability(int diff) {
    const int old = _durabilityValue;
    const int durability = AddClamped(old, diff, _maxDurability);
    if (durability != old) {
        _durabilityValue = durability;
        DurabilityChanged.Raise(*this, old, durability);
        Changed.Raise(*this);
    }
    // At durability 2 a diff of -3 gives -3 - 0 + 2 = -1. The double avoids int overflow for large
    // diffs.
    return TruncateToInt(1.0 * diff - durability + old);
}

// Building by type keeps the derived kind, and the stack's own node serves as the save.
Owned<IInventoryStack> DurabilityInventoryStack::Clone() const {
    return FactoryManager::Factory().Build<IInventoryStack>(Type(), Id(), Design(), Node());
}

UseDurabilityInventoryStack::UseDurabilityInventoryStack(const std::string& id, const NodePtr& design,
                                                         const NodePtr& save)
    : DurabilityInventoryStack(id, design, save), _dot(Raw::GetInt(design, "dot", 0)) {}

}  // namespace game
