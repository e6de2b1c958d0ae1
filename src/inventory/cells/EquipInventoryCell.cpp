#include "inventory/cells/EquipInventoryCell.h"

#include "design/GameContext.h"
#include "design/References.h"
#include "inventory/IEquipBehaviour.h"
#include "inventory/IInventoryStack.h"
#include "inventory/items/ItemDescription.h"

namespace game {
namespace {

const IEquipBehaviour& BehaviourOf(const IInventoryStack& stack) {
    return GameContext::Current().Design().Items().Get<EquipItemDescription>(stack.Id()).EquipBehaviour();
}

}  // namespace

void EquipInventoryCell::Add(const IInventoryStack& stack) {
    TagInventoryCell::Add(stack);
    if (Stack()) Call(&IEquipBehaviour::Weared, *Stack());
}

bool EquipInventoryCell::CheckRemove(const IInventoryCell* other) const {
    return IsEmpty() || BehaviourOf(*Stack()).CheckRemove(Character(), *Stack(), other);
}

void EquipInventoryCell::Remove() {
    if (Stack()) Call(&IEquipBehaviour::Removed, *Stack());
    TagInventoryCell::Remove();
}

void EquipInventoryCell::OnStackChanged(IInventoryStack& stack) {
    TagInventoryCell::OnStackChanged(stack);
    Call(&IEquipBehaviour::Changed, stack);
}

/// An error in an item's design data must not lose the item between two cells: it is logged, and the move
/// continues.
void EquipInventoryCell::Call(Hook hook, IInventoryStack& stack) const {
    Guarded("the behaviour of worn items", [&] { (BehaviourOf(stack).*hook)(Character(), stack); });
}

}  // namespace game
