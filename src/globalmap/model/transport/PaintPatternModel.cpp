/*
 * Sells paint patterns for a price plus one item from a stack, and passes each pattern's change
 * signal on to the table that holds them.
 */
#include "globalmap/model/transport/PaintPatternModel.h"

#include "inventory/IInventories.h"
#include "inventory/behaviours/InventoryItemBehaviour.h"
#include "rules/IPrice.h"
#include "rules/Rule.h"

namespace game {

PaintPatternModel::PaintPatternModel(const std::string& id, const NodePtr& design)
    : Identified(id), _price(BuildRule<IPrice>(design, "price")) {}

PaintPatternModel::~PaintPatternModel() = default;

bool PaintPatternModel::Check(const IEntity& buyer) const { return _price->Check(&buyer); }

void PaintPatternModel::Buy(IEntity& buyer, IInventories& slots, IInventoryStack& stack) {
    // A buyer who cannot pay leaves quietly, before the item is consumed. Changed is raised last,
    // when both the item and the price are gone.
    if (!Check(buyer)) return;
    ConsumeOne(stack, slots);
    _price->Pay(&buyer);
    CallChanged();
}

PaintPatternModels::PaintPatternModels(const NodePtr& design)
    : Table(design, [](const std::string& id, const NodePtr& child) {
          return std::make_unique<PaintPatternModel>(id, child);
      }) {
    // The patterns keep a pointer to this table, so it must stay at its address while they can
    // signal.
    for (const auto& [id, pattern] : *this) pattern->Changed.Add<&PaintPatternModels::OnPatternChanged>(this);
}

NodePtr PaintPatternModels::Serialize() const {
    const NodePtr node = JsonNode::Make(Size());
    for (const auto& [id, pattern] : *this) node->Set(id, pattern->Serialize());
    return node;
}

}  // namespace game
