#pragma once

#include "platform/base/Vector.h"

#include <LinearMath/btTransform.h>
#include <glm/ext/matrix_float3x3.hpp>

// Conversions to and from Bullet's math types. For the .cpp files of physics only.
namespace platform {

inline btVector3 ToBullet(Vector3 vector) { return {vector.x, vector.y, vector.z}; }
inline btQuaternion ToBullet(Quaternion turn) { return {turn.x, turn.y, turn.z, turn.w}; }
inline btMatrix3x3 ToBullet(const glm::mat3& axes) {
    return {axes[0].x, axes[1].x, axes[2].x, axes[0].y, axes[1].y,
            axes[2].y, axes[0].z, axes[1].z, axes[2].z};
}
inline Vector3 FromBullet(const btVector3& vector) { return {vector.x(), vector.y(), vector.z()}; }
inline Quaternion FromBullet(const btQuaternion& turn) { return {turn.w(), turn.x(), turn.y(), turn.z()}; }

}  // namespace platform
