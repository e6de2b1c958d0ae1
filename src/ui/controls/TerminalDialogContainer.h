#pragma once

#include "platform/ui/elements/Image.h"
#include "ui/controls/InputButtonController.h"

#include <vector>

namespace game {

/// The references of a terminal dialog, on whose keypad the player types a code.
class TerminalDialogContainer final : public Component {
 public:
    void Read(Fields& fields) override;

    Handle<SceneObject> Root;
    Handle<Button> CloseButton;
    Handle<Button> ConfirmButton;
    Handle<Image> ConfirmImage;
    Handle<Label> DeniedText;  ///< shown after a wrong code
    std::vector<Handle<InputButtonController>> InputKeys;
    Handle<Button> KeyBackspaceButton;
    Handle<Label> InputText;
    Handle<Image> InputCursorImage;
    Handle<RectTransform> InputCursorTransform;
};

}  // namespace game
