/*
 * Converts between UTF-8 and code points. Both directions turn what is no valid character into
 * U+FFFD instead of failing, so the result of either is well formed. Decoding goes through
 * TakeCharacter, which takes at least one byte per call and so ends on any input.
 */
#include "platform/ui/text/Utf8.h"

namespace platform {
namespace {

// The Unicode replacement character.
constexpr char32_t Broken = 0xFFFD;

// Surrogates are halves of UTF-16 pairs and no characters of their own.
bool IsCharacter(char32_t value) { return value <= 0x10FFFF && (value < 0xD800 || value > 0xDFFF); }

}  // namespace

char32_t TakeCharacter(std::string_view& text) {
    const auto lead = static_cast<unsigned char>(text.front());
    // The lead byte tells the length. Zero marks bytes that cannot start a character: continuation
    // bytes, C0 and C1, which only begin overlong forms, and those beyond U+10FFFF.
    const size_t length = lead < 0x80   ? 1
                          : lead < 0xC2 ? 0
                          : lead < 0xE0 ? 2
                          : lead < 0xF0 ? 3
                          : lead < 0xF5 ? 4
                                        : 0;
    // Strips the length bits. For D0 96, D0 leaves 10 hex, and adding the six bits of 96 gives 416
    // hex, 'Ж'.
    char32_t value = length == 1 ? lead : lead & (0x7F >> length);
    bool whole = length > 0 && length <= text.size();
    for (size_t i = 1; whole && i < length; ++i) {
        whole = (text[i] & 0xC0) == 0x80;
        value = value << 6 | (text[i] & 0x3F);
    }
    // A longer form than needed is as broken as a missing byte: it would smuggle characters past checks.
    constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
    whole = whole && value >= smallest[length] && IsCharacter(value);
    // After an error only one byte goes, so a valid character right behind it survives: E2 82 41
    // gives two U+FFFD and 'A'.
    text.remove_prefix(whole ? length : 1);
    return whole ? value : Broken;
}

std::u32string DecodeUtf8(std::string_view text) {
    std::u32string characters;
    // Enough for any input, as each character takes at least one byte.
    characters.reserve(text.size());
    while (!text.empty()) characters.push_back(TakeCharacter(text));
    return characters;
}

std::string EncodeUtf8(std::u32string_view characters) {
    std::string text;
    text.reserve(characters.size());
    for (char32_t it : characters) {
        if (!IsCharacter(it)) it = Broken;
        if (it < 0x80) {
            text += static_cast<char>(it);
        } else if (it < 0x800) {
            text += static_cast<char>(0xC0 | it >> 6);
            text += static_cast<char>(0x80 | (it & 0x3F));
        } else if (it < 0x10000) {
            text += static_cast<char>(0xE0 | it >> 12);
            text += static_cast<char>(0x80 | (it >> 6 & 0x3F));
            text += static_cast<char>(0x80 | (it & 0x3F));
        } else {
            text += static_cast<char>(0xF0 | it >> 18);
            text += static_cast<char>(0x80 | (it >> 12 & 0x3F));
            text += static_cast<char>(0x80 | (it >> 6 & 0x3F));
            text += static_cast<char>(0x80 | (it & 0x3F));
        }
    }
    return text;
}

}  // namespace platform
