#pragma once

#include "app/dialogs/ModalDialogController.h"

#include <string>

namespace game {

/// Offers the shop to a player who lacked something: each instance its own page of it.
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
