#pragma once

#include "inventory/stacks/InventoryStack.h"

namespace game {

/// One tool, weapon or garment that wears out. The caller that wears it down removes it when it breaks.
class DurabilityInventoryStack : public OneUnitStack {
 public:
    /// A new one has full durability.
    DurabilityInventoryStack(const std::string& id, const NodePtr& design, const NodePtr& save);

    int Durability() const { return _durabilityValue; }
    int MaxDurability() const { return _maxDurability; }
    /// Breakable: it is destroyed at durability 0. Other items stay in their cell.
    bool Brokeable() const { return _brokeable; }
    /// Clamps, and returns the part of `diff` that was not applied.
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

/// Loses durability over time while it is equipped.
class UseDurabilityInventoryStack : public DurabilityInventoryStack {
 public:
    UseDurabilityInventoryStack(const std::string& id, const NodePtr& design, const NodePtr& save);
    /// The durability lost per pass of `UseDurabilitySystem`.
    int Dot() const { return _dot; }

 private:
    int _dot;
};

}  // namespace game
