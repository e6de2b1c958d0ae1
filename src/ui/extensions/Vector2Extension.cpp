#include "ui/extensions/Vector2Extension.h"

#include "platform/base/Math.h"

#include <cmath>

namespace game {

float Vector2Extension::Angle(Vector2 direction) {
    const float angle = std::atan2(direction.x, direction.y) * DegreesPerRadian;
    return direction.x < 0 ? angle + 360 : angle;
}

}  // namespace game
