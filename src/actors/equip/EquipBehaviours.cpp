/*
 * Turns the design data of wearable items into changes on whoever wears them.
 * RegisterEquipBehaviours ties type names to classes, the factory builds a behaviour from its
 * node, and Weared, Removed and Changed then receive the character and the stack. The behaviours
 * hold design data only; their effects live in the character's stats, states and bag. They do not
 * record that an item is on, so a Weared that adds stats must be matched by one Removed, or the
 * bonuses stay or pile up.
 */
#include "actors/equip/EquipBehaviours.h"

#include "design/Factory.h"
#include "inventory/Inventories.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "rules/IReward.h"
#include "rules/Rule.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/states/States.h"

#include <algorithm>

namespace game {
namespace {

std::vector<std::pair<std::string, float>> ReadStats(const NodePtr& node, std::string_view key) {
    std::vector<std::pair<std::string, float>> stats;
    const NodePtr child = Raw::TryGetNodeById(node, key, StatIds);
    for (const JsonEntry& entry : *child) {
        stats.emplace_back(entry.Key(), Raw::GetFloat(child, entry.Key(), 0));
    }
    return stats;
}

ResourceCollection& StatsOf(IEntity* character) { return PartOf<ResourceCollection>(character, "stats"); }
Inventories& BagOf(IEntity* character) { return PartOf<Inventories>(character, "inventories"); }

// The pockets are the first part of a character's bag, the backpack the second.
constexpr int BackpackIndex = 1;

/// -1 for an item without durability.
int DurabilityOf(const IInventoryStack& stack) {
    // The pointer form of the cast gives null for other stacks. As -1 is neither above 0 nor equal
    // to it, DurabilityEquipBehaviour does nothing for an item without durability.
    const auto* item = dynamic_cast<const DurabilityInventoryStack*>(&stack);
    return item ? item->Durability() : -1;
}

/// The same until the item is worn out.
class DurabilityEquipBehaviour : public StatesEquipBehaviour {
 public:
    using StatesEquipBehaviour::StatesEquipBehaviour;
    void Weared(IEntity* character, IInventoryStack& stack) const override {
        if (DurabilityOf(stack) > 0) StatesEquipBehaviour::Weared(character, stack);
    }
    void Removed(IEntity* character, IInventoryStack& stack) const override {
        // At 0 the effects have already been taken back by Changed; doing it again here would
        // subtract the bonus twice.
        if (DurabilityOf(stack) > 0) StatesEquipBehaviour::Removed(character, stack);
    }
    void Changed(IEntity* character, IInventoryStack& stack) const override {
        // Wear from 5 to 4 changes nothing; the change that arrives at 0 withdraws the effects
        // while the item is still on.
        if (DurabilityOf(stack) == 0) StatesEquipBehaviour::Removed(character, stack);
    }
};

/// Gives a reward each time that it is put on. What the reward started ends by its own rules.
class EffectEquipBehaviour : public NullEquipBehaviour {
 public:
    explicit EffectEquipBehaviour(const NodePtr& node)
        : NullEquipBehaviour(node), _effectReward(BuildRule<IReward>(node, "effect_reward")) {}
    void Weared(IEntity* character, IInventoryStack&) const override { _effectReward->Award(character); }

 private:
    std::unique_ptr<const IReward> _effectReward;
};

/// Adds a second inventory behind the character's pockets. It comes off only when empty, and never goes into
/// itself.
class BackpackEquipBehaviour : public NullEquipBehaviour {
 public:
    explicit BackpackEquipBehaviour(const NodePtr& node)
        : NullEquipBehaviour(node), _backpackInventoryId(Raw::GetId(node, "inventory", "inventories")) {}
    bool CheckRemove(IEntity* character, const IInventoryStack&, const IInventoryCell* other) const override {
        // A null `other` skips this test. A cell outside the pockets, which have index 0, could
        // lie in the very backpack that is being taken off.
        if (other && other->InventoryIndex() != 0) return false;
        return BagOf(character).OccupiedCellsCount(BackpackIndex) == 0;
    }
    void Weared(IEntity* character, IInventoryStack&) const override {
        Inventories& bag = BagOf(character);
        // The index is the number of parts before the new one is added. With the pockets alone
        // that is 1, equal to BackpackIndex, where CheckRemove and Removed look for the backpack.
        const auto index = static_cast<int>(bag.InventoryParts().size());
        bag.AddInventory(Inventory::Build(character, _backpackInventoryId, index));
    }
    void Removed(IEntity* character, IInventoryStack&) const override {
        Inventories& bag = BagOf(character);
        if (bag.InventoryParts().size() <= BackpackIndex) return;
        const Inventory& backpack = *bag.InventoryParts()[BackpackIndex];
        bag.RemoveInventory(BackpackIndex);
        // A price may remove it while it is full: the pockets take what fits.
        for (const auto& cell : backpack.Cells()) {
            if (!cell->IsEmpty()) bag.Add(*cell->Stack());
        }
    }

 private:
    std::string _backpackInventoryId;
};

// Applies several behaviours as one. The factory builds each child from its own "type", or "null"
// if that is missing, and a child may be a composite again. Calls reach the children in document
// order.
class CompositeEquipBehaviour : public IEquipBehaviour {
 public:
    explicit CompositeEquipBehaviour(const NodePtr& node) {
        for (const NodePtr& child : Raw::GetNodeList(node, "behaviours")) {
            _behaviours.push_back(FactoryManager::Factory().Build<IEquipBehaviour>(
                Raw::GetString(child, "type", "null"), child));
        }
    }
    bool CheckRemove(IEntity* character, const IInventoryStack& stack,
                     const IInventoryCell* other) const override {
        // One refusal keeps the item on, and later children are then not asked. With no children
        // the answer is true.
        return std::ranges::all_of(_behaviours, [&](const auto& behaviour) {
            return behaviour->CheckRemove(character, stack, other);
        });
    }
    void Weared(IEntity* character, IInventoryStack& stack) const override {
        for (const auto& behaviour : _behaviours) behaviour->Weared(character, stack);
    }
    void Removed(IEntity* character, IInventoryStack& stack) const override {
        for (const auto& behaviour : _behaviours) behaviour->Removed(character, stack);
    }
    void Changed(IEntity* character, IInventoryStack& stack) const override {
        for (const auto& behaviour : _behaviours) behaviour->Changed(character, stack);
    }

 private:
    std::vector<std::unique_ptr<const IEquipBehaviour>> _behaviours;
};

}  // namespace

StatesEquipBehaviour::StatesEquipBehaviour(const NodePtr& node)
    : NullEquipBehaviour(node),
      _stats(ReadStats(node, "stats")),
      _statsModifiers(ReadStats(node, "stats_modifiers")),
      _activateStates(Raw::GetIdList(node, "activate_states", "states")),
      _deactivateStates(Raw::GetIdList(node, "deactivate_states", "states")) {}

void StatesEquipBehaviour::Weared(IEntity* character, IInventoryStack&) const {
    auto& states = PartOf<States>(character, "states");
    // Deactivation comes first, so a state in both lists ends up active.
    for (const std::string& id : _deactivateStates) states.Deactivate(id);
    for (const std::string& id : _activateStates) states.Activate(id);
    AddStats(character);
}

void StatesEquipBehaviour::Removed(IEntity* character, IInventoryStack&) const {
    auto& states = PartOf<States>(character, "states");
    // Only the states that the item activated are undone; those it deactivated are not switched on
    // again here.
    for (const std::string& id : _activateStates) states.Deactivate(id);
    RemoveStats(character);
}

// Amounts are changed in place and the earlier value is not kept. A modifier of 1.5 sets 10 to 15,
// and a second call without RemoveStats in between would set it to 22.5.
void StatesEquipBehaviour::AddStats(IEntity* character) const {
    ResourceCollection& stats = StatsOf(character);
    for (const auto& [id, bonus] : _stats) stats[id].SetAmount(stats[id].Amount() + bonus);
    for (const auto& [id, modifier] : _statsModifiers) stats[id].SetAmount(stats[id].Amount() * modifier);
}

void StatesEquipBehaviour::RemoveStats(IEntity* character) const {
    ResourceCollection& stats = StatsOf(character);
    for (const auto& [id, bonus] : _stats) stats[id].SetAmount(stats[id].Amount() - bonus);
    for (const auto& [id, modifier] : _statsModifiers) stats[id].SetAmount(stats[id].Amount() / modifier);
}

// Computes what the stats would be with the item's effect on top of the current amounts, without
// SetAmount, so the amounts stay as they are. With a bonus of 5 a stat of 10 is reported as 15.
// Stats that the item does not touch are absent from the result.
std::map<std::string, float, std::less<>> StatesEquipBehaviour::GetStats(IEntity* character) const {
    ResourceCollection& stats = StatsOf(character);
    std::map<std::string, float, std::less<>> result;
    for (const auto& [id, bonus] : _stats) result[id] = static_cast<float>(stats[id].Amount() + bonus);
    for (const auto& [id, modifier] : _statsModifiers) {
        result[id] = static_cast<float>(stats[id].Amount() * modifier);
    }
    return result;
}

// The classes in the unnamed namespace are reached from outside through these names, which also
// serve for the children of a composite. "durability" and "use_durability" build the same class.
void RegisterEquipBehaviours(FactoryBuilder& factory) {
    factory.AddVariant<IEquipBehaviour, NullEquipBehaviour>("null");
    factory.AddVariant<IEquipBehaviour, StatesEquipBehaviour>("states");
    factory.AddVariant<IEquipBehaviour, DurabilityEquipBehaviour>("durability");
    factory.AddVariant<IEquipBehaviour, DurabilityEquipBehaviour>("use_durability");
    factory.AddVariant<IEquipBehaviour, EffectEquipBehaviour>("effect");
    factory.AddVariant<IEquipBehaviour, BackpackEquipBehaviour>("backpack");
    factory.AddVariant<IEquipBehaviour, CompositeEquipBehaviour>("composite");
}

}  // namespace game
