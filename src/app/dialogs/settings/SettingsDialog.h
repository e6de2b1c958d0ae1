#pragma once

#include "app/dialogs/ModalDialogController.h"
#include "platform/base/Vector.h"

#include <string>

namespace platform {
class Image;
class Label;
class LocalizedLabel;
}  // namespace platform

namespace game {

class GraphicsQuality;
class LanguageDialog;
class SocialService;
class TripleStateToggleController;

/// Music, sound, graphics quality, language and the sign-in account. Changes take effect at once; OK keeps
/// them, and any other way of closing restores what the dialog found when it opened.
class SettingsDialog final : public ModalDialogController {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;

 private:
    /// The button of the music or of the sound effects.
    struct MuteSwitch {
        void Read(Fields& fields);

        Handle<Button> button;
        Handle<SceneObject> playing, muted;  // its two markers
    };

    void OnInit() override;
    void OnShow() override;
    void OnHide() override;
    void OnNativeReturn() override { OnBackgroundButtonClick(); }
    void OnConfirmButtonClick() override;
    void OnBackgroundButtonClick() override;

    void ShowMute(const MuteSwitch& control, bool isMuted) const;
    void OnMusicClick();
    void OnSoundClick();
    void OnQualityChange(const GraphicsQuality* quality);
    void OnLicenseClick();
    void OnDevBlogClick() { OpenUrl(_devBlogURL); }
    void OnChangeLanguageClick();
    void OnLanguageChange(const std::string& language);
    void OnPlayerIdClick();
    void ShowNotice(std::string_view titleTerm, const std::string& text);
    void OnConnectClick();
    void UpdateConnectButton();
    LanguageDialog& Languages() const;
    /// Null before the end of start-up.
    SocialService* PlatformService() const;

    MuteSwitch _music, _sound;
    Color ActiveButtonColor, InactiveButtonColor;
    Handle<TripleStateToggleController> QualityToggle;
    Handle<Button> ChangeLanguageButton, PlayerIdButton, LicenseButton, DevBlogButton, CancelButton;
    Handle<Label> CurrentLanguageText;
    Handle<Button> _connectButton;
    Handle<LocalizedLabel> _connectButtonLocalize;
    std::string _licenseURL, _devBlogURL;

    // As found at opening.
    std::string _defaultLanguage;
    const GraphicsQuality* _defaultQuality = nullptr;
    bool _defaultMusicMute = false, _defaultSoundMute = false;
};

}  // namespace game
