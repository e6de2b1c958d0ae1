#include "platform/scene/Layers.h"

#include <algorithm>
#include <stdexcept>

namespace platform {
namespace {
std::vector<std::string> layers = {"Default"};
}

void SetLayerNames(std::vector<std::string> names) { layers = std::move(names); }

int LayerByName(std::string_view name) {
    const auto it = std::ranges::find(layers, name);
    if (it == layers.end() || name.empty())
        throw std::invalid_argument("there is no layer \"" + std::string(name) + "\"");
    return static_cast<int>(it - layers.begin());
}

}  // namespace platform
