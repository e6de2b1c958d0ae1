#pragma once

#include "design/Namespace.h"
#include "platform/json/Json.h"

#include <string>
#include <vector>

namespace platform {
class Random;
}

namespace game {

/// What `Mutate` did to a document.
struct Mutation {
    /// Keys and list indexes from the root to the value.
    std::vector<std::string> path;
    /// As JSON; `after` is empty when the value was removed.
    std::string before, after;

    std::string Describe() const;
    /// True when the error names a key of the path below its root, or something of the old or the new value.
    bool IsNamedBy(std::string_view error) const;
};

/// Removes one value of the document, or replaces it by an extreme, by another kind or by another of its
/// values. The value is found by a random descent, so a rare field is hit as often as a crowd of like
/// objects.
Mutation Mutate(const NodePtr& document, Random& random);

}  // namespace game
