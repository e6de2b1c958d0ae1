/*
 * Applies each setting the moment it changes and keeps the values found on opening for an undo.
 * OnShow records those values and brings the controls in line with them; the handlers then change
 * the sound manager, the shared quality item or Localisation directly. Confirming saves the mute
 * flags that changed, while the background handler puts the recorded values back. Both compare
 * with what OnShow recorded, so it has to run first. The language choice, the notices and the
 * unbind question are separate dialogs that answer through events or callbacks.
 */
#include "app/dialogs/settings/SettingsDialog.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/ModalDialogsManager.h"
#include "app/SoundManager.h"
#include "app/accounts/SocialService.h"
#include "app/accounts/SocialServices.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/dialogs/notices/ShowMessageNotifyDialog.h"
#include "app/dialogs/notices/YesNowNotifyDialog.h"
#include "app/dialogs/settings/LanguageDialog.h"
#include "app/dialogs/settings/ToggleControllers.h"
#include "app/dialogs/start/LicenseDialogController.h"
#include "app/network/BoundCallback.h"
#include "design/RawNodeExtension.h"
#include "platform/scene/Fields.h"
#include "platform/services/Localisation.h"
#include "platform/services/Preferences.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/elements/LocalizedLabel.h"
#include "world/player/Player.h"

namespace game {
namespace {

std::string UrlOf(const NodePtr& tips, const char* page) {
    // Descends from the page to the current platform to its "url". The fallback is an empty
    // string, which OnInit and OnLicenseClick take to mean that there is no such page.
    return Raw::GetString(Raw::TryGetNode(Raw::TryGetNode(tips, page), GameManager::Platform), "url", "");
}

}  // namespace

void SettingsDialog::MuteSwitch::Read(Fields& fields) {
    fields.Need("button", button);
    fields.Need("playing", playing);
    fields.Need("muted", muted);
}

void SettingsDialog::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    fields.Need("music", _music);
    fields.Need("sound", _sound);
    fields.Need("activeButtonColor", ActiveButtonColor);
    fields.Need("inactiveButtonColor", InactiveButtonColor);
    fields.Need("qualityToggle", QualityToggle);
    fields.Need("changeLanguageButton", ChangeLanguageButton);
    fields.Need("currentLanguageText", CurrentLanguageText);
    fields.Need("connectButton", _connectButton);
    fields.Need("connectLabel", _connectButtonLocalize);
    fields.Need("playerIdButton", PlayerIdButton);
    fields.Need("licenseButton", LicenseButton);
    fields.Need("devBlogButton", DevBlogButton);
    fields.Need("cancelButton", CancelButton);
}

void SettingsDialog::OnInit() {
    _licenseURL = UrlOf(Manager().TipsRawData(), "license");
    _devBlogURL = UrlOf(Manager().TipsRawData(), "devblog");
    DevBlogButton->Object()->SetActive(!_devBlogURL.empty());
    _subscriptions.Add<&SettingsDialog::OnBackgroundClick>(CancelButton->Clicked, this);
    _subscriptions.Add<&SettingsDialog::OnLicenseClick>(LicenseButton->Clicked, this);
    _subscriptions.Add<&SettingsDialog::OnDevBlogClick>(DevBlogButton->Clicked, this);
    _subscriptions.Add<&SettingsDialog::OnMusicClick>(_music.button->Clicked, this);
    _subscriptions.Add<&SettingsDialog::OnSoundClick>(_sound.button->Clicked, this);
    _subscriptions.Add<&SettingsDialog::OnPlayerIdClick>(PlayerIdButton->Clicked, this);
    _subscriptions.Add<&SettingsDialog::OnConnectClick>(_connectButton->Clicked, this);
    _subscriptions.Add<&SettingsDialog::OnChangeLanguageClick>(ChangeLanguageButton->Clicked, this);
    _subscriptions.Add<&SettingsDialog::OnQualityChange>(QualityToggle->ChangeState, this);
}

void SettingsDialog::Dispose() {
    QualityToggle->Dispose();
    _subscriptions.Clear();
    ModalDialogController::Dispose();
}

void SettingsDialog::OnShow() {
    _defaultQuality = Manager().QualityChanged.Item();
    // Init moves the knob without raising ChangeState, so opening the dialog does not set the
    // quality again.
    QualityToggle->Init(_defaultQuality);
    _defaultMusicMute = Manager().SoundManager->IsMuteBattle();
    ShowMute(_music, _defaultMusicMute);
    _defaultSoundMute = Manager().SoundManager->IsMute();
    ShowMute(_sound, _defaultSoundMute);
    _defaultLanguage = Localisation::Instance().Language();
    CurrentLanguageText->SetText(Localisation::Instance().Translate("language_name"));
    // Paired with the removal in OnHide: the language dialog is not owned here, and its choices
    // matter to this one only while it is shown.
    Languages().OnChange.Add<&SettingsDialog::OnLanguageChange>(this);
    UpdateConnectButton();
}

void SettingsDialog::OnHide() { Languages().OnChange.Remove<&SettingsDialog::OnLanguageChange>(this); }

void SettingsDialog::OnConfirmButtonClick() {
    const SoundManager& sounds = *Manager().SoundManager;
    Preferences& preferences = *Manager().Services().preferences;
    // Compared with the value at opening, so a switch pressed twice, from on to muted and back to
    // on, writes nothing.
    if (sounds.IsMute() != _defaultSoundMute) preferences.SetInt("mute", sounds.IsMute());
    if (sounds.IsMuteBattle() != _defaultMusicMute) preferences.SetInt("music_mute", sounds.IsMuteBattle());
    ModalDialogController::OnConfirmButtonClick();
}

void SettingsDialog::OnBackgroundButtonClick() {
    PlayClick();
    SoundManager& sounds = *Manager().SoundManager;
    // The toggle's own state tells whether the player moved it; an unchanged quality is not
    // announced again.
    if (_defaultQuality != QualityToggle->CurrentState()) Manager().QualityChanged.SetItem(_defaultQuality);
    if (sounds.IsMuteBattle() != _defaultMusicMute) sounds.SetMusicMute(_defaultMusicMute);
    if (sounds.IsMute() != _defaultSoundMute) sounds.SetMute(_defaultSoundMute);
    // Called even when the language is the same; the recorded one is simply set again and the
    // label redrawn.
    OnLanguageChange(_defaultLanguage);
    Hide();
}

void SettingsDialog::ShowMute(const MuteSwitch& control, bool isMuted) const {
    control.playing->SetActive(!isMuted);
    control.muted->SetActive(isMuted);
    // The button's object must carry an Image, as the result of Find is used unchecked.
    control.button->Object()->Find<Image>()->SetColor(isMuted ? InactiveButtonColor : ActiveButtonColor);
}

void SettingsDialog::OnMusicClick() {
    const bool mute = !Manager().SoundManager->IsMuteBattle();
    ShowMute(_music, mute);
    // The click is requested while the old setting still holds, before the mute changes.
    PlayClick();
    Manager().SoundManager->SetMusicMute(mute);
}

void SettingsDialog::OnSoundClick() {
    const bool mute = !Manager().SoundManager->IsMute();
    ShowMute(_sound, mute);
    PlayClick();
    Manager().SoundManager->SetMute(mute);
}

void SettingsDialog::OnQualityChange(const GraphicsQuality* quality) {
    Manager().QualityChanged.SetItem(quality);
}

/// Without a website, the game shows the agreement itself.
void SettingsDialog::OnLicenseClick() {
    _licenseURL.empty() ? Manager().ModalDialogsManager->LicenseDialogController->Show()
                        : OpenUrl(_licenseURL);
}

void SettingsDialog::OnChangeLanguageClick() { Languages().Show(); }

LanguageDialog& SettingsDialog::Languages() const {
    return *Manager().ModelView.DialogsModel.OverlayDialogs()->LanguageDialog;
}

void SettingsDialog::OnLanguageChange(const std::string& language) {
    Localisation::Instance().SetLanguage(language);
    // Translated after the switch, so the label shows the name from the tables of the new
    // language.
    CurrentLanguageText->SetText(Localisation::Instance().Translate("language_name"));
}

// The result can be null, and each of the three callers tests it before use.
SocialService* SettingsDialog::PlatformService() const {
    return Manager().SocialServices ? Manager().SocialServices->PlatfromService() : nullptr;
}

void SettingsDialog::OnPlayerIdClick() {
    std::string id = Manager().Player()->Uid();
    // With a service the text becomes both ids, for example "7f3a/g12" for player "7f3a" and
    // social id "g12"; without one it is the player's id alone.
    if (const SocialService* service = PlatformService()) id += "/" + service->GetSocialId();
    ShowNotice("setting_dialog_player_id_button_text", id);
}

void SettingsDialog::ShowNotice(std::string_view titleTerm, const std::string& text) {
    ShowMessageNotifyDialog& notice =
        *Manager().ModelView.DialogsModel.OverlayDialogs()->ShowMessageNotifyDialog;
    // The texts must be set before Show, because the notice copies them to its labels as it opens.
    notice.SetText(Localisation::Instance().Translate(titleTerm), text);
    notice.Show();
}

void SettingsDialog::OnConnectClick() {
    // Held as a Handle because the callback below keeps a copy and tests it again when the player
    // answers, which may be much later.
    const Handle<SocialService> service = PlatformService();
    if (!service) return;
    // The answers can come after this dialog has gone, so callbacks that use it are wrapped in
    // WhileAlive. The flag is ignored: the label is worked out from the service's state.
    const auto refresh = WhileAlive(*this, [this](bool) { UpdateConnectButton(); });
    if (!service->IsConnected()) {
        // A second press during a sign-in must not start another.
        if (service->IsConnecting()) return;
        return service->BindAndLogin(
            true, nullptr, WhileAlive(*this, [this](bool isConnected) {
                UpdateConnectButton();
                // The label is refreshed in any case, but a failure is announced only while the
                // settings are still on screen.
                if (!isConnected && IsShow())
                    ShowNotice("ui_settings_dialog_account",
                               Localisation::Instance().Translate("ui_settings_connect_failed"));
            }));
    }
    YesNowNotifyDialog& question = *Manager().ModalDialogsManager->ResetGameProgressDialog;
    // The question forgets its callbacks after each answer, so one is added for every press. A
    // "no" leaves the account bound.
    question.AddOnConfirm([=](bool unbinds) {
        if (!unbinds || !service) return;
        service->UnbindService(nullptr);
        refresh(true);
    });
    question.Show();
}

void SettingsDialog::UpdateConnectButton() {
    const SocialService* service = PlatformService();
    // A missing service gets the same term as one that is not connected.
    _connectButtonLocalize->SetTerm(service && service->IsConnected()
                                        ? "ui_settings_dialog_google_play_button_2"
                                        : "ui_settings_dialog_google_play_button_1");
}

}  // namespace game
