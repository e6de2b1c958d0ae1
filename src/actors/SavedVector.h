#pragma once

#include "design/RawNodeExtension.h"

namespace game {

/// The [x, y, z] list under the key of a save node; zero when it is missing or shorter.
inline Vector3 ReadVector(const NodePtr& node, std::string_view key) {
    const std::vector<float> numbers = RawNodeExtension::GetFloatList(node, key);
    return numbers.size() < 3 ? Vector3(0) : RawNodeExtension::GetVector3(numbers);
}

inline ListPtr MakeVectorList(Vector3 vector) {
    const ListPtr list = JsonList::Make(3);
    for (int i = 0; i < 3; ++i) list->Add(vector[i]);
    return list;
}

}  // namespace game
