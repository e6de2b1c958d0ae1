#pragma once

#include "app/pools/PoolItemController.h"

namespace platform {
class Camera;
class Canvas;
class Image;
}  // namespace platform

namespace game {

class FollowUi;

/// The progress bar that floats over a world object during a timed action. Pool "loot_progress_bar", template
/// "location/LootProgressBar". It runs on the server clock and returns to its pool when it is full.
class LootChestProgressBarController : public PoolItemController {
 public:
    void Read(Fields& fields) override;
    void OnFrame() override;
    void Prepare() override;

    void Init(GameManager& manager, Canvas& canvas, Camera& targetCamera);
    /// `scale` stretches the bar's width; `offset` is in canvas units.
    void Show(SceneObject* target, double duration, float scale, Vector3 offset);
    /// It is playing.
    bool IsPlaing() const { return _started; }

 private:
    Handle<SceneObject> _root;
    Handle<Image> _progressBarImage;
    Handle<FollowUi> _followUi;

    bool _started = false;
    double _startTime = 0, _duration = 0;
};

}  // namespace game
