#pragma once

#include <algorithm>
#include <charconv>
#include <string_view>
#include <vector>

namespace platform {

/// Splits at whitespace.
inline std::vector<std::string_view> SplitWords(std::string_view line) {
    constexpr std::string_view blanks = " \t\r";
    std::vector<std::string_view> words;
    for (size_t start; (start = line.find_first_not_of(blanks)) != line.npos;) {
        line.remove_prefix(start);
        words.push_back(line.substr(0, line.find_first_of(blanks)));
        line.remove_prefix(words.back().size());
    }
    return words;
}

/// False unless the whole word is a number of that type.
template <class Number>
bool ParseNumber(std::string_view word, Number& number) {
    const char* end = word.data() + word.size();
    const auto [stop, error] = std::from_chars(word.data(), end, number);
    return error == std::errc() && stop == end;
}

/// Removes the first line from `text` and returns it without the newline.
inline std::string_view TakeLine(std::string_view& text) {
    const size_t length = std::min(text.find('\n'), text.size());
    const std::string_view line = text.substr(0, length);
    text.remove_prefix(std::min(length + 1, text.size()));
    return line;
}

}  // namespace platform
