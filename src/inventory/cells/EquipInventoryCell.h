#pragma once

#include "inventory/cells/InventoryCell.h"

namespace game {

class IEquipBehaviour;

/// An equipment slot: its item's equipment behaviour applies to the character. The item's description must
/// have one.
class EquipInventoryCell : public TagInventoryCell {
 public:
    using TagInventoryCell::TagInventoryCell;
    void Add(const IInventoryStack& stack) override;
    bool CheckRemove(const IInventoryCell* other) const override;
    void Remove() override;

 private:
    using Hook = void (IEquipBehaviour::*)(IEntity*, IInventoryStack&) const;

    void OnStackChanged(IInventoryStack& stack) override;
    void Call(Hook hook, IInventoryStack& stack) const;
};

}  // namespace game
