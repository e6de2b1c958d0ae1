/*
 * Counts the items handed over to a building project and raises events as it advances. Collect
 * passes the amount of an inventory stack to Add, which stores what fits and reports the rest.
 * After construction, amounts change only through Store, which keeps the map and the saved node
 * equal. Complete then closes the project and awards the reward.
 */
#include "builder/model/furniture/BuildingCollection.h"

#include <algorithm>

namespace game {

BuildingCollectionDescription::BuildingCollectionDescription(const std::string& id, const NodePtr& node)
    : IBuildingCollectionDescription(id, node),
      _collections(ReadRequiredStackCounts(node, "collections")),
      _reward(BuildRule<IReward>(node, "reward")) {}

BuildingCollection::BuildingCollection(const IBuildingCollectionDescription& description, const NodePtr& save)
    : _description(description), _completed(_rawData, "completed", Raw::GetBool(save, "completed", false)) {
    const NodePtr saved = Raw::TryGetNode(save, "collections");
    // Every item of the description gets an entry, which lets IsBuilded use at(). Saved items that
    // the description does not list are dropped.
    for (const auto& [id, required] : description.Collections()) {
        _amounts[id] = Raw::GetInt(saved, id, 0);
        _rawCollectionsSave->Set(id, _amounts[id]);
    }
    _rawData.Set("collections", _rawCollectionsSave);
}

bool BuildingCollection::IsBuilded() const {
    // A description that requires nothing counts as built from the start.
    return std::ranges::all_of(_description.Collections(),
                               [&](const auto& it) { return _amounts.at(it.first) >= it.second; });
}

int BuildingCollection::Add(const std::string& id, int amount) {
    if (!_amounts.contains(id)) return amount;
    // Taken before Store, so that Builded is raised only by the call that reaches the last
    // requirement, not by later ones.
    const bool wasBuilded = IsBuilded();
    const int old = _amounts[id];
    const int stored = Store(id, old + amount);
    if (stored != old) {
        CollectionItemChanged.Raise(*this, id, old, stored);
        Changed.Raise(*this);
    }
    if (!wasBuilded && IsBuilded()) {
        Builded.Raise(*this);
        Changed.Raise(*this);
    }
    // With 10 required, 7 held and 5 offered, 10 are stored and 7 + 5 - 10 = 2 are returned.
    return old + amount - stored;
}

void BuildingCollection::Set(const std::string& id, int amount) {
    if (!_amounts.contains(id)) return;
    Store(id, amount);
    Changed.Raise(*this);
}

int BuildingCollection::Store(const std::string& id, int amount) {
    const int stored = std::min(amount, CountOf(_description.Collections(), id, 0));
    _amounts[id] = stored;
    _rawCollectionsSave->Set(id, stored);
    return stored;
}

bool BuildingCollection::CheckCollect(const Inventories&, const IInventoryStack* stack) const {
    return stack && _amounts.contains(stack->Id());
}

void BuildingCollection::Collect(Inventories& inventories, IInventoryStack& stack) {
    const int offered = stack.GetAmount();
    const int rest = Add(stack.Id(), offered);
    // If 5 were offered and 2 are left over, the stack changes by -3. A stack that was used up is
    // removed only afterwards, once its id and amount are no longer needed.
    stack.ChangeAmount(rest - offered);
    if (rest == 0) inventories.RemoveStack(stack);
    Changed.Raise(*this);
}

// Tests nothing itself, so callers must ask CheckComplete first; a second call would award the
// reward again. The flag is set before the award, so code that the award runs already sees the
// project as completed.
void BuildingCollection::Complete(IEntity* player) {
    _completed = true;
    _description.Reward().Award(player);
    Completed.Raise(*this);
    Changed.Raise(*this);
}

}  // namespace game
