#pragma once

#include "platform/base/Vector.h"

namespace platform {

// From the space of a camera (x right, y up, z forward) to that of the screen, where everything seen lies
// between -1 and 1. Only here the handedness of the world meets that of the driver.

/// The angle is that between the lower and the upper edge, in degrees.
Matrix Perspective(float angle, float aspect, float near, float far);
Matrix Orthographic(float left, float right, float bottom, float top, float near, float far);
/// The same projection with this plane as its near one: nothing behind it is drawn. The plane is given in the
/// space of the camera, (normal, distance), its normal pointing to what stays.
Matrix WithObliqueNearPlane(const Matrix& projection, Vector4 plane);

/// Maps clip space (-1 to 1) to texture space (0 to 1) on all three axes.
Matrix ClipToTexture();

}  // namespace platform
