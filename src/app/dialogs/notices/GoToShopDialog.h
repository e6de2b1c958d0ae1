#pragma once

#include "app/dialogs/ModalDialogController.h"

#include <string>

namespace game {

/// Offers to open the shop on the tab that the template names.
class GoToShopDialog final : public ModalDialogController {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;

 private:
    void OnInit() override;
    void OnNativeReturn() override { OnBackgroundButtonClick(); }
    void OnConfirmButtonClick() override;
    void OnSkipClick();

    Handle<Button> SkipButton;
    std::string ShopTabKey = "equipment";
};

}  // namespace game
