#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace platform {

// All texts of the game are UTF-8. These read and write single characters (code points).

/// What stands for bytes that are no UTF-8.
inline constexpr char32_t BrokenCharacter = 0xFFFD;

/// The character that begins at byte `at`, which moves behind it. Broken bytes give BrokenCharacter, one
/// each.
char32_t TakeCharacter(std::string_view text, size_t& at);
/// A number that is no character is written as BrokenCharacter.
void AddCharacter(std::string& text, char32_t character);

std::u32string ToCharacters(std::string_view text);
std::string ToUtf8(std::u32string_view characters);

}  // namespace platform
