#pragma once

#include "platform/base/Vector.h"

namespace platform {

// Projections from left-handed view space (x right, y up, z forward) to OpenGL clip space.

/// `angle` is the vertical field of view in degrees.
Matrix Perspective(float angle, float aspect, float near, float far);
Matrix Orthographic(float left, float right, float bottom, float top, float near, float far);
/// Replaces the near plane with a view-space plane (normal, distance) whose normal points to the visible
/// side.
Matrix WithObliqueNearPlane(const Matrix& projection, Vector4 plane);

/// Maps clip space (-1 to 1) to texture space (0 to 1) on all three axes.
Matrix ClipToTexture();

}  // namespace platform
