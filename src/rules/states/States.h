#pragma once

#include "design/Description.h"
#include "rules/IStates.h"

#include <string>
#include <vector>

namespace game {

class States : public IStates {
 public:
    /// The states of these ids, each as it was saved.
    States(IEntity& entity, const Descriptions<IStateDescription>& descriptions,
           const std::vector<std::string>& stateIds, const NodePtr& save);

    const Table<IState>& Values() const override { return _values; }
    void Activate(std::string_view stateId) override;
    void Deactivate(std::string_view stateId) override;
    /// {id: the save node of the state}
    NodePtr Serialize() const override { return _node; }

 private:
    void OnStateChanged(IState&) { Changed.Raise(*this); }

    IEntity& _entity;
    Table<IState> _values;
    NodePtr _node;
};

}  // namespace game
