#pragma once

#include <string_view>

namespace game {

/// The configuration's numeric code for an ISO 639 language: 10 for "en".
int LanguageCode(std::string_view language);

}  // namespace game
