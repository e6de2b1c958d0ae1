#pragma once

#include "app/dialogs/DialogController.h"
#include "platform/base/Subscriptions.h"

namespace platform {
class Button;
}

namespace game {

class CharacterModel;
class IResource;
class ISceneController;

/// Base of the full-screen dialogs that cover a scene which keeps running (template "inventory/Frame"). The
/// close button and the back key hide the dialog, damage flashes the vignette, and hiding takes the tooltip
/// along.
class DialogFrame : public DialogController {
 public:
    void Dispose() override;
    void OnCloseClick();

 protected:
    virtual Button& CloseButton() const = 0;

    // Overrides call these first on show, and last on hide.
    void OnShow() override;
    void OnHide() override;
    void OnNativeReturn() override { OnCloseClick(); }

    ISceneController& Scene() const;
    /// The player's.
    CharacterModel& Character() const;

    Subscriptions _whileShown;  ///< cleared on hide
    Subscriptions _whileAlive;  ///< cleared on dispose

 private:
    void OnHealthChanged(IResource&, double oldAmount, double newAmount);
};

}  // namespace game
