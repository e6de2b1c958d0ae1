#pragma once

#include "platform/base/Vector.h"

namespace platform {

/// Rotation deltas of the two bones, in the space of the given points.
struct TwoBoneRotations {
    Quaternion upper;
    Quaternion lower;
};

/// Analytic two-bone IK (law of cosines): moves `end` of the chain root, middle, end as near to `target` as
/// it can. The middle joint bends towards `pole`.
TwoBoneRotations SolveTwoBoneIk(Vector3 root, Vector3 middle, Vector3 end, Vector3 target, Vector3 pole);

}  // namespace platform
