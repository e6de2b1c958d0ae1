#pragma once

#include "platform/base/Vector.h"

#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// A tokenised line of a command file (.model, .states). Accessors throw with file and line.
struct TextLine {
    std::string_view file;
    int number = 0;
    std::vector<std::string_view> words;

    std::string_view Word(size_t index) const;
    float Number(size_t index) const;
    Vector3 Vector(size_t index) const;
    [[noreturn]] void Fail(const std::string& problem) const;
};

/// The non-empty lines. A lone # starts a comment (#rrggbb is a colour). The result points into both
/// arguments.
std::vector<TextLine> ReadTextLines(std::string_view file, std::string_view text);

}  // namespace platform
