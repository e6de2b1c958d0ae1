#pragma once

#include "app/dialogs/DialogController.h"
#include "platform/ui/elements/ClipPlayer.h"
#include "platform/ui/elements/Group.h"

namespace game {

/// A full-screen dialog that fades in and out. It waits for the previous dialog to fade first, and is
/// interactable only between the animations.
class AnimatedDialogController : public DialogController {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;

 protected:
    void OnInit() override;
    void OnShow() override;
    void OnHide() override;

    Handle<SceneObject> Root;

 private:
    Routine Appear(bool waits);
    Routine Disappear();

    Handle<ClipPlayer> _animation;
    Handle<Group> _canvasGroup;
};

}  // namespace game
