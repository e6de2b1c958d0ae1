#pragma once

#include <string>
#include <string_view>

namespace platform {
class Font;
}

namespace game {

/// How the screens write times, and how they clean what a player types.
class TextHelper {
 public:
    TextHelper() = delete;

    /// In words, with the largest unit that is not zero and the next one: "1 h 2 min". A duration that is no
    /// number, or longer than 292 million years, is an error.
    static std::string ParsTime(double seconds);
    /// Like a clock: minutes and seconds, from an hour on hours and minutes, from a day on days and hours.
    /// `isHourse` shows hours and minutes from the start.
    static std::string ParsTimeDigits(double seconds, bool isHourse);

    /// The text of a term in the player's language.
    static std::string Translate(std::string_view key);

    /// The null character for one that the font cannot show.
    static char32_t CorrectChar(const platform::Font& font, char32_t addedChar);
    /// Without line breaks and tabs, also those written as "\n"; nothing for blanks only. Characters that
    /// the font cannot show become null characters.
    static std::string CorrectString(const platform::Font& font, std::string_view baseString);
    /// As CorrectString, and without any blank.
    static std::string CorrectName(const platform::Font& font, std::string_view baseString);
    /// Takes a text away until none is left, also where parts join to it.
    static std::string StringReplace(std::string inStr, std::string_view findStr);
};

}  // namespace game
