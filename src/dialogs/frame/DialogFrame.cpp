/*
 * Binds a full-screen dialog to its scene for as long as it is shown. Showing subscribes to the
 * character's health and to the close button, and hiding drops both subscriptions together with
 * running routines and the tooltip. The close button and the back key both end in a request to the
 * dialogs controller.
 */
#include "dialogs/frame/DialogFrame.h"

#include "actors/CharacterModel.h"
#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "app/dialogs/DialogsController.h"
#include "app/hud/DamageVignetController.h"
#include "app/hud/TooltipController.h"
#include "app/scenes/ISceneController.h"
#include "app/scenes/IUiController.h"
#include "platform/ui/elements/Button.h"
#include "rules/resources/ResourceCollection.h"
#include "world/player/Player.h"

namespace game {

ISceneController& DialogFrame::Scene() const { return *Dialogs().SceneController(); }

CharacterModel& DialogFrame::Character() const { return Manager().Player()->Character(); }

void DialogFrame::OnShow() {
    _whileShown.Add<&DialogFrame::OnHealthChanged>(Character().Stats()["health"].AmountChanged, this);
    _whileShown.Add<&DialogFrame::OnCloseClick>(CloseButton().Clicked, this);
}

void DialogFrame::OnHide() {
    StopRoutines();
    _whileShown.Clear();
    if (TooltipController* tooltip = Scene().UiController()->Tooltip()) tooltip->Hide();
}

void DialogFrame::Dispose() {
    // An open dialog is hidden first, before the base class is disposed.
    if (IsShow()) Hide();
    _whileAlive.Clear();
    DialogController::Dispose();
}

void DialogFrame::OnCloseClick() {
    PlayClickSound(Manager());
    Dialogs().HideDialog();
}

void DialogFrame::OnHealthChanged(IResource&, double oldAmount, double newAmount) {
    DamageVignetController* vignette = Scene().UiController()->DamageVignet();
    // A fall from 80 to 65 flashes the vignette, a rise from 65 to 80 does not.
    if (vignette && newAmount < oldAmount) vignette->Show();
}

}  // namespace game
