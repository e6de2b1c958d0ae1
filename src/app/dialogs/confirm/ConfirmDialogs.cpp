/*
 * Implements the questions that a player confirms or declines, and reports the answer through
 * OnClose: true for confirm, false for cancel or a tap beside the panel. The base class connects
 * the buttons and sends the answer, and the derived dialogs add prices, the amount owned or an ad
 * button. Listeners hear the answer before the dialog starts to hide.
 */
#include "app/dialogs/confirm/ConfirmDialogs.h"

#include "app/GameManager.h"
#include "app/services/AdsManagerBase.h"
#include "design/References.h"
#include "design/views/ContentViews.h"
#include "platform/base/text/FillText.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/elements/LocalizedLabel.h"
#include "rules/resources/ResourceCollection.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {
namespace {

// The availability check and the request to show an ad use the same pair, so the button reflects
// the ad it will ask for.
constexpr std::string_view AdsAction = "ads_reward";
constexpr std::string_view AdsPlacement = "rewardedVideo";

}  // namespace

void ConfirmDialog::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    fields.Need("questionLabel", QuestionLabel);
    fields.Need("cancelButton", CancelButton);
}

void ConfirmDialog::OnInit() { _buttons.Add<&ConfirmDialog::OnCancelClick>(CancelButton->Clicked, this); }

void ConfirmDialog::Dispose() {
    // Listeners are dropped first, so none of them is called by a dialog that is being disposed.
    OnClose.Clear();
    _buttons.Clear();
    ModalDialogController::Dispose();
}

void ConfirmDialog::OnConfirmButtonClick() {
    OnClose.Raise(true);
    PlayClick();
    // Hide has no guard, so calling it after a handler already did would run the closing twice.
    if (IsShow()) Hide();  // a handler may have closed it
}

void ConfirmDialog::OnBackgroundButtonClick() {
    OnClose.Raise(false);
    Hide();
}

void ConfirmDialog::OnCancelClick() {
    PlayClick();
    // Cancel takes the same path as a tap beside the panel, including its check that the dialog is
    // open and at rest.
    OnBackgroundClick();
}

void ConfirmDeleteDialog::Ask(std::string_view text) {
    // The text is a localisation term for the LocalizedLabel, not finished wording.
    QuestionLabel->Object()->Find<LocalizedLabel>()->SetTerm(text);
    Show();
}

void ConfirmBuyDialog::Read(Fields& fields) {
    ConfirmDialog::Read(fields);
    fields.Need("donateAmountLabel", DonateAmountLabel);
}

void ConfirmBuyDialog::SetText(std::string_view text, int amount) {
    // The text is shown as given here, whereas ConfirmResetDialog::SetText translates its
    // argument.
    QuestionLabel->SetText(text);
    DonateAmountLabel->SetText(std::to_string(amount));
}

void ConfirmResetDialog::Read(Fields& fields) {
    ConfirmDialog::Read(fields);
    fields.Need("donateAmountLabel", DonateAmountLabel);
    fields.Need("amountLabel", AmountLabel);
}

void ConfirmResetDialog::OnInit() {
    ConfirmDialog::OnInit();
    // Must be set before UpdateOwnedAmount, which reads through it, and OnShow relies on it later.
    _donut = &Manager().Player()->Resources()["donut"];
    UpdateOwnedAmount();
}

void ConfirmResetDialog::Dispose() {
    _whileShown.Clear();
    ConfirmDialog::Dispose();
}

void ConfirmResetDialog::SetText(std::string_view text, int amount) {
    QuestionLabel->SetText(TextHelper::Translate(text));
    AmountLabel->SetText(std::to_string(amount));
}

void ConfirmResetDialog::OnShow() {
    // Brings the label up to date first, since the subscription below reports only later changes.
    UpdateOwnedAmount();
    _whileShown.Add<&ConfirmResetDialog::UpdateOwnedAmount>(_donut->AmountChanged, this);
}

void ConfirmResetDialog::UpdateOwnedAmount() { DonateAmountLabel->SetText(ToText(_donut->Amount())); }

void ResetEnergyDialog::Read(Fields& fields) {
    ConfirmResetDialog::Read(fields);
    // The same template field is read twice, once as the object to show or hide and once as the
    // button to click.
    fields.Need("adsButton", AdsButtonGo);
    fields.Need("adsButton", AdsButton);
    fields.Need("adsButtonAmount", AdsButtonAmount);
}

void ResetEnergyDialog::OnInit() {
    const NodePtr& params = Manager().References().ContentViews()["reset_energy_dialog"].ParamsNode();
    AdsButtonAmount->SetText(std::to_string(RawNodeExtension::GetInt(params, "ads_reward", 0)));
    _adsMaxAmount = RawNodeExtension::GetInt(params, "ads_max_amount", 0);
    _buttons.Add<&ResetEnergyDialog::OnAdsClick>(AdsButton->Clicked, this);
    // The base call connects Cancel and sets _donut, so an override must not leave it out.
    ConfirmResetDialog::OnInit();
}

void ResetEnergyDialog::OnShow() {
    ConfirmResetDialog::OnShow();
    // Availability is asked again on every show, because it can change between two openings.
    AdsButtonGo->SetActive(Manager().AdsManager->CheckAd(AdsAction, AdsPlacement));
}

void ResetEnergyDialog::OnAdsClick() {
    // Checked here as well as in OnBackgroundClick, because otherwise a tap during an animation
    // would start the ad without closing the dialog.
    if (!IsReady()) return;
    // Closes the dialog before the ad starts, and listeners of OnClose receive false as for a
    // plain cancel.
    OnCancelClick();
    Manager().AdsManager->ShowRewardedAd(AdsAction, AdsPlacement, "");
}

}  // namespace game
