#pragma once

#include "app/dialogs/notices/OkNotifyDialog.h"

namespace game {

/// A question: the confirm button answers yes, everything else no.
class YesNowNotifyDialog : public OkNotifyDialog {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;

 protected:
    void OnInit() override;

 private:
    void OnCancelClick();

    Handle<Button> CancelButton;
};

}  // namespace game
