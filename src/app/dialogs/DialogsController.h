#pragma once

#include "app/dialogs/DialogModelView.h"
#include "ui/ControllerBase.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace game {

class DialogController;
class GameManager;
class ISceneController;

/// The full-screen dialogs of one scene by their ids. At most one is shown. The scene's root sets it up and
/// gives it to the dialog model, which hands on what the rest of the game asks for.
class DialogsController : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& gameManager, ISceneController* sceneController);
    void Dispose() override;

    /// Hides the current dialog first. An unknown id is an error, after which no dialog is current.
    void ShowDialog(const std::string& nameDialog, const DialogParams::Arguments& param);
    void HideDialog();
    /// Called once, when a dialog that is current is hidden next.
    void AddOnHideCurrent(std::function<void(DialogController&)> callback);

    DialogController* CurrentDialog() const;
    /// The scene that owns the dialogs.
    ISceneController* SceneController() const { return _sceneController; }

 private:
    std::vector<std::function<void(DialogController&)>> _onCurrentDialogHide;
    Handle<DialogController> _currentDialog;
    ISceneController* _sceneController = nullptr;
    std::vector<Handle<DialogController>> _dialogs;
    std::map<std::string, Handle<DialogController>> _dialogControllers;
};

}  // namespace game
