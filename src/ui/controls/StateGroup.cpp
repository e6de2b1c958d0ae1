/*
 * Passes each state operation on to the listed elements and skips empty handles. A switch by index
 * arrives through OnStateChange, whereas a switch by name goes straight to the elements.
 */
#include "ui/controls/StateGroup.h"

#include "platform/scene/Fields.h"

#include <algorithm>

namespace game {

void StateGroup::Read(Fields& fields) {
    StateElementBase::Read(fields);
    fields.Need("elements", _elements);
}

int StateGroup::MaxState() const {
    int most = 0;
    for (const auto& element : _elements) {
        if (element) most = std::max(most, element->MaxState());
    }
    return most;
}

// Each element gets the same index, unclamped. With maxima of 1 and 3 the group's maximum is 3, so
// state 3 also reaches the shorter element, which has to deal with the excess itself.
void StateGroup::OnStateChange(int state) {
    for (const auto& element : _elements) {
        if (element) element->SetState(state);
    }
}

void StateGroup::SetState(std::string_view stateName) {
    for (const auto& element : _elements) {
        if (element) element->SetState(stateName);
    }
}

void StateGroup::ApplyStateToTarget(int index) {
    for (const auto& element : _elements) {
        if (element) element->ApplyStateToTarget(index);
    }
}

void StateGroup::ApplyStateToTarget(std::string_view stateName) {
    for (const auto& element : _elements) {
        if (element) element->ApplyStateToTarget(stateName);
    }
}

void StateGroup::TakeTargetToState(int index) {
    for (const auto& element : _elements) {
        if (element) element->TakeTargetToState(index);
    }
}

void StateGroup::TakeTargetToState(std::string_view stateName) {
    for (const auto& element : _elements) {
        if (element) element->TakeTargetToState(stateName);
    }
}

}  // namespace game
