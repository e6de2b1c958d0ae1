#pragma once

#include "app/dialogs/ModalDialogController.h"
#include "platform/ui/elements/LocalizedLabel.h"

namespace game {

/// Asks whether the player wants to leave the game. The back key opens it when nothing else is open.
class CloseAppDialogController final : public ModalDialogController {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;

 private:
    void OnInit() override;
    void OnShow() override;
    void OnNativeReturn() override { OnBackgroundClick(); }
    void OnConfirmButtonClick() override;
    void OnBackgroundButtonClick() override;

    Handle<Button> CancelButton;
    Handle<LocalizedLabel> Text;
};

}  // namespace game
