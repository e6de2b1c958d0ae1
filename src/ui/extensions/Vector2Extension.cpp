/*
 * Puts y into z, because Heading measures in the ground plane.
 */
#include "ui/extensions/Vector2Extension.h"

#include "platform/base/math/Heading.h"

namespace game {

float Vector2Extension::Angle(Vector2 direction) { return Heading({direction.x, 0, direction.y}); }

}  // namespace game
