#pragma once

#include "app/dialogs/ModalDialogController.h"

namespace game {

/// This version may play no longer: leads to the store for a newer one.
class UpdateGameDialogController final : public ModalDialogController {
 public:
    void Read(Fields& fields) override;

 private:
    void OnNativeReturn() override {}
    void OnConfirmButtonClick() override;
    void OnBackgroundButtonClick() override {}

    std::string _storeHost;
};

}  // namespace game
