#pragma once

#include "inventory/IEquipBehaviour.h"

#include <map>
#include <string>
#include <utility>
#include <vector>

namespace game {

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

}  // namespace game
