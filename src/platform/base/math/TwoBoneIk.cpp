/*
 * Places the middle joint by the law of cosines in the plane of target and pole, then derives the
 * rotations that carry the old bones onto the new ones.
 */
#include "platform/base/math/TwoBoneIk.h"

#include "platform/base/Math.h"

#include <algorithm>
#include <cmath>

#include <glm/geometric.hpp>

namespace platform {

TwoBoneRotations SolveTwoBoneIk(Vector3 root, Vector3 middle, Vector3 end, Vector3 target, Vector3 pole) {
    const float upper = Distance(root, middle);
    const float lower = Distance(middle, end);
    const Vector3 direction = Normalized(target - root);
    // Never fully extended or folded, where the bend direction would be undefined.
    const float reach =
        std::clamp(Distance(root, target), std::abs(upper - lower) * 1.01f, (upper + lower) * 0.9995f);
    // With bones 3 and 4 and reach 5, along is 18 / 10 = 1.8 and aside is 2.4.
    const float along = (upper * upper - lower * lower + reach * reach) / (2 * reach);
    const float aside = std::sqrt(std::max(upper * upper - along * along, 0.0f));
    // Pole is a direction; only its part perpendicular to the target line counts.
    const Vector3 across = Normalized(pole - direction * glm::dot(pole, direction));
    const Vector3 newMiddle = root + direction * along + across * aside;
    const Vector3 newEnd = root + direction * reach;
    const Quaternion turn = FromToRotation(middle - root, newMiddle - root);
    // The lower rotation already includes the upper one.
    return {turn, FromToRotation(turn * (end - middle), newEnd - newMiddle) * turn};
}

}  // namespace platform
