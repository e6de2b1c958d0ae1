#pragma once

#include "design/Namespace.h"
#include "platform/base/Vector.h"
#include "platform/json/Json.h"

#include <string_view>
#include <vector>

namespace game {

// Vectors as locations write them in design data and saves. A list that is missing or too short is an error
// that names the key; surplus numbers are ignored.

Vector2 ReadVector2(const NodePtr& node, std::string_view key);
Vector3 ReadVector3(const NodePtr& node, std::string_view key);
/// `fallback` instead of the error.
Vector3 LoadVector3(const NodePtr& node, std::string_view key, Vector3 fallback = Vector3(0));
// Lists of vectors; empty when the key is absent.
std::vector<Vector2> GetVector2List(const NodePtr& node, std::string_view key);  ///< no key has pairs yet
std::vector<Vector3> ReadVector3List(const NodePtr& node, std::string_view key);
std::vector<Vector4> ReadVector4List(const NodePtr& node, std::string_view key);

ListPtr WriteVector3(Vector3 vector);

}  // namespace game
