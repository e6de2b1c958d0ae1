/*
 * Opens and closes a modal dialog in two steps: Show and Hide change the state and start the clip
 * at once, and a routine finishes the work after AnimationTime. The flags _isShow and _isAnimate
 * tell the states apart, and button clicks pass only when the dialog is open and at rest. Open
 * dialogs are also listed in the shared CurrentOverlayDialogs, in the order they were shown. Init
 * must come before Show, which uses the manager.
 */
#include "app/dialogs/ModalDialogController.h"

#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/SoundManager.h"
#include "platform/scene/Fields.h"
#include "platform/services/Device.h"
#include "platform/services/Localisation.h"

namespace game {

void ModalDialogController::Read(Fields& fields) {
    fields.Need("root", Root);
    fields.Get("confirmButton", ConfirmButton);
    fields.Get("backgroundButton", BackgroundButton);
    fields.Get("dialogAnimation", DialogAnimation);
}

void ModalDialogController::Init(GameManager& manager) {
    _manager = &manager;
    if (ConfirmButton) ConfirmButton->Clicked.Add<&ModalDialogController::OnConfirmClick>(this);
    if (BackgroundButton) BackgroundButton->Clicked.Add<&ModalDialogController::OnBackgroundClick>(this);
    Localisation::Instance().Changed.Add<&ModalDialogController::LocalizeCallback>(this);
    OnInit();
    if (_isShow) Localize();
}

void ModalDialogController::Dispose() {
    // Pending routines stop first, so neither OnShown nor OnHidden runs on a disposed dialog.
    StopRoutines();
    RemoveFromOpen();
    Localisation::Instance().Changed.Remove<&ModalDialogController::LocalizeCallback>(this);
    if (ConfirmButton) ConfirmButton->Clicked.Remove<&ModalDialogController::OnConfirmClick>(this);
    if (BackgroundButton) BackgroundButton->Clicked.Remove<&ModalDialogController::OnBackgroundClick>(this);
}

void ModalDialogController::DisableBackgroundButton() {
    if (BackgroundButton) BackgroundButton->SetInteractable(false);
}

void ModalDialogController::Show() {
    if (_isAnimate || _isShow) return;
    _isShow = true;
    _isAnimate = true;
    Root->SetActive(true);
    // The last index puts it in front: with three children that is 2.
    if (const SceneObject* parent = Object()->Parent())  // in front of the other open dialogs
        Object()->SetChildIndex(static_cast<int>(parent->Children().size()) - 1);
    _manager->ModelView.DialogsModel.CurrentOverlayDialogs.emplace_back(this);
    OnShow();
    // OnShow may already have hidden the dialog again, and then its texts are not needed.
    if (_isShow) Localize();
    PlaySound("sounds_interfce_dialog_window");
    if (DialogAnimation) DialogAnimation->Play(AppearAnimation());
    StartRoutine(FinishShow());
}

void ModalDialogController::Hide() {
    // The dialog leaves the list as closing starts, so it no longer counts as open while its clip
    // still plays.
    RemoveFromOpen();
    OnHide();
    _isShow = false;
    _isAnimate = true;
    if (DialogAnimation) DialogAnimation->Play(HideAnimation());
    StartRoutine(FinishHide());
}

Routine ModalDialogController::FinishShow() {
    co_await Seconds{AnimationTime};
    OnShown();
    // This also runs when Hide came during the opening. With Show at 0 s and Hide at 0.25 s, the
    // flag drops at 0.5 s, so Show is accepted again before the closing ends at 0.75 s.
    _isAnimate = false;
}

Routine ModalDialogController::FinishHide() {
    co_await Seconds{AnimationTime};
    OnHidden();
    // A dialog that was closed while opening may have been reopened by now.
    if (!_isShow) Root->SetActive(false);
    _isAnimate = false;
}

void ModalDialogController::LocalizeCallback() {
    if (_isShow) Localize();
}

void ModalDialogController::OnConfirmClick() {
    // A second tap during the closing clip stops here, so one question is not answered twice.
    if (IsReady()) OnConfirmButtonClick();
}

void ModalDialogController::OnBackgroundClick() {
    if (IsReady()) OnBackgroundButtonClick();
}

void ModalDialogController::OnConfirmButtonClick() {
    PlayClick();
    Hide();
}

void ModalDialogController::PlayClick() const { PlayClickSound(*_manager); }

void ModalDialogController::PlaySound(std::string_view name) const {
    if (_manager->SoundManager) _manager->SoundManager->PlaySound(name);
}

void ModalDialogController::OpenUrl(const std::string& address) const {
    _manager->Services().device->system->OpenUrl(address);
}

void ModalDialogController::RemoveFromOpen() {
    // Dispose may run on a dialog that was never initialised and so has no manager.
    if (!_manager) return;
    // Empty handles left in the list are swept out along with this dialog.
    std::erase_if(_manager->ModelView.DialogsModel.CurrentOverlayDialogs,
                  [this](const Handle<ModalDialogController>& it) { return !it || it == this; });
}

}  // namespace game
