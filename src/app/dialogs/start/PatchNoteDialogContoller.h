/*
 * Puts the caller's text in a scroll list below a title with the application version. The back key
 * and background taps are ignored.
 */
#pragma once

#include "app/dialogs/ModalDialogController.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/elements/ScrollList.h"

#include <string_view>

namespace game {

/// Shows the patch note of a new version (PatchNoteDialogController).
class PatchNoteDialogContoller final : public ModalDialogController {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;

    // The text is shown as given, without translation.
    void SetText(std::string_view text);

    // Raised on confirm, before the dialog closes; Dispose drops its subscribers.
    Event<> OnConfirm;

 private:
    void OnInit() override;
    void Localize() override;
    void OnNativeReturn() override {}
    void OnConfirmButtonClick() override;
    void OnBackgroundButtonClick() override {}
    void OnGoToHomeClick();

    Handle<Button> GoToHomeButton;
    Handle<Label> Title;
    Handle<ScrollList> Scroll;
    Handle<Label> Text;
    std::string _devBlogURL;
};

}  // namespace game
