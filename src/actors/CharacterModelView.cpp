/*
 * Follows what a character wears and reports it by tag. The constructor subscribes to each
 * equipment cell and to the stack in it; after that the handlers move the durability subscription
 * along as items come and go, and raise the view's own events. The view keeps a reference to the
 * model and pointers to its cells, so the model has to outlive its use.
 */
#include "actors/CharacterModelView.h"

#include "actors/CharacterModel.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "inventory/Inventories.h"
#include "inventory/cells/InventoryCell.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "inventory/views/InventoryStackViews.h"
#include "inventory/views/InventoryViews.h"

namespace game {

CharacterModelView::CharacterModelView(CharacterModel& model) : _model(model) {
    for (TagInventoryCell* cell : model.EquipCells()) {
        cell->StackAdded.Add<&CharacterModelView::OnStackAdded>(this);
        cell->StackRemoved.Add<&CharacterModelView::OnStackRemoved>(this);
        // The stack of an empty cell is null; the cast in Subscribe then gives null and nothing is
        // subscribed.
        Subscribe(cell->Stack());
        _equip[cell->Tag()] = cell;
    }
}

TagInventoryCell& CharacterModelView::GetEquipCell(std::string_view tag) const {
    const auto cell = _equip.find(tag);
    if (cell != _equip.end()) return *cell->second;
    throw std::out_of_range("\"" + _model.Id() + "\" wears nothing as \"" + std::string(tag) + "\"");
}

int CharacterModelView::GetBodypartId(std::string_view tag) const {
    const References& design = GameContext::Current().Design();
    const TagInventoryCell& cell = GetEquipCell(tag);
    if (!cell.IsEmpty()) return design.InventoryStackViews()[cell.Stack()->Id()].Bodypart();
    // Bare skin belongs to the inventory that the cell is part of, so that part is looked up
    // first.
    const Inventory& part = *_model.Equip().InventoryParts().at(cell.InventoryIndex());
    return design.InventoryViews()[part.Id()].Cells()[cell.Id()].Bodypart();
}

void CharacterModelView::Subscribe(IInventoryStack* stack) {
    if (auto* durable = dynamic_cast<DurabilityInventoryStack*>(stack)) {
        durable->DurabilityChanged.Add<&CharacterModelView::OnDurabilityChanged>(this);
    }
}

void CharacterModelView::OnStackAdded(IInventoryCell& cell, IInventoryStack& stack) {
    // Comes before the event, so that a handler which damages the new item is already heard.
    Subscribe(&stack);
    OnEqipmentChanged.Raise(dynamic_cast<TagInventoryCell&>(cell));
}

void CharacterModelView::OnStackRemoved(IInventoryCell& cell, IInventoryStack& stack) {
    // Without this, an item would go on reporting its wear after it was taken off.
    if (auto* durable = dynamic_cast<DurabilityInventoryStack*>(&stack)) {
        durable->DurabilityChanged.Remove<&CharacterModelView::OnDurabilityChanged>(this);
    }
    OnEqipmentChanged.Raise(dynamic_cast<TagInventoryCell&>(cell));
}

void CharacterModelView::OnDurabilityChanged(DurabilityInventoryStack& stack, int oldAmount, int newAmount) {
    for (const auto& [tag, cell] : _equip) {
        // The event names only the stack, so its tag is found by comparing the cells' contents.
        if (cell->Stack() == &stack) EqipmentDurability.SetItem({tag, &stack, oldAmount, newAmount});
    }
}

}  // namespace game
