/*
 * Stores what a full-screen dialog was opened with and passes each step on to the subclass hooks.
 * Init subscribes to language changes and Dispose unsubscribes, so overrides must call the base
 * Dispose.
 */
#include "app/dialogs/DialogController.h"

#include "app/GameManager.h"
#include "app/dialogs/DialogsController.h"
#include "platform/services/Localisation.h"

namespace game {

void DialogController::Init(GameManager& gameManager, game::DialogsController& dialogsController) {
    _manager = &gameManager;
    _dialogsController = &dialogsController;
    Localisation::Instance().Changed.Add<&DialogController::LocalizeCallback>(this);
    OnInit();
}

void DialogController::Dispose() {
    Localisation::Instance().Changed.Remove<&DialogController::LocalizeCallback>(this);
}

void DialogController::Show(const std::string& prevName, const DialogParams::Arguments& param) {
    // Stored before OnShow, which may read them through GetParam and PrevDialogName.
    _param = param;
    _prevDialogName = prevName;
    _isShow = true;
    OnShow();
}

void DialogController::Hide() {
    _isShow = false;
    OnHide();
}

}  // namespace game
