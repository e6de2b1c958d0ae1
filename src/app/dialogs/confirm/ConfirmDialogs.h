#pragma once

#include "app/dialogs/ModalDialogController.h"
#include "platform/base/Subscriptions.h"

#include <string_view>

// The yes/no questions before something is destroyed or silver is spent.
namespace game {

class IResource;

/// Callers subscribe to OnClose before Show and unsubscribe when they are done.
class ConfirmDialog : public ModalDialogController {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;

    /// True on confirmation, false on any cancellation. A plain Hide gives no answer.
    Event<bool> OnClose;

 protected:
    void OnInit() override;
    void OnCancelClick();

    Handle<Label> QuestionLabel;
    Subscriptions _buttons;

 private:
    void OnConfirmButtonClick() override;
    void OnBackgroundButtonClick() override;
    void OnNativeReturn() override { OnBackgroundButtonClick(); }

    Handle<Button> CancelButton;
};

/// Before a stack or a structure is destroyed.
class ConfirmDeleteDialog final : public ConfirmDialog {
 public:
    static constexpr std::string_view DefaultText = "ui_confirm_delete_text";
    /// Shows the dialog. `text` is a term.
    void Ask(std::string_view text = DefaultText);
};

/// Before a purchase.
class ConfirmBuyDialog final : public ConfirmDialog {
 public:
    void Read(Fields& fields) override;
    /// `text` is shown as it is; `amount` is the price.
    void SetText(std::string_view text, int amount);

 private:
    Handle<Label> DonateAmountLabel;
};

/// Before a payment in silver. Shows what the player owns beside the price.
class ConfirmResetDialog : public ConfirmDialog {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;
    /// `text` is a term; `amount` is the price.
    void SetText(std::string_view text, int amount);

 protected:
    void OnInit() override;
    void OnShow() override;
    void OnHide() override { _whileShown.Clear(); }

 private:
    void UpdateOwnedAmount();

    Handle<Label> DonateAmountLabel;  // owned
    Handle<Label> AmountLabel;        // the price
    IResource* _donut = nullptr;
    Subscriptions _whileShown;
};

/// Buying energy: also offers a rewarded video in place of the payment.
class ResetEnergyDialog final : public ConfirmResetDialog {
 public:
    void Read(Fields& fields) override;

 private:
    void OnInit() override;
    void OnShow() override;
    void OnAdsClick();

    Handle<SceneObject> AdsButtonGo;
    Handle<Button> AdsButton;
    Handle<Label> AdsButtonAmount;
    int _adsMaxAmount = 0;  // informative: the requirement of the action limits the videos
};

}  // namespace game
