#pragma once

#include <cstddef>
#include <functional>
#include <stdexcept>

namespace platform {

/// Roulette-wheel selection: the entry on whose share of the total weight `draw` (0 to 1) falls. The last
/// entry is the fallback, also when all weights are 0. Single precision throughout, since seeded draws must
/// repeat.
template <class Entries, class WeightOf>
const auto& WeightedPick(const Entries& entries, float draw, WeightOf weightOf) {
    if (entries.empty()) throw std::runtime_error("a weighted choice has no entries");
    float sum = 0;
    for (const auto& entry : entries) sum += std::invoke(weightOf, entry);
    float reached = 0;
    for (size_t i = 0; i + 1 < entries.size(); ++i) {
        reached += std::invoke(weightOf, entries[i]);
        if (draw <= reached / sum) return entries[i];
    }
    return entries.back();
}

}  // namespace platform
