#pragma once

#include "design/Namespace.h"
#include "platform/base/Life.h"
#include "platform/base/Vector.h"
#include "platform/scene/Component.h"

namespace platform {
class Fields;
class Image;
}  // namespace platform

namespace game {

/// A bar of two layers that moves toward a fraction. When the value falls, the front layer jumps and the back
/// layer drains after it; when it rises, the back layer jumps and the front one fills up to it. The back
/// layer starts white and fades to its colour within a second. Template: "hud/bars/AnimatedBar".
class BarAnimation final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnFrame() override;

    /// Without an animation.
    void SetValue(float value);
    void AnimateValue(float value);
    void Stop() { _isAnimate = false; }

    Handle<Image> Bar;
    Handle<Image> BarBack;
    Color DecColor, IncColor;  ///< of the back layer
    /// The bar moves by this multiple of its distance to the target per second, within the limits.
    float Speed = 3;
    float SpeedLimitMin = 0.1f;
    float SpeedLimitMax = 2;

 private:
    void MoveLayer(Image& layer);
    float GetSpeed(float pos) const;

    float _currentPercent = 0;  // the target, 0 to 1
    float _currentBlinkLevel = 0;
    bool _isAnimate = false;
    Color _barBackColor;
};

}  // namespace game
