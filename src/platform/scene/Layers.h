#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// The names of the 32 layers, in order. The game gives them once; an empty name is a layer without one.
void SetLayerNames(std::vector<std::string> names);
/// An unknown name is a mistake of the caller: an error.
int LayerByName(std::string_view name);

}  // namespace platform
