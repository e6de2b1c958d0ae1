#pragma once

#include "app/dialogs/notices/OkNotifyDialog.h"
#include "platform/ui/elements/Label.h"

#include <string>

namespace game {

/// A notice whose texts the caller gives.
class ShowMessageNotifyDialog final : public OkNotifyDialog {
 public:
    void Read(Fields& fields) override;

    /// Takes effect at the next Show.
    void SetText(std::string header, std::string body);

 private:
    void OnShow() override;
    void OnHidden() override;

    Handle<Label> Header;
    Handle<Label> Body;
    std::string _header;
    std::string _body;
};

}  // namespace game
