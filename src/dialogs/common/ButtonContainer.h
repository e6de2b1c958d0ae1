#pragma once

#include "design/Namespace.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/elements/Button.h"

namespace platform {
class JsonValue;
}

namespace game {

/// An action button of a dialog. A template names the button's object.
struct ButtonContainer {
    void ChangeInteractable(bool state) const { Button->SetInteractable(state); }

    Handle<SceneObject> Root;
    Handle<platform::Button> Button;
    Handle<Label> ButtonLabel;  ///< empty for an icon button
};

void ReadField(const Fields& fields, const JsonValue& value, ButtonContainer& container);

}  // namespace game
