#pragma once

#include "app/loading/ScreenLoaderBase.h"

namespace game {

/// A loading screen that stays up until the player presses Continue.
class TutorialScreenController final : public ScreenLoaderBase {
 public:
    void Read(Fields& fields) override;
    void Show() override;
    void Hide() override;
    void OnClick();

 private:
    Handle<SceneObject> ContinueButtonGo;
    bool _isClick = false;
};

}  // namespace game
