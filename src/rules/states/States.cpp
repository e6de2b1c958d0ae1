/*
 * Builds the listed states of one entity from their descriptions and saved nodes, then switches
 * them by id. Each state reports its changes to this collection and has its node embedded in the
 * collection's own.
 */
#include "rules/states/States.h"

namespace game {

States::States(IEntity& entity, const Descriptions<IStateDescription>& descriptions,
               const std::vector<std::string>& stateIds, const NodePtr& save)
    : _entity(entity), _node(stateIds.size()) {
    for (const std::string& id : stateIds) {
        const IStateDescription& description = descriptions[id];
        _values.Add(id, FactoryManager::Factory().Build<IState>(description.Type(), entity, description,
                                                                RawNodeExtension::TryGetNode(save, id)));
        IState& state = _values[id];
        // The subscription refers to this object, so it must stay at the address where it was
        // built.
        state.Changed.Add<&States::OnStateChanged>(this);
        _node.Embed(id, state);
    }
}

void States::Activate(std::string_view stateId) {
    IState& state = _values[stateId];
    if (state.Activated()) return;
    state.Activate(_entity);
    // A successful switch has already raised the event once through OnStateChanged.
    Changed.Raise(*this);
}

void States::Deactivate(std::string_view stateId) {
    IState& state = _values[stateId];
    if (!state.Activated()) return;
    state.Deactivate(_entity);
    Changed.Raise(*this);
}

}  // namespace game
