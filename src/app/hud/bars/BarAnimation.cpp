/*
 * SetValue puts both layers on the value at once, while AnimateValue only sets a target that
 * OnFrame approaches. In each frame one layer is put on the target and the other moves toward it;
 * its arrival ends the animation.
 */
#include "app/hud/bars/BarAnimation.h"

#include "platform/base/Math.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/elements/Image.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace game {

void BarAnimation::Read(Fields& fields) {
    fields.Need("bar", Bar);
    fields.Need("barBack", BarBack);
    fields.Need("decColor", DecColor);
    fields.Need("incColor", IncColor);
    fields.Get("speed", Speed);
    fields.Get("speedLimitMin", SpeedLimitMin);
    fields.Get("speedLimitMax", SpeedLimitMax);
}

void BarAnimation::SetValue(float value) {
    _isAnimate = false;
    _currentPercent = Clamp01(value);
    Bar->SetFillAmount(_currentPercent);
    BarBack->SetFillAmount(_currentPercent);
}

void BarAnimation::AnimateValue(float value) {
    _currentPercent = Clamp01(value);
    // A new target during a running animation does not restart the white flash.
    if (!std::exchange(_isAnimate, true)) _currentBlinkLevel = 1;
}

void BarAnimation::OnFrame() {
    if (!_isAnimate) return;
    if (Bar->FillAmount() < _currentPercent) {
        BarBack->SetFillAmount(_currentPercent);
        _barBackColor = IncColor;
        MoveLayer(*Bar);
    } else if (BarBack->FillAmount() > _currentPercent) {
        Bar->SetFillAmount(_currentPercent);
        _barBackColor = DecColor;
        MoveLayer(*BarBack);
    }
    _currentBlinkLevel = MoveTowards(_currentBlinkLevel, 0, static_cast<float>(Time().delta));
    BarBack->SetColor(Lerp(_barBackColor, Color{1, 1, 1, 1}, _currentBlinkLevel));
}

void BarAnimation::MoveLayer(Image& layer) {
    const float fill = MoveTowards(layer.FillAmount(), _currentPercent, GetSpeed(layer.FillAmount()));
    layer.SetFillAmount(fill);
    if (fill == _currentPercent) _isAnimate = false;
}

// At the default settings a distance of 0.5 moves at 1.5 per second, 0.01 is raised to 0.1 and 1
// is cut to 2. Without the lower limit the layer would slow down endlessly and hardly arrive.
float BarAnimation::GetSpeed(float pos) const {
    return static_cast<float>(Time().delta) *
           std::clamp(std::abs(pos - _currentPercent) * Speed, SpeedLimitMin, SpeedLimitMax);
}

}  // namespace game
