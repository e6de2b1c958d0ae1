/*
 * Hands the start and the end of the manager's life on to a fixed set of dialogs, and shows
 * notices when a scene is ready for them. Read binds the handles, Init stores the game manager and
 * passes it to each dialog, and Dispose goes over the same list. Tell takes another path: it
 * starts a routine that tries once a frame until the current overlay dialogs accept the text. That
 * routine uses the stored manager, so Init has to come before Tell.
 */
#include "app/ModalDialogsManager.h"

#include "app/GameManager.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/dialogs/notices/ActionInProgressDialog.h"
#include "app/dialogs/notices/ShowMessageNotifyDialog.h"
#include "app/dialogs/notices/YesNowNotifyDialog.h"
#include "app/dialogs/start/CloseAppDialogController.h"
#include "app/dialogs/start/ConnectionLostDialogController.h"
#include "app/dialogs/start/LicenseDialogController.h"
#include "app/dialogs/start/LoadProgressDialogController.h"
#include "app/dialogs/start/NotifyAndQuitDialog.h"
#include "app/dialogs/start/PatchNoteDialogContoller.h"
#include "app/dialogs/start/RestoreProgressDialog.h"
#include "app/dialogs/start/SystemRequirementsDialogController.h"
#include "app/dialogs/start/UpdateGameDialogController.h"
#include "app/scenes/GameSceneManager.h"
#include "platform/base/text/FillText.h"
#include "platform/scene/Fields.h"
#include "ui/TextHelper.h"

namespace game {

void ModalDialogsManager::Read(Fields& fields) {
    fields.Need("closeAppDialog", CloseAppDialog);
    fields.Need("loadProgressDialog", LoadProgressDialog);
    fields.Need("connectionLostDialog", ConnectionLostDialog);
    fields.Need("licenseDialog", LicenseDialogController);
    fields.Need("patchNoteDialog", PatchNoteDialogContoller);
    fields.Need("updateGameDialog", UpdateGameDialogController);
    fields.Need("actionInProgressDialog", ActionInProgressDialog);
    fields.Need("systemRequirementsDialog", SystemRequirementsDialogController);
    fields.Need("resetGameProgressDialog", ResetGameProgressDialog);
    fields.Need("restoreProgressDialog", RestoreProgressDialog);
    // This handle and the next two share one type, so swapping two keys would still compile and
    // bring up the wrong dialog.
    fields.Need("maintenanceDialog", MaintenanceDialog);
    fields.Need("connectionNotFoundDialog", ConnectionNotFoundDialog);
    fields.Need("brokenSaveDialog", BrokenSaveDialog);
}

// Init and Dispose both walk this list. A handle added to the class and to Read must be added here
// too, or its dialog gets neither call.
std::vector<ModalDialogController*> ModalDialogsManager::All() const {
    return {CloseAppDialog.Get(),           LoadProgressDialog.Get(),
            ConnectionLostDialog.Get(),     LicenseDialogController.Get(),
            PatchNoteDialogContoller.Get(), UpdateGameDialogController.Get(),
            ActionInProgressDialog.Get(),   SystemRequirementsDialogController.Get(),
            ResetGameProgressDialog.Get(),  RestoreProgressDialog.Get(),
            MaintenanceDialog.Get(),        ConnectionNotFoundDialog.Get(),
            BrokenSaveDialog.Get()};
}

void ModalDialogsManager::Init(GameManager& manager) {
    _manager = &manager;
    for (ModalDialogController* dialog : All()) dialog->Init(manager);
}

void ModalDialogsManager::Tell(const std::string& titleTerm, const std::string& textTerm,
                               const std::string& argument) {
    // The routine takes its strings by value, because it may wait many frames after the caller's
    // strings are gone.
    StartRoutine(ShowMessage(titleTerm, textTerm, argument));
}

Routine ModalDialogsManager::ShowMessage(std::string titleTerm, std::string textTerm,
                                         std::string argument) const {
    while (true) {
        // Looked up again on each pass, since the scene and its overlay dialogs can change while
        // the notice waits.
        const OverlayDialogsController* overlays = _manager->ModelView.DialogsModel.OverlayDialogs();
        ShowMessageNotifyDialog* dialog = overlays ? overlays->ShowMessageNotifyDialog.Get() : nullptr;
        // Of two notices told at once, the second finds the dialog showing and waits until the
        // first is closed.
        if (dialog && !dialog->IsShow() && !_manager->GameSceneManager->IsSwitching()) {
            dialog->SetText(TextHelper::Translate(titleTerm),
                            FillText(TextHelper::Translate(textTerm), argument));
            dialog->Show();  // ignored while the last message closes
            // Show reports nothing, so IsShow tells whether it was accepted. If not, the next
            // frame tries again.
            if (dialog->IsShow()) co_return;
        }
        co_await EndOfFrame{};
    }
}

void ModalDialogsManager::Dispose() {
    for (ModalDialogController* dialog : All()) dialog->Dispose();
}

}  // namespace game
