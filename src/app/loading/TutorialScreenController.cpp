/*
 * Separates the end of loading from the end of the screen: Hide fills the bar and reveals the
 * button, and the click starts the fade-out.
 */
#include "app/loading/TutorialScreenController.h"

#include "platform/scene/Fields.h"

#include <utility>

namespace game {

void TutorialScreenController::Read(Fields& fields) {
    ScreenLoaderBase::Read(fields);
    fields.Need("continueButton", ContinueButtonGo);
    fields.Offer<&TutorialScreenController::OnClick>("OnClick", this);
}

void TutorialScreenController::Show() {
    StopRoutines();
    _isClick = false;
    IsShow = true;
    Progress = CurrentProgress = 0;
    Root->SetActive(true);
    StartRoutine(ShowAnimation());
}

void TutorialScreenController::Hide() {
    StopRoutines();
    ScreenLoaderBase::Hide();
    ContinueButtonGo->SetActive(true);
}

void TutorialScreenController::OnClick() {
    // Only the first click after a Show counts; a second fade would run alongside the first.
    if (!std::exchange(_isClick, true)) StartRoutine(HideAnimation());
}

}  // namespace game
