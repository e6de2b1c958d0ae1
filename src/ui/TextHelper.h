#pragma once

#include <string>
#include <string_view>

namespace platform {
class Font;
}

namespace game {

/// Formats durations and sanitises typed text.
class TextHelper {
 public:
    TextHelper() = delete;

    /// The largest non-zero unit and the next one: "1 h 2 min". Throws for NaN and for a duration out of
    /// range.
    static std::string ParsTime(double seconds);
    /// "mm:ss", from an hour on "hh:mm", from a day on "dd:hh". `isHourse` (is hours) forces "hh:mm" below an
    /// hour.
    static std::string ParsTimeDigits(double seconds, bool isHourse);

    /// The text of a term in the player's language.
    static std::string Translate(std::string_view key);

    /// The null character when the font has no glyph for it.
    static char32_t CorrectChar(const platform::Font& font, char32_t addedChar);
    /// Removes line breaks and tabs, also escaped ones; a string of spaces becomes empty. Characters without
    /// a glyph become null characters.
    static std::string CorrectString(const platform::Font& font, std::string_view baseString);
    /// CorrectString, and removes all spaces.
    static std::string CorrectName(const platform::Font& font, std::string_view baseString);
    /// Removes `findStr` repeatedly, including occurrences that a removal creates.
    static std::string StringReplace(std::string inStr, std::string_view findStr);
};

}  // namespace game
