/*
 * Sells paint patterns for a vehicle and reports each purchase. Buying uses up one pattern item,
 * takes the price and raises the pattern's event, which the table passes on as its own, so a
 * listener needs to subscribe only once per vehicle.
 */
#include "transport/PaintPatternModel.h"

#include "inventory/Inventories.h"
#include "inventory/behaviours/InventoryItemBehaviour.h"
#include "rules/IPrice.h"
#include "rules/Rule.h"

namespace game {

PaintPatternModel::PaintPatternModel(const std::string& id, const NodePtr& design)
    : Identified(id), _price(BuildRule<IPrice>(design, "price")) {}

PaintPatternModel::~PaintPatternModel() = default;

bool PaintPatternModel::Check(const IEntity& buyer) const { return _price->Check(&buyer); }

void PaintPatternModel::Buy(IEntity& buyer, Inventories& slots, IInventoryStack& stack) {
    if (!Check(buyer)) return;
    ConsumeOne(stack, slots);
    _price->Pay(&buyer);
    // Raised last, so listeners see the item used up and the price paid.
    CallChanged();
}

void PaintPatternModel::FindStack(const Inventories& inventories, const IInventoryStack& stack,
                                  int& inventoryIndex, int& cellIndex) {
    inventoryIndex = cellIndex = -1;
    for (int part = 0; part < std::ssize(inventories.InventoryParts()); ++part) {
        const auto& cells = inventories.InventoryParts()[part]->Cells();
        for (int cell = 0; cell < std::ssize(cells); ++cell) {
            // Compares addresses, so an equal stack in another cell doesn't match. A stack in the
            // third cell of the second part gives 1 and 2.
            if (cells[cell]->Stack() != &stack) continue;
            inventoryIndex = part;
            cellIndex = cell;
        }
    }
}

PaintPatternModels::PaintPatternModels(const NodePtr& design)
    : Table(design, [](const std::string& id, const NodePtr& child) {
          return std::make_unique<PaintPatternModel>(id, child);
      }) {
    // Each pattern's event refers to this table, which must stay at its address while the patterns
    // can raise it.
    for (const auto& [id, pattern] : *this) pattern->Changed.Add<&PaintPatternModels::OnPatternChanged>(this);
}

NodePtr PaintPatternModels::Serialize() const {
    const NodePtr node = JsonNode::Make(Size());
    // A pattern saves an empty node, so the result lists the ids and nothing more.
    for (const auto& [id, pattern] : *this) node->Set(id, pattern->Serialize());
    return node;
}

}  // namespace game
