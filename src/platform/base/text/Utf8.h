#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace platform {

// All game text is UTF-8. These functions encode and decode code points.

/// The replacement character, for invalid UTF-8.
inline constexpr char32_t BrokenCharacter = 0xFFFD;

/// Decodes the code point at byte `at` and advances `at`. Each invalid byte gives one BrokenCharacter.
char32_t TakeCharacter(std::string_view text, size_t& at);
/// An invalid code point is written as BrokenCharacter.
void AddCharacter(std::string& text, char32_t character);

std::u32string ToCharacters(std::string_view text);
std::string ToUtf8(std::u32string_view characters);

}  // namespace platform
