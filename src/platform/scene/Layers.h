#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// The names of the 32 layers, in order. The game gives them once; an empty name is a layer without one.
void SetLayerNames(std::vector<std::string> names);
/// An unknown name is a mistake of the caller: an error.
int LayerByName(std::string_view name);
/// One bit for each of the named layers.
uint32_t LayerMaskOf(const std::vector<std::string>& names);

/// Sorting layers order transparent drawables, lowest first. Until they are named there is only "Default".
void SetSortingLayerNames(std::vector<std::string> names);
/// Throws for an unknown name.
int SortingLayerByName(std::string_view name);

}  // namespace platform
