/*
 * Turns durations into short texts and cleans typed text for a font. Both time formats split the
 * seconds with Duration, choose their units and let FillText put the numbers into a pattern.
 * Cleaning goes character by character first, then removes whole sequences with StringReplace, and
 * CorrectName builds on CorrectString.
 */
#include "ui/TextHelper.h"

#include "design/Namespace.h"
#include "platform/base/text/FillText.h"
#include "platform/base/text/Utf8.h"
#include "platform/services/Localisation.h"
#include "platform/ui/text/Font.h"

#include <cmath>
#include <cstdint>
#include <stdexcept>

namespace game {
namespace {

struct Duration {
    int64_t days, hours, minutes, seconds;

    explicit Duration(double length) {
        constexpr double longest = 922337203685477;
        // Rounding to milliseconds comes before the split, so 59.9996 becomes 60000 ms and shows
        // as a minute, while 0.9994 stays below a second.
        const double rounded = std::nearbyint(length * 1000);  // rounds half to even
        // Written as a negation because comparisons with NaN are false. It must precede the cast,
        // which is undefined for values that do not fit.
        if (!(std::abs(rounded) <= longest))
            throw std::out_of_range("a duration must be a number of seconds");
        const int64_t whole = static_cast<int64_t>(rounded) / 1000;
        days = whole / 86400;
        hours = whole / 3600 % 24;
        minutes = whole / 60 % 60;
        seconds = whole % 60;
    }
    std::string Fill(std::string_view format) const {
        // All four numbers are passed each time; {0} to {3} in the format pick days, hours,
        // minutes or seconds.
        return FillText(format, days, hours, minutes, seconds);
    }
};

// Gives only the leading zero; the number itself comes from the placeholder that follows.
std::string Pad(int64_t number) { return number < 10 ? "0" : ""; }

}  // namespace

std::string TextHelper::ParsTime(double seconds) {
    const Duration time(seconds);
    const auto pair = [&](std::string_view large, std::string_view small, int64_t rest) {
        // A zero in the next unit is left out, and smaller units are dropped: 86460 seconds are 1
        // day, 0 hours and 1 minute, and show as the day alone.
        return time.Fill(Translate(large) + (rest != 0 ? Translate(small) : ""));
    };
    if (time.days > 0) return pair("time_days", "time_hours", time.hours);
    if (time.hours > 0) return pair("time_hours", "time_minutes", time.minutes);
    if (time.minutes > 0) return pair("time_minutes", "time_seconds", time.seconds);
    return time.Fill(Translate("time_seconds"));
}

std::string TextHelper::ParsTimeDigits(double seconds, bool isHourse) {
    const Duration time(seconds);
    if (time.days > 0) return time.Fill(Pad(time.days) + "{0}:" + Pad(time.hours) + "{1}");
    if (time.hours > 0 || isHourse) return time.Fill(Pad(time.hours) + "{1}:" + Pad(time.minutes) + "{2}");
    return time.Fill(Pad(time.minutes) + "{2}:" + Pad(time.seconds) + "{3}");
}

std::string TextHelper::Translate(std::string_view key) { return Localisation::Instance().Translate(key); }

char32_t TextHelper::CorrectChar(const Font& font, char32_t addedChar) {
    return font.HasGlyph(addedChar) ? addedChar : U'\0';
}

std::string TextHelper::CorrectString(const Font& font, std::string_view baseString) {
    std::string text;
    for (size_t at = 0; at < baseString.size();) {
        const char32_t character = TakeCharacter(baseString, at);
        // Kept for now: CorrectChar could turn them into null characters, which the removal below
        // would not find.
        const bool isBreak =
            character == '\n' || character == '\r' || character == '\t';  // no font draws them
        AddCharacter(text, isBreak ? character : CorrectChar(font, character));
    }
    for (const std::string_view unwanted : {"\\n", "\n", "\\r", "\r", "\\t", "\t"})
        text = StringReplace(std::move(text), unwanted);
    // Equal sizes mean that nothing was removed. Three spaces become empty, but a space and a line
    // break leave one space.
    const bool isBlank = text.size() == baseString.size() && text.find_first_not_of(' ') == text.npos;
    return isBlank ? "" : text;
}

std::string TextHelper::CorrectName(const Font& font, std::string_view baseString) {
    return StringReplace(CorrectString(font, baseString), " ");
}

std::string TextHelper::StringReplace(std::string inStr, std::string_view findStr) {
    // The inner loop goes on from the cut and misses a match that begins before it; the outer loop
    // starts again for those. `findStr` must not be empty, as an empty string is found every time.
    while (inStr.find(findStr) != inStr.npos) {
        for (size_t at = 0; (at = inStr.find(findStr, at)) != inStr.npos;) inStr.erase(at, findStr.size());
    }
    return inStr;
}

}  // namespace game
