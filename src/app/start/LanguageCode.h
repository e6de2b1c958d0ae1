#pragma once

#include <string_view>

namespace game {

/// The number by which the configuration names the language of a device, from its short name: 10 for "en".
int LanguageCode(std::string_view language);

}  // namespace game
