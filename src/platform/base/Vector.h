#pragma once

#include <glm/ext/matrix_float4x4.hpp>
#include <glm/ext/quaternion_float.hpp>
#include <glm/ext/vector_float2.hpp>
#include <glm/ext/vector_float3.hpp>
#include <glm/ext/vector_float4.hpp>

namespace platform {

// Left-handed space: x right, y up, z forward. Angles are degrees, yaw turns from +z toward +x.
using Vector2 = glm::vec2;
using Vector3 = glm::vec3;
using Vector4 = glm::vec4;
using Quaternion = glm::quat;
using Matrix = glm::mat4;

inline constexpr Quaternion NoRotation{1, 0, 0, 0};

/// RGBA, not premultiplied, without gamma conversion. Vertex colours may exceed 1.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    friend bool operator==(const Color&, const Color&) = default;
};

/// Half open: a point on the right or upper edge lies outside.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    bool Contains(Vector2 point) const {
        return point.x >= x && point.y >= y && point.x < x + width && point.y < y + height;
    }
    Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    friend bool operator==(const Rect&, const Rect&) = default;
};

}  // namespace platform
