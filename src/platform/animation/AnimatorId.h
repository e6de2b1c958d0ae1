#pragma once

#include <cstdint>
#include <string_view>

namespace platform {

/// The number that stands for the name of a parameter, a state or a tag of an Animator. Names are turned into
/// numbers once, when something starts; all calls in play use the numbers. 0 is the empty name.
constexpr int AnimatorId(std::string_view name) {
    if (name.empty()) return 0;
    uint32_t hash = 2166136261u;
    for (const char letter : name) hash = (hash ^ uint8_t(letter)) * 16777619u;
    return hash == 0 ? 1 : int(hash);
}

}  // namespace platform
