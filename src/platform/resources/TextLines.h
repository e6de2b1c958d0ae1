#pragma once

#include "platform/base/Vector.h"

#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// A line of a file in which each line is a command, such as a model. Whatever is wrong with it is raised as
/// an error that names file and line.
struct TextLine {
    std::string_view file;
    int number = 0;
    std::vector<std::string_view> words;

    std::string_view Word(size_t index) const;
    float Number(size_t index) const;
    Vector3 Vector(size_t index) const;
    [[noreturn]] void Fail(const std::string& problem) const;
};

/// The lines that say something. # begins a comment when a blank follows, since a colour has its digits
/// there. They point into both texts.
std::vector<TextLine> ReadTextLines(std::string_view file, std::string_view text);

}  // namespace platform
