#pragma once

#include "inventory/IEquipBehaviour.h"

#include <map>
#include <string>
#include <utility>
#include <vector>

namespace game {

class IReward;

/// Does nothing; the base of the other kinds.
class NullEquipBehaviour : public IEquipBehaviour {
 public:
    explicit NullEquipBehaviour(const NodePtr&) {}
    bool CheckRemove(IEntity*, const IInventoryStack&, const IInventoryCell*) const override { return true; }
    void Weared(IEntity*, IInventoryStack&) const override {}
    void Removed(IEntity*, IInventoryStack&) const override {}
    void Changed(IEntity*, IInventoryStack&) const override {}
};

/// Changes the stats of the character and switches states on as long as it is worn. States that it switches
/// off stay off.
class StatesEquipBehaviour : public NullEquipBehaviour {
 public:
    explicit StatesEquipBehaviour(const NodePtr& node);
    void Weared(IEntity* character, IInventoryStack& stack) const override;
    void Removed(IEntity* character, IInventoryStack& stack) const override;

    /// What the stats of the character would become, for tooltips. Only those that it changes.
    std::map<std::string, float, std::less<>> GetStats(IEntity* character) const;

 private:
    void AddStats(IEntity* character) const;
    void RemoveStats(IEntity* character) const;

    std::vector<std::pair<std::string, float>> _stats;           // added
    std::vector<std::pair<std::string, float>> _statsModifiers;  // then multiplied
    std::vector<std::string> _activateStates, _deactivateStates;
};

/// The same until the item is worn out.
class DurabilityEquipBehaviour : public StatesEquipBehaviour {
 public:
    using StatesEquipBehaviour::StatesEquipBehaviour;
    void Weared(IEntity* character, IInventoryStack& stack) const override;
    void Removed(IEntity* character, IInventoryStack& stack) const override;
    void Changed(IEntity* character, IInventoryStack& stack) const override;
};

/// Gives a reward each time that it is put on. What the reward started ends by its own rules.
class EffectEquipBehaviour : public NullEquipBehaviour {
 public:
    explicit EffectEquipBehaviour(const NodePtr& node);
    ~EffectEquipBehaviour() override;
    void Weared(IEntity* character, IInventoryStack& stack) const override;

 private:
    std::unique_ptr<const IReward> _effectReward;
};

/// Adds a second inventory behind the character's pockets. It comes off only when empty, and never goes into
/// itself.
class BackpackEquipBehaviour : public NullEquipBehaviour {
 public:
    explicit BackpackEquipBehaviour(const NodePtr& node);
    bool CheckRemove(IEntity* character, const IInventoryStack& stack,
                     const IInventoryCell* other) const override;
    void Weared(IEntity* character, IInventoryStack& stack) const override;
    void Removed(IEntity* character, IInventoryStack& stack) const override;

 private:
    std::string _backpackInventoryId;
};

class CompositeEquipBehaviour : public IEquipBehaviour {
 public:
    explicit CompositeEquipBehaviour(const NodePtr& node);
    bool CheckRemove(IEntity* character, const IInventoryStack& stack,
                     const IInventoryCell* other) const override;
    void Weared(IEntity* character, IInventoryStack& stack) const override;
    void Removed(IEntity* character, IInventoryStack& stack) const override;
    void Changed(IEntity* character, IInventoryStack& stack) const override;

 private:
    std::vector<std::unique_ptr<const IEquipBehaviour>> _behaviours;
};

}  // namespace game
