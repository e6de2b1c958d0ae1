#pragma once

#include <cstdint>
#include <string_view>

namespace platform {

/// The text of a key, kept once for all nodes and for the life of the program: keys are few and come back in
/// every node, and two of them are equal when their addresses are. Any thread may ask for one.
struct JsonKey {
    uint32_t hash;
    uint32_t length;
    // the text follows

    std::string_view Text() const { return {reinterpret_cast<const char*>(this + 1), length}; }

    /// Null when no node ever had such a key.
    static const JsonKey* Find(std::string_view text);
    static const JsonKey* Make(std::string_view text);
};

}  // namespace platform
