#pragma once

#include "design/Description.h"
#include "design/Table.h"
#include "rules/IState.h"

#include <string>
#include <string_view>
#include <vector>

namespace game {

/// The states of a character by id, its "states". An unknown id throws. (`IStates`)
class States : public IModel, public ILiveModel {
 public:
    /// The states of these ids, each as it was saved.
    States(IEntity& entity, const Descriptions<IStateDescription>& descriptions,
           const std::vector<std::string>& stateIds, const NodePtr& save);

    const Table<IState>& Values() const { return _values; }
    // No-ops when the state already has that value.
    void Activate(std::string_view stateId);
    void Deactivate(std::string_view stateId);
    /// {id: the save node of the state}
    const LiveNode& Node() const override { return _node; }

    /// Raised by the switched state and once more after each call that tried to switch one, even if the state
    /// refused.
    Event<States&> Changed;

 private:
    void OnStateChanged(IState&) { Changed.Raise(*this); }

    IEntity& _entity;
    Table<IState> _values;
    LiveNode _node;
};

}  // namespace game
