#pragma once

#include "design/Namespace.h"
#include "platform/base/Math.h"

#include <span>

namespace game {

/// Moves points that lie on the border of a rectangle along it, as little as possible and keeping their
/// order, until neighbours are `spacing` apart.
void SpreadAlongBorder(std::span<Vector2> points, const Rect& border, float spacing);

}  // namespace game
