#pragma once

#include "app/dialogs/ModalDialogController.h"

namespace game {

/// This client version is no longer supported: opens the store and quits.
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
