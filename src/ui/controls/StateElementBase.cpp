/*
 * Offers SetState to templates by name and filters index changes. OnStateChange runs while State()
 * is still the old index; StateChanged follows once the new one is stored.
 */
#include "ui/controls/StateElementBase.h"

#include "platform/scene/Fields.h"

#include <algorithm>

namespace game {

void StateElementBase::Read(Fields& fields) {
    fields.Offer<static_cast<void (StateElementBase::*)(std::string_view)>(&StateElementBase::SetState)>(
        "SetState", this);
}

void StateElementBase::SetState(int value) {
    const int state = std::clamp(value, 0, MaxState());
    if (state == _state) return;
    OnStateChange(state);
    _state = state;
    StateChanged.Raise(state);
}

}  // namespace game
