/*
 * Gives one place to reach the dialogs that outlast a scene, and a way to show a short notice.
 * Read fills the public handles, and Init and Dispose reach the dialogs through one private list.
 * Tell uses none of these handles; its routine goes to the overlay dialogs of the current scene.
 */
#pragma once

#include "app/ManagerBase.h"

#include <string>
#include <vector>

namespace game {

class ActionInProgressDialog;
class CloseAppDialogController;
class ConnectionLostDialogController;
class LicenseDialogController;
class LoadProgressDialogController;
class ModalDialogController;
class NotifyAndQuitDialog;
class PatchNoteDialogContoller;
class RestoreProgressDialog;
class SystemRequirementsDialogController;
class UpdateGameDialogController;
class YesNowNotifyDialog;

/// Holds the modal dialogs that belong to no scene.
class ModalDialogsManager : public ManagerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager) override;
    void Dispose() override;
    /// Shows a notice in the current scene, or in the next one. `argument` fills {0} of the text.
    void Tell(const std::string& titleTerm, const std::string& textTerm, const std::string& argument = "");

    Handle<game::CloseAppDialogController> CloseAppDialog;
    Handle<game::LoadProgressDialogController> LoadProgressDialog;
    Handle<game::ConnectionLostDialogController> ConnectionLostDialog;
    // This member has the name of its type and hides it inside the class, so the type has to be
    // written with game::.
    Handle<game::LicenseDialogController> LicenseDialogController;
    Handle<game::PatchNoteDialogContoller> PatchNoteDialogContoller;
    Handle<game::UpdateGameDialogController> UpdateGameDialogController;
    Handle<game::ActionInProgressDialog> ActionInProgressDialog;
    Handle<game::SystemRequirementsDialogController> SystemRequirementsDialogController;
    Handle<YesNowNotifyDialog> ResetGameProgressDialog;
    Handle<game::RestoreProgressDialog> RestoreProgressDialog;
    Handle<NotifyAndQuitDialog> MaintenanceDialog;
    Handle<NotifyAndQuitDialog> ConnectionNotFoundDialog;
    Handle<NotifyAndQuitDialog> BrokenSaveDialog;

 private:
    // Must name every handle above, as Init and Dispose reach no others.
    std::vector<ModalDialogController*> All() const;
    Routine ShowMessage(std::string titleTerm, std::string textTerm, std::string argument) const;

    // Null until Init; ShowMessage uses it without a check.
    GameManager* _manager = nullptr;
};

}  // namespace game
