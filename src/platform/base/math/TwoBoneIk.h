#pragma once

#include "platform/base/Vector.h"

namespace platform {

/// How both bones of an arm or a leg have to turn, in the space of the points given.
struct TwoBoneRotations {
    Quaternion upper;
    Quaternion lower;
};

/// Turns two bones, from `root` over `middle` to `end`, so that the end comes to `target`, or as near as it
/// can. The middle one, knee or elbow, gives way towards `bend`.
TwoBoneRotations SolveTwoBoneIk(Vector3 root, Vector3 middle, Vector3 end, Vector3 target, Vector3 pole);

}  // namespace platform
