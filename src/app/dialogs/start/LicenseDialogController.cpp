/*
 * Shows the agreement named by the "license" node of the tips data, under its "android" entry.
 * OnInit reads the term and URL once, and Localize translates the term each time it runs, so an
 * open dialog follows a change of language. Confirming is the way out, as the back key and
 * background taps do nothing.
 */
#include "app/dialogs/start/LicenseDialogController.h"

#include "app/GameManager.h"
#include "design/RawNodeExtension.h"
#include "platform/scene/Fields.h"
#include "platform/ui/layout/PortraitRect.h"
#include "ui/TextHelper.h"

namespace game {

void LicenseDialogController::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    fields.Need("panel", Panel);
    fields.Need("goToButton", GoToButton);
    fields.Need("scroll", Scroll);
    fields.Need("text", Text);
}

void LicenseDialogController::OnInit() {
    const NodePtr license = RawNodeExtension::TryGetNode(Manager().TipsRawData(), "license");
    const NodePtr android = RawNodeExtension::TryGetNode(license, "android");
    _licenseText = RawNodeExtension::GetString(android, "text", "");
    _licenseURL = RawNodeExtension::GetString(android, "url", "");
    // Without a URL there is nothing to open, so the button is hidden.
    GoToButton->Object()->SetActive(!_licenseURL.empty());
    GoToButton->Clicked.Add<&LicenseDialogController::OnGoToClick>(this);
}

void LicenseDialogController::OnShow() {
    // Without a player the panel keeps its place from the template.
    if (!Manager().Player()) return;
    // The template's place beside the middle leaves the title picture of the start-up in view.
    Panel->Object()->Find<PortraitRect>()->SetEnabled(false);
    Panel->SetAnchoredPosition({0, 0});
}

void LicenseDialogController::Dispose() {
    OnConfirm.Clear();
    GoToButton->Clicked.Remove<&LicenseDialogController::OnGoToClick>(this);
    ModalDialogController::Dispose();
}

void LicenseDialogController::Localize() {
    Text->SetText(TextHelper::Translate(_licenseText));
    Scroll->SetNormalizedPosition({0, 1});
}

void LicenseDialogController::OnConfirmButtonClick() {
    // Subscribers hear of the consent before the base class closes the dialog.
    OnConfirm.Raise();
    ModalDialogController::OnConfirmButtonClick();
}

}  // namespace game
