#include "ui/RegisterUi.h"

#include "platform/scene/Template.h"
#include "ui/controls/ButtonControl.h"
#include "ui/controls/EmptyGraphic.h"
#include "ui/controls/InputButtonController.h"
#include "ui/controls/LayoutControls.h"
#include "ui/controls/SelectableDispatcher.h"
#include "ui/controls/StateElements.h"
#include "ui/controls/StateGroup.h"
#include "ui/controls/SwipeControl.h"
#include "ui/controls/TerminalDialogContainer.h"
#include "ui/dialogs/DialogsController.h"
#include "ui/dialogs/notices/ActionInProgressDialog.h"
#include "ui/dialogs/notices/GoToShopDialog.h"
#include "ui/dialogs/notices/OkNotifyDialog.h"
#include "ui/dialogs/notices/ShowMessageNotifyDialog.h"
#include "ui/dialogs/notices/YesNowNotifyDialog.h"
#include "ui/dialogs/start/CloseAppDialogController.h"
#include "ui/dialogs/start/ConnectionLostDialogController.h"
#include "ui/dialogs/start/LicenseDialogController.h"
#include "ui/dialogs/start/LoadProgressDialogController.h"
#include "ui/dialogs/start/NotifyAndQuitDialog.h"
#include "ui/dialogs/start/PatchNoteDialogContoller.h"
#include "ui/dialogs/start/RestoreProgressDialog.h"
#include "ui/dialogs/start/SystemRequirementsDialogController.h"
#include "ui/dialogs/start/UpdateGameDialogController.h"
#include "ui/loading/LoadManager.h"
#include "ui/loading/LoadingScreenController.h"
#include "ui/loading/TutorialScreenController.h"
#include "ui/loading/UploadingScreenController.h"
#include "ui/tweens/AlphaAnimation.h"
#include "ui/tweens/SplineAnimation.h"
#include "ui/tweens/TweenVector3Animation.h"

namespace game {

void RegisterUi(ComponentTypes& types) {
    types.Add<ActionInProgressDialog>("ActionInProgressDialog");
    types.Add<CloseAppDialogController>("CloseAppDialogController");
    types.Add<ConnectionLostDialogController>("ConnectionLostDialogController");
    types.Add<DialogsController>("DialogsController");
    types.Add<GoToShopDialog>("GoToShopDialog");
    types.Add<LicenseDialogController>("LicenseDialogController");
    types.Add<LoadProgressDialogController>("LoadProgressDialogController");
    types.Add<NotifyAndQuitDialog>("NotifyAndQuitDialog");
    types.Add<OkNotifyDialog>("OkNotifyDialog");
    types.Add<PatchNoteDialogContoller>("PatchNoteDialogContoller");
    types.Add<ProtectedConfimDialog>("ProtectedConfimDialog");
    types.Add<RestoreProgressDialog>("RestoreProgressDialog");
    types.Add<ShowMessageNotifyDialog>("ShowMessageNotifyDialog");
    types.Add<SystemRequirementsDialogController>("SystemRequirementsDialogController");
    types.Add<UpdateGameDialogController>("UpdateGameDialogController");
    types.Add<YesNowNotifyDialog>("YesNowNotifyDialog");

    types.Add<ButtonControl>("ButtonControl");
    types.Add<ButtonSound>("ButtonSound");
    types.Add<EmptyGraphic>("EmptyGraphic");
    types.Add<GraphicStateControl>("GraphicStateControl");
    types.Add<InputButtonContainer>("InputButtonContainer");
    types.Add<InputButtonController>("InputButtonController");
    types.Add<LayoutControl>("LayoutControl");
    types.Add<LayoutForceRebuild>("LayoutForceRebuild");
    types.Add<ScrollbarFadeout>("ScrollbarFadeout");
    types.Add<SelectableAnimation>("SelectableAnimation");
    types.Add<SelectableEvent>("SelectableEvent");
    types.Add<SelectableSound>("SelectableSound");
    types.Add<StateBehaviour>("StateBehaviour");
    types.Add<StateButton>("StateButton");
    types.Add<StateGraphic>("StateGraphic");
    types.Add<StateGroup>("StateGroup");
    types.Add<StateImage>("StateImage");
    types.Add<StateRectTransform>("StateRectTransform");
    types.Add<StateSceneObject>("StateSceneObject");
    types.Add<StateText>("StateText");
    types.Add<SwipeControl>("SwipeControl");
    types.Add<TerminalDialogContainer>("TerminalDialogContainer");

    types.Add<LoadManager>("LoadManager");
    types.Add<LoadingScreenController>("LoadingScreenController");
    types.Add<TutorialScreenController>("TutorialScreenController");
    types.Add<UploadingScreenController>("UploadingScreenController");

    types.Add<AlphaAnimation>("AlphaAnimation");
    types.Add<CubicSplineAnimation>("CubicSplineAnimation");
    types.Add<LineAnimation>("LineAnimation");
    types.Add<RotateAnimation>("RotateAnimation");
    types.Add<ScaleAnimation>("ScaleAnimation");
    types.Add<SplineAnimation>("SplineAnimation");
}

}  // namespace game
