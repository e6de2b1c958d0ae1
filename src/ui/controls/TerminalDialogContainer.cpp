/*
 * Fills the references of the dialog from template fields, all of them requested with Need.
 */
#include "ui/controls/TerminalDialogContainer.h"

#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"

namespace game {

void TerminalDialogContainer::Read(Fields& fields) {
    fields.Need("root", Root);
    fields.Need("closeButton", CloseButton);
    fields.Need("confirmButton", ConfirmButton);
    fields.Need("confirmImage", ConfirmImage);
    fields.Need("deniedText", DeniedText);
    fields.Need("inputKeys", InputKeys);
    fields.Need("keyBackspaceButton", KeyBackspaceButton);
    fields.Need("inputText", InputText);
    fields.Need("inputCursor", InputCursorImage);
    // The transform has no key of its own; it comes from the cursor image, which therefore has to
    // be read before this line.
    InputCursorTransform = InputCursorImage->GetRect();
}

}  // namespace game
