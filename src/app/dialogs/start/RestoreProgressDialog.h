#pragma once

#include "app/dialogs/notices/ProtectedConfimDialog.h"

namespace game {

/// Asks whether the progress of another device is to replace this one.
class RestoreProgressDialog final : public ProtectedConfimDialog {
 public:
    void Read(Fields& fields) override;

    /// Names the player whose progress would be lost.
    void Setup(std::string playerName);

 private:
    void Localize() override;

    Handle<Label> Text;
    std::string _playerName;
};

}  // namespace game
