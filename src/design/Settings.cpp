/*
 * Takes single values out of settings.json, which is requested and parsed anew at each call, so
 * nothing is kept between calls and a missing file throws instead of yielding defaults.
 */
#include "design/Settings.h"

#include "design/RawNodeExtension.h"
#include "platform/resources/Resources.h"

#include <stdexcept>

namespace game {

namespace {

NodePtr ReadSettings() {
    const auto text = Resources::Text("settings.json");
    if (!text) throw std::runtime_error("there are no settings");
    return ParseJson(*text).AsNode();
}

}  // namespace

int32_t Settings::DesignScrambler() {
    return RawNodeExtension::GetInt(ReadSettings(), "design_scrambler", 0);
}

NodePtr Settings::Service(std::string_view name) {
    return RawNodeExtension::TryGetNode(RawNodeExtension::TryGetNode(ReadSettings(), "services"), name);
}

}  // namespace game
