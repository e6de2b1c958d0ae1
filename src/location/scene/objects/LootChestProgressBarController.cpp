/*
 * Shows the progress of a timed action as the fill of an image that follows a scene object. Init
 * supplies the canvas and camera, Show records the start time, and OnFrame derives the fill from
 * the time elapsed since then. Prepare puts the bar back into its hidden, idle state.
 */
#include "location/scene/objects/LootChestProgressBarController.h"

#include "app/GameManager.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Image.h"
#include "ui/follow/Followers.h"

namespace game {

void LootChestProgressBarController::Read(Fields& fields) {
    fields.Need("root", _root);
    fields.Need("progressBarImage", _progressBarImage);
    fields.Need("followUi", _followUi);
}

void LootChestProgressBarController::Init(GameManager& manager, Canvas& canvas, Camera& targetCamera) {
    InnerInit(manager);
    _followUi->Init(canvas, targetCamera);
}

void LootChestProgressBarController::Show(SceneObject* target, double duration, float scale, Vector3 offset) {
    _started = true;
    _duration = duration;
    _startTime = Manager().TsNow().Now();
    // Replaces only the x scale; y and z keep the template's values.
    _root->SetLocalScale({scale, _root->LocalScale().y, _root->LocalScale().z});
    _root->SetLocalPosition(offset);
    _root->SetActive(true);
    _progressBarImage->SetFillAmount(0);
    _followUi->Follow(target);
}

void LootChestProgressBarController::OnFrame() {
    if (!_started) return;
    const double elapsed = Manager().TsNow().Now() - _startTime;
    // Tested before the division, so a duration of 0 ends the bar on its first frame and never
    // divides by zero.
    if (elapsed >= _duration) return Dispose();
    _progressBarImage->SetFillAmount(static_cast<float>(elapsed / _duration));
}

// Clearing `_started` makes OnFrame return early, so an idle bar neither moves its fill nor
// disposes itself again.
void LootChestProgressBarController::Prepare() {
    _started = false;
    _followUi->Stop();
    _root->SetActive(false);
    _progressBarImage->SetFillAmount(0);
    PoolItemController::Prepare();
}

}  // namespace game
