#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// Names the 32 layers, once at start-up. Unused ones have an empty name.
void SetLayerNames(std::vector<std::string> names);
/// Throws for an unknown name.
int LayerByName(std::string_view name);
/// One bit for each of the named layers.
uint32_t LayerMaskOf(const std::vector<std::string>& names);

/// Sorting layers order transparent drawables, lowest first. Until they are named there is only "Default".
void SetSortingLayerNames(std::vector<std::string> names);
/// Throws for an unknown name.
int SortingLayerByName(std::string_view name);

}  // namespace platform
