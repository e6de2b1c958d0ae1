#pragma once

#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "ui/ControllerBase.h"

namespace game {

class GameManager;

/// Covers the game while a scene is loaded, with a bar that tells how far that is. The load manager shows and
/// hides it.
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

    SceneObject& RootObject() const { return *Root; }

 protected:
    /// In every frame while it is shown.
    virtual void OnUpdate() {}

    void SetVersion();
    // Half a second from one end to the other.
    Routine ShowAnimation();
    Routine HideAnimation();

    Handle<SceneObject> Root;
    Handle<Group> FadeGroup;
    Handle<Image> ProgressImage;
    Handle<Label> VersionLabel;  ///< may be absent

    /// From the start: the first screen covers the start of the program, before anybody shows it.
    bool IsShow = true;
    float Progress = 0;         ///< where the bar goes
    float CurrentProgress = 0;  ///< where it is
};

}  // namespace game
