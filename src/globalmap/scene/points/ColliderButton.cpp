#include "globalmap/scene/points/ColliderButton.h"

#include "platform/base/Math.h"
#include "platform/input/Input.h"
#include "platform/scene/World.h"
#include "platform/ui/Pointers.h"

namespace game {
namespace {
constexpr double MaxTapSeconds = 0.2;
constexpr float MaxTapPixels = 30;
}  // namespace

void ColliderButton::OnColliderDown(const Touch& touch) {
    _pressTime = Time().now;
    _pressPosition = touch.position;
}

void ColliderButton::OnColliderUp(const Touch& touch) {
    // A release in the frame after the press is a tap however long that frame took.
    const bool isShort = Time().now - _pressTime < std::max(MaxTapSeconds, Time().delta * 1.001);
    if (touch.phase == TouchPhase::Ended && isShort &&
        Length(touch.position - _pressPosition) < MaxTapPixels &&
        !GetWorld().Single<Pointers>().IsOver(touch.finger)) {
        Clicked.Raise();
    }
}

}  // namespace game
