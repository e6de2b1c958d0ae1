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

/// The registry of a scene's full-screen dialogs, by id; at most one is shown. The scene root initialises it
/// and registers it with DialogModelView.
class DialogsController : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& gameManager, ISceneController* sceneController);
    void Dispose() override;

    /// Hides the current dialog first. An unknown id throws and leaves no dialog current.
    void ShowDialog(const std::string& nameDialog, const DialogParams::Arguments& param);
    void HideDialog();
    /// A one-shot callback for the next time the current dialog is hidden.
    void AddOnHideCurrent(std::function<void(DialogController&)> callback);

    DialogController* CurrentDialog() const;
    /// Null for an unknown id.
    DialogController* FindDialog(const std::string& id) const;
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
