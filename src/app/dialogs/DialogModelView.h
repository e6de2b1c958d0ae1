#pragma once

#include "design/Namespace.h"
#include "platform/base/Life.h"
#include "platform/base/Selection.h"

#include <any>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace game {

class DialogsController;
class ModalDialogController;
class OverlayDialogsController;

/// A request to open a full-screen dialog.
struct DialogParams {
    using Arguments = std::map<std::string, std::any, std::less<>>;

    std::string IdDialog;
    Arguments Param{};
};

/// Dialog state shared by all scenes. Any code opens a full-screen dialog by writing a request:
///
///     manager.ModelView.DialogsModel.Selection.SetItem(DialogParams{"craft", {{"recipe_id", id}}});
///
/// The current scene shows it; between scenes the request is dropped.
class DialogModelView : public Tracked {
 public:
    DialogModelView();

    platform::Selection<std::optional<DialogParams>> Selection;
    /// The open modal dialogs, oldest first. Each adds and removes itself.
    std::vector<Handle<ModalDialogController>> CurrentOverlayDialogs;

    // Those of the current scene; null between scenes.
    DialogsController* Dialogs() const;
    void SetDialogs(DialogsController* dialogs);
    void ClearDialogs();
    OverlayDialogsController* OverlayDialogs() const;
    void SetOverlayDialogs(OverlayDialogsController* dialogs);
    void ClearOverlayDialogs();

    void Dispose();

 private:
    using Request = std::optional<DialogParams>;
    void OnSelected(const platform::Selection<Request>&, const Request&, const Request& wanted);

    Handle<DialogsController> _currentDialogs;
    Handle<OverlayDialogsController> _currentOvrlayDialogs;
};

}  // namespace game
