#pragma once

#include "inventory/cells/InventoryCell.h"

namespace game {

class IEquipBehaviour;

/// A place on the body of a character: what is put there works on him. The item needs a description with an
/// equipment behaviour.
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
