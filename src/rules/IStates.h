#pragma once

#include "design/Table.h"
#include "rules/IState.h"

#include <string_view>

namespace game {

/// The states of a character by id, its "states". An unknown id throws.
class IStates : public IModel, public ISerializableNode {
 public:
    virtual const Table<IState>& Values() const = 0;
    // No-ops when the state already has that value.
    virtual void Activate(std::string_view stateId) = 0;
    virtual void Deactivate(std::string_view stateId) = 0;

    /// Raised by the switched state and once more after each call that tried to switch one, even if the state
    /// refused.
    Event<IStates&> Changed;
};

}  // namespace game
