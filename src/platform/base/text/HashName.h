#pragma once

#include <cstdint>
#include <string_view>

namespace platform {

/// 32-bit FNV-1a. Only the empty name hashes to 0.
constexpr int HashName(std::string_view name) {
    if (name.empty()) return 0;
    uint32_t hash = 2166136261u;
    for (const char letter : name) hash = (hash ^ uint8_t(letter)) * 16777619u;
    return hash == 0 ? 1 : int(hash);
}

}  // namespace platform
