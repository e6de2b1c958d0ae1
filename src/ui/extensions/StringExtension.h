#pragma once

#include <istream>
#include <ostream>
#include <string_view>

namespace game {

class StringExtension {
 public:
    StringExtension() = delete;

    static bool IsZero(std::string_view text) { return text == "0"; }
};

class CharExtensions {
 public:
    CharExtensions() = delete;

    /// The value of a decimal digit; -1 for any other character.
    static int CharToInt(char32_t c) { return c >= '0' && c <= '9' ? static_cast<int>(c - '0') : -1; }
};

class StreamExtensions {
 public:
    StreamExtensions() = delete;

    /// Copies the rest of the input.
    static void CopyTo(std::istream& input, std::ostream& output) {
        char buffer[16384];
        while (input.read(buffer, sizeof buffer), input.gcount() > 0) output.write(buffer, input.gcount());
    }
};

}  // namespace game
