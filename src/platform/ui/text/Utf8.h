#pragma once

#include <string>
#include <string_view>

namespace platform {

/// Takes the first character off `text`, which must not be empty. Broken bytes come out as U+FFFD, one for
/// each.
char32_t TakeCharacter(std::string_view& text);

std::u32string DecodeUtf8(std::string_view text);
std::string EncodeUtf8(std::u32string_view characters);

}  // namespace platform
