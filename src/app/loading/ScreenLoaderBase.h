#pragma once

#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/elements/LocalizedLabel.h"
#include "ui/ControllerBase.h"

namespace game {

class GameManager;

/// Base of the loading screens: a fade, a progress bar and a version label. Driven by LoadManager.
class ScreenLoaderBase : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void OnStart() override;
    void OnFrame() override;
    void Dispose() override;

    virtual void Init(GameManager& manager);
    virtual void Show();
    virtual void Hide();
    /// 0 to 1.
    virtual void SetProgress(float progress) { Progress = progress; }

    /// Shows a term in the status line, if the screen has one.
    void SetStatus(std::string_view term);

    SceneObject& RootObject() const { return *Root; }

 protected:
    /// In every frame while it is shown.
    virtual void OnUpdate() {}

    void SetVersion();
    /// Shows the player's uid in place of the version, for support requests.
    void OnUidButtonClick();
    // A full fade takes 0.5 s.
    Routine ShowAnimation();
    Routine HideAnimation();

    Handle<SceneObject> Root;
    Handle<Group> FadeGroup;
    Handle<Image> ProgressImage;
    Handle<Label> VersionLabel;          ///< may be absent
    Handle<LocalizedLabel> StatusLabel;  ///< may be absent
    Handle<Button> UidButton;            ///< may be absent
    GameManager* Manager = nullptr;

    /// Initially true: the default screen covers the start-up without a call to Show.
    bool IsShow = true;
    float Progress = 0;         ///< the bar's target
    float CurrentProgress = 0;  ///< the displayed value
};

}  // namespace game
