#pragma once

#include "app/dialogs/ModalDialogController.h"

namespace platform {
class Image;
}

namespace game {

/// Announces the first recipe of a research for three seconds; its button opens the craft dialog on it.
class RewardNotifyDialogContoller final : public ModalDialogController {
 public:
    void Read(Fields& fields) override;

    /// Before Show.
    void SetResearchId(std::string researchId) { _researchId = std::move(researchId); }
    void StopAutoHide() { _autoHide.Stop(); }

 private:
    const char* AppearAnimation() const override { return "RewardNotify_Show"; }
    const char* HideAnimation() const override { return "RewardNotify_Hide"; }
    void OnShow() override;
    void OnHide() override { StopAutoHide(); }
    void OnConfirmButtonClick() override;
    void OnNativeReturn() override {}
    Routine AutoHide();

    Handle<Image> Icon;
    std::string _recipeId, _researchId;
    RoutineHandle _autoHide;
};

}  // namespace game
