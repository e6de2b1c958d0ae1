/*
 * Moves a slider by time instead of reported progress: it runs to a random point, waits there, and
 * is filled once loading ends.
 */
#include "app/loading/UploadingScreenController.h"

#include "platform/base/Math.h"
#include "platform/base/random/Random.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

namespace game {

void UploadingScreenController::Read(Fields& fields) {
    ScreenLoaderBase::Read(fields);
    fields.Need("slider", Slider);
}

void UploadingScreenController::Show() {
    ScreenLoaderBase::Show();
    Root->SetActive(true);
    // A Finish still running would go on to fill the slider and deactivate Root.
    StopRoutines();
    Slider->SetRange(0, 1);
    Slider->SetValue(0);
    StartRoutine(Animate());
}

void UploadingScreenController::Hide() {
    ScreenLoaderBase::Hide();
    StopRoutines();
    StartRoutine(Finish());
}

Routine UploadingScreenController::Animate() {
    co_await ShowAnimation();
    const float target = Random::Shared().Float(0.6f, 0.9f);
    while (Slider->Value() < target) {
        // Takes 2 to 3 s, depending on the target.
        MoveSlider(target, 0.3f);
        co_await NextFrame();
    }
}

Routine UploadingScreenController::Finish() {
    while (Slider->Value() < 1) {
        MoveSlider(1, 20);
        co_await NextFrame();
    }
    // Fades only after the slider is full, which takes at most 0.05 s or a single longer frame.
    co_await HideAnimation();
}

void UploadingScreenController::MoveSlider(float target, float speed) {
    Slider->SetValue(MoveTowards(Slider->Value(), target, speed * static_cast<float>(Time().delta)));
}

}  // namespace game
