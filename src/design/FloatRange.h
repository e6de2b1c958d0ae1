#pragma once

#include "design/Namespace.h"
#include "platform/json/Json.h"

#include <string_view>

namespace game {

/// A `[min, max]` pair of the design data.
struct FloatRange {
    /// Throws when the key holds fewer than two numbers.
    static FloatRange Read(const NodePtr& node, std::string_view key);

    /// A uniform sample from the shared random stream, both ends included.
    float Sample() const;

    float min = 0;
    float max = 0;
};

}  // namespace game
