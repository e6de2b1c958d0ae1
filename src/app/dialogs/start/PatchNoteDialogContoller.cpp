/*
 * Shows a note supplied through SetText under a title that Localize builds from a translated
 * pattern and the application version. The link button opens the blog address found in the tips
 * data, under "devblog" and "android", and is hidden when there is none. Confirming raises
 * OnConfirm and then lets the base class close the dialog.
 */
#include "app/dialogs/start/PatchNoteDialogContoller.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/services/AnalyticsManager.h"
#include "design/RawNodeExtension.h"
#include "platform/base/text/FillText.h"
#include "platform/scene/Fields.h"
#include "platform/services/Device.h"
#include "ui/TextHelper.h"

namespace game {

void PatchNoteDialogContoller::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    fields.Need("goToHomeButton", GoToHomeButton);
    fields.Need("title", Title);
    fields.Need("scroll", Scroll);
    fields.Need("text", Text);
}

void PatchNoteDialogContoller::OnInit() {
    const NodePtr blog = RawNodeExtension::TryGetNode(Manager().TipsRawData(), "devblog");
    _devBlogURL = RawNodeExtension::GetString(RawNodeExtension::TryGetNode(blog, "android"), "url", "");
    GoToHomeButton->Object()->SetActive(!_devBlogURL.empty());
    GoToHomeButton->Clicked.Add<&PatchNoteDialogContoller::OnGoToHomeClick>(this);
}

void PatchNoteDialogContoller::Dispose() {
    GoToHomeButton->Clicked.Remove<&PatchNoteDialogContoller::OnGoToHomeClick>(this);
    OnConfirm.Clear();
    ModalDialogController::Dispose();
}

void PatchNoteDialogContoller::SetText(std::string_view text) {
    Text->SetText(text);
    // Resets the scroll position, so a new note does not open where the last one was left.
    Scroll->SetNormalizedPosition({0, 1});
}

void PatchNoteDialogContoller::Localize() {
    // With the version "test" the English title reads "New in version test".
    Title->SetText(FillText(TextHelper::Translate("ui_patch_note_dialog_title"),
                            Manager().Services().device->system->ApplicationVersion()));
}

void PatchNoteDialogContoller::OnGoToHomeClick() {
    // The click is reported before the address is opened.
    Manager().AnalyticsManager->BlogButton();
    OpenUrl(_devBlogURL);
}

void PatchNoteDialogContoller::OnConfirmButtonClick() {
    OnConfirm.Raise();
    ModalDialogController::OnConfirmButtonClick();
}

}  // namespace game
