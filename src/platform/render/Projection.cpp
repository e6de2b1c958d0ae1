/*
 * Builds projection matrices, indexed by column first, for a view that looks along positive z.
 */
#include "platform/render/Projection.h"

#include "platform/base/Math.h"

#include <cmath>

#include <glm/geometric.hpp>
#include <glm/gtc/matrix_access.hpp>
#include <glm/matrix.hpp>

namespace platform {

Matrix Perspective(float angle, float aspect, float near, float far) {
    const float height = std::tan(angle / DegreesPerRadian / 2);
    Matrix projection(0);
    projection[0][0] = 1 / (height * aspect);
    projection[1][1] = 1 / height;
    // With near 1 and far 3 this is 2 and the offset below is -3. Depth 1 gives -1 / 1 = -1, and
    // depth 3 gives 3 / 3 = 1.
    projection[2][2] = (far + near) / (far - near);
    // Copies view z into w, so the divide shrinks distant things.
    projection[2][3] = 1;
    projection[3][2] = -2 * far * near / (far - near);
    return projection;
}

Matrix Orthographic(float left, float right, float bottom, float top, float near, float far) {
    Matrix projection(1);
    projection[0][0] = 2 / (right - left);
    projection[1][1] = 2 / (top - bottom);
    projection[2][2] = 2 / (far - near);
    projection[3] = Vector4(-(right + left) / (right - left), -(top + bottom) / (top - bottom),
                            -(far + near) / (far - near), 1);
    return projection;
}

Matrix WithObliqueNearPlane(const Matrix& projection, Vector4 plane) {
    // Oblique near-plane clipping: scale the plane so that the farthest frustum corner stays on the far
    // plane.
    const Vector4 corner =
        glm::inverse(projection) * Vector4(std::copysign(1.0f, plane.x), std::copysign(1.0f, plane.y), 1, 1);
    // GL clips where z + w is negative. Subtracting the w row makes that sum the scaled plane
    // itself, and the factor 2 / dot gives z = w = 1 at the corner.
    const Vector4 depth = plane * (2 / glm::dot(plane, corner)) - glm::row(projection, 3);
    return glm::row(projection, 2, depth);
}

Matrix ClipToTexture() { return TransformMatrix(Vector3(0.5f), NoRotation, Vector3(0.5f)); }

}  // namespace platform
