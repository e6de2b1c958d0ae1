#pragma once

#include "inventory/stacks/InventoryStack.h"

namespace game {

/// One tool, weapon or garment that wears out. The caller that wears it down removes it when it breaks.
class DurabilityInventoryStack : public OneUnitStack {
 public:
    /// A new one is whole.
    DurabilityInventoryStack(const std::string& id, const NodePtr& design, const NodePtr& save);

    int Durability() const { return _durabilityValue; }
    int MaxDurability() const { return _maxDurability; }
    /// It falls to pieces at 0. Others stay and can be repaired.
    bool Brokeable() const { return _brokeable; }
    /// Returns what could not be added or taken.
    int ChangeDurability(int diff);

    void Merge(IInventoryStack&) override {}
    Owned<IInventoryStack> Clone() const override;

    /// With the old and the new durability.
    Event<DurabilityInventoryStack&, int, int> DurabilityChanged;

 private:
    int _maxDurability;
    bool _brokeable;
    Saved<int> _durabilityValue;
};

/// Wears out by being worn.
class UseDurabilityInventoryStack : public DurabilityInventoryStack {
 public:
    UseDurabilityInventoryStack(const std::string& id, const NodePtr& design, const NodePtr& save);
    /// What it loses each time that worn items lose something.
    int Dot() const { return _dot; }

 private:
    int _dot;
};

}  // namespace game
