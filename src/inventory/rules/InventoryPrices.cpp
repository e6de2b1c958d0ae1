/*
 * Implements a price in items, scaled by a modifier and drawn from two inventories of the
 * character. `Check` and `Pay` both get their counts from `Needed`, so they agree as long as the
 * modifier yields the same value for both. The observer repeats `Check` when the bag changes and
 * reports when the answer flips.
 */
#include "inventory/rules/InventoryPrices.h"

#include "design/Factory.h"
#include "platform/base/Math.h"
#include "rules/prices/PriceObserver.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

/// Observes the bag only: an equipment change is noticed at the next change of the bag.
class InventoryStacksPriceObserver : public PriceObserver<InventoryStacksPrice> {
 public:
    using PriceObserver::PriceObserver;
    void Attach() override {
        // This first answer is the baseline for later comparisons. Listeners are not told about
        // it, just about departures from it.
        _state = Check();
        _inventories = &InventoriesOfCharacter(&_player, "inventories");
        _inventories->InventoryChanged.Add<&InventoryStacksPriceObserver::OnInventoryChanged>(this);
    }
    void Detach() override {
        if (_inventories) {
            _inventories->InventoryChanged.Remove<&InventoryStacksPriceObserver::OnInventoryChanged>(this);
        }
    }

 private:
    void OnInventoryChanged(Inventories&) {
        const bool isAffordable = Check();
        // `exchange` stores the new answer and returns the old one. A bag that goes from 7 to 6
        // units of an item priced at 5 causes no call, while going from 5 to 4 reports the price
        // as no longer affordable.
        if (std::exchange(_state, isAffordable) == isAffordable) return;
        isAffordable ? CallCompleted() : CallIncompleted();
    }

    Handle<Inventories> _inventories;
    bool _state = false;
};

}  // namespace

InventoryStacksPrice::InventoryStacksPrice(const NodePtr& node)
    : Price(node), _modifier(BuildRule<IAmount>(node, "modifier")) {
    _stacks = ReadRequiredStackCounts(node, "stacks");  // a price that forgot them would be free
}

InventoryStacksPrice::~InventoryStacksPrice() = default;

StackCounts InventoryStacksPrice::Needed(const IEntity* entity, const IArguments* arguments) const {
    const double modifier = _modifier->Generate(entity, arguments);
    StackCounts needed = _stacks;
    // Works on a copy, so `Stacks` keeps the unscaled counts. Fractions are rounded down: a
    // modifier of 0.5 turns 3 into 1, and turns 1 into 0, which makes that item free.
    for (auto& [id, count] : needed) count = TruncateToInt(std::floor(modifier * count));
    return needed;
}

bool InventoryStacksPrice::Check(const IEntity* entity, const IArguments* arguments) const {
    const Inventories& inventories = InventoriesOfCharacter(entity, "inventories");
    const Inventories& equip = InventoriesOfCharacter(entity, "equip");
    // Bag and equipment are added up for each item, so neither has to cover the count alone. An
    // empty list passes.
    return std::ranges::all_of(Needed(entity, arguments), [&](const auto& stack) {
        const auto& [id, count] = stack;
        return inventories.StackAmount(id) + equip.StackAmount(id) >= count;
    });
}

void InventoryStacksPrice::Pay(IEntity* entity, const IArguments* arguments) const {
    Inventories& inventories = InventoriesOfCharacter(entity, "inventories");
    Inventories& equip = InventoriesOfCharacter(entity, "equip");
    for (const auto& [id, count] : Needed(entity, arguments)) {
        // The bag gives what it can and the equipment is asked for the remainder. For a count of 5
        // with 3 in the bag, 3 are removed there and 2 from the equipment.
        const int carried = std::min(inventories.StackAmount(id), count);
        inventories.RemoveStackAmount(id, carried);
        equip.RemoveStackAmount(id, count - carried);
    }
}

void RegisterInventoryPrices(FactoryBuilder& factory) {
    factory.AddVariant<IPrice, InventoryStacksPrice>("inventory_stacks");
    factory.AddVariant<IPriceObserver, InventoryStacksPriceObserver>("inventory_stacks");
}

}  // namespace game
