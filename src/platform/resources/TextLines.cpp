/*
 * Splits a text into numbered lines of words and converts single words on request. Errors surface
 * only when an accessor is called, and each one ends in Fail, which adds the file and line.
 * ReadTextLines drops lines without words, and Word relies on that when it quotes the first one.
 */
#include "platform/resources/TextLines.h"

#include "platform/base/text/Words.h"

#include <algorithm>
#include <stdexcept>

namespace platform {

std::vector<TextLine> ReadTextLines(std::string_view file, std::string_view text) {
    std::vector<TextLine> lines;
    // Blank and comment lines count too, so the numbers match the file.
    for (int number = 1; !text.empty(); ++number) {
        std::vector<std::string_view> words = SplitWords(TakeLine(text));
        // "color #ff0000 # red" keeps two words; without a lone "#" nothing is erased.
        words.erase(std::ranges::find(words, "#"), words.end());
        if (!words.empty()) lines.push_back({file, number, std::move(words)});
    }
    return lines;
}

std::string_view TextLine::Word(size_t index) const {
    if (index >= words.size()) Fail("\"" + std::string(words[0]) + "\" needs more words");
    return words[index];
}

float TextLine::Number(size_t index) const {
    const std::string_view word = Word(index);
    float value = 0;
    if (!ParseNumber(word, value)) Fail("\"" + std::string(word) + "\" is no number");
    return value;
}

Vector3 TextLine::Vector(size_t index) const { return {Number(index), Number(index + 1), Number(index + 2)}; }

void TextLine::Fail(const std::string& problem) const {
    throw std::runtime_error(std::string(file) + ":" + std::to_string(number) + ": " + problem);
}

}  // namespace platform
