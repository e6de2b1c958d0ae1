/*
 * Keeps a scene's full-screen dialogs by id and switches between them. Init has to run before
 * ShowDialog, because it fills the map that ShowDialog searches. ShowDialog goes through
 * HideDialog first, so the one-shot hide callbacks of the old dialog run before the new one
 * appears.
 */
#include "app/dialogs/DialogsController.h"

#include "app/dialogs/DialogController.h"
#include "platform/base/Event.h"
#include "platform/scene/Fields.h"

#include <stdexcept>
#include <utility>

namespace game {

void DialogsController::Read(Fields& fields) { fields.Need("dialogs", _dialogs); }

void DialogsController::Init(GameManager& gameManager, ISceneController* sceneController) {
    _sceneController = sceneController;
    for (const Handle<DialogController>& dialog : _dialogs) {
        dialog->Init(gameManager, *this);
        // The id is read only after the dialog's Init, since a dialog may set it there. If two
        // dialogs share an id, the later one takes the map entry.
        _dialogControllers[dialog->DialogId()] = dialog;
    }
}

void DialogsController::Dispose() {
    _onCurrentDialogHide.clear();
    for (const Handle<DialogController>& dialog : _dialogs) dialog->Dispose();
}

void DialogsController::ShowDialog(const std::string& nameDialog, const DialogParams::Arguments& param) {
    // Copied before HideDialog, which normally clears _currentDialog.
    const std::string previous = _currentDialog ? _currentDialog->DialogId() : "";
    HideDialog();
    const auto it = _dialogControllers.find(nameDialog);
    if (it == _dialogControllers.end()) throw std::out_of_range("there is no dialog \"" + nameDialog + "\"");
    _currentDialog = it->second;
    _currentDialog->Show(previous, param);
}

void DialogsController::HideDialog() {
    // A handle of its own, because a callback may change _currentDialog while this dialog is still
    // needed.
    const Handle<DialogController> dialog = _currentDialog;
    if (!dialog) return;
    dialog->Hide();
    // The list is emptied before the loop, so a callback added during it waits for the next hide.
    for (const auto& callback : std::exchange(_onCurrentDialogHide, {})) {
        Guarded("a dialog hide callback", [&] { callback(*dialog); });
    }
    // A callback may have opened another one, or this one again.
    if (_currentDialog == dialog && !dialog->IsShow()) _currentDialog = nullptr;
}

void DialogsController::AddOnHideCurrent(std::function<void(DialogController&)> callback) {
    _onCurrentDialogHide.push_back(std::move(callback));
}

DialogController* DialogsController::FindDialog(const std::string& id) const {
    const auto it = _dialogControllers.find(id);
    return it == _dialogControllers.end() ? nullptr : it->second.Get();
}

DialogController* DialogsController::CurrentDialog() const { return _currentDialog.Get(); }

}  // namespace game
