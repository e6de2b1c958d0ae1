/*
 * Connects dialog requests to the current scene. The constructor subscribes to the selection, and
 * OnSelected passes each request to the registry set by SetDialogs. Dispose ends the subscription;
 * the setters only replace the handles.
 */
#include "app/dialogs/DialogModelView.h"

#include "app/dialogs/DialogsController.h"
#include "app/dialogs/ModalDialogController.h"
#include "app/dialogs/OverlayDialogsController.h"

namespace game {

DialogModelView::DialogModelView() { Selection.Selected.Add<&DialogModelView::OnSelected>(this); }

void DialogModelView::Dispose() { Selection.Selected.Remove<&DialogModelView::OnSelected>(this); }

void DialogModelView::OnSelected(const platform::Selection<Request>&, const Request&, const Request& wanted) {
    // Clearing the selection also arrives here, with an empty `wanted`. It opens nothing and does
    // not close the current dialog.
    if (wanted && _currentDialogs) _currentDialogs->ShowDialog(wanted->IdDialog, wanted->Param);
}

DialogsController* DialogModelView::Dialogs() const { return _currentDialogs.Get(); }
void DialogModelView::SetDialogs(DialogsController* dialogs) { _currentDialogs = dialogs; }
void DialogModelView::ClearDialogs() { _currentDialogs = nullptr; }

OverlayDialogsController* DialogModelView::OverlayDialogs() const { return _currentOvrlayDialogs.Get(); }
void DialogModelView::SetOverlayDialogs(OverlayDialogsController* dialogs) {
    _currentOvrlayDialogs = dialogs;
}
void DialogModelView::ClearOverlayDialogs() { _currentOvrlayDialogs = nullptr; }

}  // namespace game
