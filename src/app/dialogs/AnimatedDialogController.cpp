/*
 * Runs the opening and closing of a dialog as routines. OnShow and OnHide stop the running routine
 * first, so a late step of one cannot undo the other.
 */
#include "app/dialogs/AnimatedDialogController.h"

#include "platform/scene/Fields.h"

namespace game {
namespace {

constexpr double AnimationTime = 0.5;  // seconds

}  // namespace

void AnimatedDialogController::Read(Fields& fields) {
    fields.Need("root", Root);
    fields.Need("animation", _animation);
    fields.Need("group", _canvasGroup);
}

void AnimatedDialogController::OnInit() { _canvasGroup->SetInteractable(false); }

void AnimatedDialogController::Dispose() {
    StopRoutines();
    DialogController::Dispose();
}

void AnimatedDialogController::OnShow() {
    StopRoutines();
    StartRoutine(Appear(!PrevDialogName().empty()));
}

void AnimatedDialogController::OnHide() {
    StopRoutines();
    StartRoutine(Disappear());
}

Routine AnimatedDialogController::Appear(bool waits) {
    // The previous dialog needs the same AnimationTime to fade out. After one, this dialog appears
    // at 0.5 s and accepts input at 1.0 s; otherwise at 0 and 0.5 s.
    if (waits) co_await Seconds{AnimationTime};
    Root->SetActive(true);
    _animation->Play("Dialog_Appear");
    co_await Seconds{AnimationTime};
    _canvasGroup->SetInteractable(true);
}

Routine AnimatedDialogController::Disappear() {
    _canvasGroup->SetInteractable(false);
    _animation->Play("Dialog_Hide");
    co_await Seconds{AnimationTime};
    Root->SetActive(false);
}

}  // namespace game
