#pragma once

#include "app/loading/ScreenLoaderBase.h"
#include "platform/ui/elements/Slider.h"

namespace game {

/// A loading screen whose slider moves by itself, for work that does not tell how far it is.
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
