/*
 * Connects a keypad key to its button. Init subscribes and Dispose unsubscribes, both through
 * Container and its Button, so these references must be set by then.
 */
#include "ui/controls/InputButtonController.h"

#include "platform/scene/Fields.h"

namespace game {

void InputButtonContainer::Read(Fields& fields) {
    fields.Need("text", Text);
    fields.Need("button", Button);
}

void InputButtonController::Read(Fields& fields) { fields.Need("container", Container); }

void InputButtonController::Init() { Container->Button->Clicked.Add<&InputButtonController::OnClick>(this); }

void InputButtonController::Dispose() {
    Container->Button->Clicked.Remove<&InputButtonController::OnClick>(this);
}

}  // namespace game
