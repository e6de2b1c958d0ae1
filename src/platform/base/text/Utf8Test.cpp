/*
 * Checks that valid code points survive encoding and decoding, and that invalid input becomes
 * replacement characters.
 */
#include "platform/base/text/Utf8.h"

namespace platform {
namespace {

TEST(Utf8Test, CodePointsRoundTrip) {
    // Both sides of each change in encoded length are here: 7F and 80, 7FF and 800, FFFF and
    // 10000.
    const std::u32string characters = U"a\u007f\u0080é\u07ff\u0800Ж€\uffff\U00010000\U0010ffff";
    EXPECT_EQ(ToCharacters(ToUtf8(characters)), characters);
    EXPECT_EQ(ToUtf8(U"Лес"), "Лес");
}

TEST(Utf8Test, InvalidBytesAreReplaced) {
    const struct {
        const char* text;
        std::u32string expected;
    } cases[] = {
        {"\x80z", U"\uFFFDz"},                              // lone continuation byte
        {"\xC3", U"\uFFFD"},                                // truncated
        {"\xC0\xAF", U"\uFFFD\uFFFD"},                      // overlong
        {"\xE2\x82z", U"\uFFFD\uFFFDz"},                    // truncated inside the text
        {"\xED\xA0\x80", U"\uFFFD\uFFFD\uFFFD"},            // UTF-16 surrogate
        {"\xF5\x80\x80\x80", U"\uFFFD\uFFFD\uFFFD\uFFFD"},  // above U+10FFFF
    };
    for (const auto& it : cases)
        EXPECT_EQ(ToCharacters(it.text), it.expected) << testing::PrintToString(it.text);
    // Encoding writes one replacement, EF BF BD, per invalid code point: here a surrogate and the
    // first value above U+10FFFF.
    EXPECT_EQ(ToUtf8(std::u32string{0xD800, 0x110000}), "\xEF\xBF\xBD\xEF\xBF\xBD");
}

}  // namespace
}  // namespace platform
