/*
 * Converts between UTF-8 bytes and code points, one character at a time in both directions.
 * Decoding moves past a whole sequence only once it has proved valid, so broken input still makes
 * progress, byte by byte.
 */
#include "platform/base/text/Utf8.h"

namespace platform {
namespace {

// Surrogates are excluded, since UTF-8 may not encode them.
bool IsCharacter(char32_t value) { return value < 0xD800 || (value > 0xDFFF && value <= 0x10FFFF); }

}  // namespace

char32_t TakeCharacter(std::string_view text, size_t& at) {
    const auto byte = [&](size_t index) { return static_cast<unsigned char>(text[index]); };
    // `at` must be inside the text. It advances before any check, so each failure below leaves it
    // exactly one byte further.
    const unsigned char first = byte(at++);
    if (first < 0x80) return first;

    const int following = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    // 80 to BF only continue a sequence, C0 and C1 could only start overlong forms, and anything
    // above F4 would exceed U+10FFFF.
    if (first < 0xC2 || first > 0xF4 || text.size() - at < static_cast<size_t>(following))
        return BrokenCharacter;
    // Keeps the payload of the first byte: the mask is 0x1F, 0x0F or 0x07 for one, two or three
    // following bytes.
    char32_t character = first & (0x3F >> following);
    for (int i = 0; i < following; ++i) {
        const unsigned char next = byte(at + i);
        if ((next & 0xC0) != 0x80) return BrokenCharacter;
        character = character << 6 | (next & 0x3F);
    }
    // The smallest value that needs each length. E0 80 AF decodes to 0x2F, below 0x800, and is
    // rejected as overlong.
    static constexpr char32_t shortest[] = {0, 0x80, 0x800, 0x10000};
    if (character < shortest[following] || !IsCharacter(character)) return BrokenCharacter;
    at += following;
    return character;
}

void AddCharacter(std::string& text, char32_t character) {
    if (!IsCharacter(character)) character = BrokenCharacter;
    const auto add = [&](char32_t bits) { text += static_cast<char>(bits); };
    const auto addRest = [&](int shift) { add(0x80 | (character >> shift & 0x3F)); };
    if (character < 0x80) return add(character);
    if (character < 0x800) {
        add(0xC0 | character >> 6);
    } else if (character < 0x10000) {
        add(0xE0 | character >> 12);
        addRest(6);
    } else {
        add(0xF0 | character >> 18);
        addRest(12);
        addRest(6);
    }
    addRest(0);
}

std::u32string ToCharacters(std::string_view text) {
    std::u32string characters;
    characters.reserve(text.size());
    for (size_t at = 0; at < text.size();) characters += TakeCharacter(text, at);
    return characters;
}

std::string ToUtf8(std::u32string_view characters) {
    std::string text;
    text.reserve(characters.size());
    for (const char32_t character : characters) AddCharacter(text, character);
    return text;
}

}  // namespace platform
