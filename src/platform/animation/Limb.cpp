/*
 * Bends a two-segment limb so that its end meets a target. ReachFor places the middle joint by the
 * law of cosines, then gets the turns of both segments from TurnBetween, the shortest rotation
 * between two directions.
 */
#include "platform/animation/Limb.h"

#include "platform/base/Math.h"

#include <algorithm>
#include <cmath>

#include <glm/geometric.hpp>

namespace platform {

Quaternion TurnBetween(Vector3 from, Vector3 to) {
    from = Normalized(from);
    to = Normalized(to);
    const float cosine = glm::dot(from, to);
    if (cosine < -0.9999f) {  // the other way round: any axis across will do
        const Vector3 across = std::abs(from.x) < 0.7f ? Vector3(1, 0, 0) : Vector3(0, 1, 0);
        return AngleAxis(180, Normalized(glm::cross(from, across)));
    }
    const Vector3 axis = glm::cross(from, to);
    // Gives half the angle without trigonometry: at 90 degrees (1, axis) normalises to a scalar of
    // 0.707, the cosine of 45.
    return glm::normalize(Quaternion(1 + cosine, axis.x, axis.y, axis.z));
}

LimbTurn ReachFor(Vector3 root, Vector3 middle, Vector3 end, Vector3 target, Vector3 bend) {
    const float upper = Distance(root, middle);
    const float lower = Distance(middle, end);
    const Vector3 way = Normalized(target - root);
    // Neither quite stretched nor quite folded: there the direction of the bend would be lost.
    const float reach =
        std::clamp(Distance(root, target), std::abs(upper - lower) * 1.01f, (upper + lower) * 0.9995f);
    // With segments of 3 and 3 and a reach of 4, along is 2 and aside the root of 5.
    const float along = (upper * upper - lower * lower + reach * reach) / (2 * reach);
    const float aside = std::sqrt(std::max(upper * upper - along * along, 0.0f));
    const Vector3 across = Normalized(bend - way * glm::dot(bend, way));
    const Vector3 newMiddle = root + way * along + across * aside;
    const Vector3 newEnd = root + way * reach;
    const Quaternion turn = TurnBetween(middle - root, newMiddle - root);
    // The first turn already carries the lower segment, so only the rest is measured.
    return {turn, TurnBetween(turn * (end - middle), newEnd - newMiddle) * turn};
}

}  // namespace platform
