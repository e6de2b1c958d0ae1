#include "design/Settings.h"

#include "design/RawNodeExtension.h"
#include "platform/resources/Resources.h"

#include <stdexcept>

namespace game {

int32_t Settings::DesignScrambler() {
    const auto text = Resources::Text("settings.json");
    if (!text) throw std::runtime_error("there are no settings");
    return RawNodeExtension::GetInt(ParseJson(*text).AsNode(), "design_scrambler", 0);
}

}  // namespace game
