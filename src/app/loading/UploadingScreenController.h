#pragma once

#include "app/loading/ScreenLoaderBase.h"
#include "platform/ui/elements/Slider.h"

namespace game {

/// A loading screen with a self-animating slider, for work that reports no progress.
class UploadingScreenController final : public ScreenLoaderBase {
 public:
    void Read(Fields& fields) override;
    void Show() override;
    void Hide() override;

 private:
    Routine Animate();
    Routine Finish();
    void MoveSlider(float target, float speed);

    Handle<platform::Slider> Slider;
};

}  // namespace game
