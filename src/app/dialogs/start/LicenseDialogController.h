#pragma once

#include "app/dialogs/ModalDialogController.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/elements/ScrollList.h"

namespace game {

/// Shows the user agreement until it is accepted, and again from the settings. The tips document holds its
/// term and URL.
class LicenseDialogController final : public ModalDialogController {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;

    Event<> OnConfirm;

 private:
    void OnInit() override;
    void OnShow() override;
    void Localize() override;
    void OnNativeReturn() override {}
    void OnConfirmButtonClick() override;
    void OnBackgroundButtonClick() override {}
    void OnGoToClick() { OpenUrl(_licenseURL); }

    Handle<RectTransform> Panel;
    Handle<Button> GoToButton;
    Handle<ScrollList> Scroll;
    Handle<Label> Text;
    std::string _licenseText;  // a term
    std::string _licenseURL;
};

}  // namespace game
