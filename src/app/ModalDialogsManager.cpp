#include "app/ModalDialogsManager.h"

#include "app/dialogs/notices/ActionInProgressDialog.h"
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
#include "platform/scene/Fields.h"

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
    fields.Need("maintenanceDialog", MaintenanceDialog);
    fields.Need("connectionNotFoundDialog", ConnectionNotFoundDialog);
    fields.Need("brokenSaveDialog", BrokenSaveDialog);
}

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
    for (ModalDialogController* dialog : All()) dialog->Init(manager);
}

void ModalDialogsManager::Dispose() {
    for (ModalDialogController* dialog : All()) dialog->Dispose();
}

}  // namespace game
