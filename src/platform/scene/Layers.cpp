/*
 * Maps layer names to their positions in two process-wide lists, which hold just "Default" until a
 * setter replaces them whole. Indices and masks handed out earlier are not updated, so the names
 * must be set before anything resolves them.
 */
#include "platform/scene/Layers.h"

#include <algorithm>
#include <stdexcept>

namespace platform {
namespace {
std::vector<std::string> layers = {"Default"};
std::vector<std::string> sortingLayers = {"Default"};
}  // namespace

void SetLayerNames(std::vector<std::string> names) { layers = std::move(names); }

int LayerByName(std::string_view name) {
    const auto it = std::ranges::find(layers, name);
    // An empty name would otherwise match the first unused layer.
    if (it == layers.end() || name.empty())
        throw std::invalid_argument("there is no layer \"" + std::string(name) + "\"");
    return static_cast<int>(it - layers.begin());
}

uint32_t LayerMaskOf(const std::vector<std::string>& names) {
    uint32_t mask = 0;
    // Names at positions 0 and 2 give 1 | 4 = 5. The shift needs positions below 32.
    for (const std::string& name : names) mask |= 1u << LayerByName(name);
    return mask;
}

void SetSortingLayerNames(std::vector<std::string> names) { sortingLayers = std::move(names); }

int SortingLayerByName(std::string_view name) {
    const auto it = std::ranges::find(sortingLayers, name);
    if (it == sortingLayers.end())
        throw std::invalid_argument("there is no sorting layer \"" + std::string(name) + "\"");
    return static_cast<int>(it - sortingLayers.begin());
}

}  // namespace platform
