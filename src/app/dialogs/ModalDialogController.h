#pragma once

#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/ClipPlayer.h"
#include "ui/ControllerBase.h"

namespace game {

class GameManager;
class ISceneController;

/// Base of the modal dialogs: questions, notices, settings. Callers hold one directly and call Show and Hide.
/// Several may be open; the last one is in front and receives the back key.
///
/// Opening and closing take 0.5 s each, during which the buttons and Show are ignored.
class ModalDialogController : public ControllerBase {
 public:
    static constexpr double AnimationTime = 0.5;  ///< seconds; the clips fit into it

    void Read(Fields& fields) override;
    void Init(GameManager& manager);
    /// Called by an overlay set in place of Init. The shop's pack dialogs override it to reach the scene's
    /// UI.
    virtual void InitInScene(GameManager& manager, ISceneController*) { Init(manager); }
    void Dispose() override;
    /// From now on a tap beside the panel does nothing.
    void DisableBackgroundButton();

    void Show();
    /// Unguarded: it also closes a dialog that is still opening, and replays for one that is closed.
    void Hide();
    bool IsShow() const { return _isShow; }
    /// The back key reached this dialog.
    void NativeReturn() { OnNativeReturn(); }
    /// The language changed.
    void LocalizeCallback();

 protected:
    virtual const char* AppearAnimation() const { return "Dialog_Appear"; }
    virtual const char* HideAnimation() const { return "Dialog_Hide"; }
    /// Writes the texts that no LocalizedLabel covers. Runs on every Show, and on a language change while
    /// open.
    virtual void Localize() {}
    virtual void OnNativeReturn() = 0;
    virtual void OnInit() {}
    virtual void OnShow() {}
    virtual void OnShown() {}   ///< The opening animation has ended.
    virtual void OnHide() {}    ///< The closing animation starts.
    virtual void OnHidden() {}  ///< The closing animation has ended.
    virtual void OnConfirmButtonClick();
    virtual void OnBackgroundButtonClick() { Hide(); }

    GameManager& Manager() const { return *_manager; }
    /// Open and not animating.
    bool IsReady() const { return _isShow && !_isAnimate; }
    /// Click handler for buttons that trigger the background action, such as Cancel.
    void OnBackgroundClick();
    void CallBackgroundButtonClick() { OnBackgroundClick(); }
    void PlayClick() const;
    /// Opens a web URL in the browser; any other scheme is refused.
    void OpenUrl(const std::string& address) const;

    // Template references; only Root is required.
    Handle<SceneObject> Root;  ///< the visible part
    Handle<Button> ConfirmButton;
    Handle<Button> BackgroundButton;  ///< full-screen button behind the panel
    Handle<ClipPlayer> DialogAnimation;

 private:
    void OnConfirmClick();
    void PlaySound(std::string_view name) const;
    void RemoveFromOpen();
    Routine FinishShow();
    Routine FinishHide();

    GameManager* _manager = nullptr;
    bool _isShow = false;
    bool _isAnimate = false;
};

}  // namespace game
