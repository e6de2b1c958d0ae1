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

/// Asks for a full-screen dialog, with what it needs to know.
struct DialogParams {
    using Arguments = std::map<std::string, std::any, std::less<>>;

    std::string IdDialog;
    Arguments Param{};
};

/// The dialogs of the game as everybody sees them. Any code opens one by writing its request:
///
///     manager.ModelView.DialogsModel.Selection.SetItem(DialogParams{"craft", {{"recipe_id", id}}});
///
/// The scene that is loaded shows it; between two scenes nobody does, and the request is dropped.
class DialogModelView : public Tracked {
 public:
    DialogModelView();

    platform::Selection<std::optional<DialogParams>> Selection;
    /// Modal dialogs that are open, oldest first. Each enters and removes itself.
    std::vector<Handle<ModalDialogController>> CurrentOverlayDialogs;

    // Of the present scene; empty between two scenes.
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
