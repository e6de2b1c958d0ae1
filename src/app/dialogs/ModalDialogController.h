#pragma once

#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/ClipPlayer.h"
#include "ui/ControllerBase.h"

namespace game {

class GameManager;
class ISceneController;

/// Base of the dialogs that lie over a screen: questions, notices, settings. Whoever needs one holds it and
/// calls Show and Hide. Several may be open; the last one is on top and gets the back key.
///
/// Opening and closing take half a second each. For that long its buttons do nothing and it cannot be opened
/// again.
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
    /// Also closes one that is still opening, and plays once more for one that is closed.
    void Hide();
    bool IsShow() const { return _isShow; }
    /// The back key reached this dialog.
    void NativeReturn() { OnNativeReturn(); }
    /// The player has chosen another language.
    void LocalizeCallback();

 protected:
    virtual const char* AppearAnimation() const { return "Dialog_Appear"; }
    virtual const char* HideAnimation() const { return "Dialog_Hide"; }
    /// Writes the texts that the labels do not find by themselves. Comes with each showing, and when the
    /// language changes meanwhile.
    virtual void Localize() {}
    virtual void OnNativeReturn() = 0;
    virtual void OnInit() {}
    virtual void OnShow() {}
    virtual void OnShown() {}   ///< It is open now.
    virtual void OnHide() {}    ///< It begins to close.
    virtual void OnHidden() {}  ///< It is closed now.
    virtual void OnConfirmButtonClick();
    virtual void OnBackgroundButtonClick() { Hide(); }

    GameManager& Manager() const { return *_manager; }
    /// Open, and done with opening.
    bool IsReady() const { return _isShow && !_isAnimate; }
    /// What a button of the dialog does that is one more way to its background action.
    void OnBackgroundClick();
    void PlayClick() const;
    /// Shows a page in the player's browser. What is no web address is not opened.
    void OpenUrl(const std::string& address) const;

    // Parts of the template. Only the root must be there.
    Handle<SceneObject> Root;  ///< what is seen of the dialog
    Handle<Button> ConfirmButton;
    Handle<Button> BackgroundButton;  ///< everything beside the panel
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
