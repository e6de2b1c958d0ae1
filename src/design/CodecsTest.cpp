/*
 * Checks the codecs by round trips, with damaged or oversized blocks, and against fixed results. A
 * round trip still passes when both directions change alike, so the known values are what pins
 * Base64, MD5 and the XOR to their formats.
 */
#include "design/Codecs.h"

#include <stdexcept>

#include <lz4.h>

namespace game {
namespace {

const std::string Text =
    "{\"player\":{\"name\":\"Жук\",\"note\":\"aaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaa\"}}";

// Replaces the last four bytes and leaves the compressed content as it was, so that just the
// stated length is wrong. The block must have at least four bytes.
std::string WithFooter(std::string block, uint32_t length) {
    for (int i = 0; i < 4; ++i) block[block.size() - 4 + i] = static_cast<char>(length >> (8 * i));
    return block;
}

TEST(CodecsTest, EveryCodecRoundTrips) {
    // The key 0x12345 is wider than a byte and a UTF-16 unit, so the round trips also cover its
    // truncation to 0x45 and 0x2345.
    for (const std::string& text : {Text, std::string(), std::string("a"), std::string(1'000'000, 'a')}) {
        const std::string block = Codecs::Compress(text);
        EXPECT_EQ(Codecs::Decompress(block), text);
        EXPECT_EQ(Codecs::Base64Decode(Codecs::Base64Encode(block)), block);
        EXPECT_EQ(Codecs::GetSourceReferences(Codecs::CryptSourceReferences(text, 0x12345), 0x12345), text);
        EXPECT_EQ(Codecs::GetSourceData(Codecs::CryptSourceData(text, 0x12345), 0x12345), text);
    }
}

TEST(CodecsTest, ImpossibleBlockLengthIsRejected) {
    const std::string block = Codecs::Compress(Text);
    const auto size = static_cast<uint32_t>(Text.size());
    // The true length comes first, to show that WithFooter does not itself spoil the block.
    EXPECT_EQ(Codecs::Decompress(WithFooter(block, size)), Text);
    // One less leaves the decoder without room and one more leaves a byte unwritten; the last two
    // lengths are above the content limit.
    for (const uint32_t length : {size - 1, size + 1, 0u, 0x7FFFFFFFu, 0xFFFFFFFFu}) {
        EXPECT_EQ(Codecs::Decompress(WithFooter(block, length)), std::nullopt) << length;
    }
    // The first three are no longer than a footer. The last ends in "lock", which reads as a
    // length far above the limit.
    for (const char* broken : {"", "abc", "abcd", "no compressed block"}) {
        EXPECT_EQ(Codecs::Decompress(broken), std::nullopt) << broken;
    }
    EXPECT_THROW(Codecs::GetSourceReferences("no design data", 7), std::invalid_argument);
}

TEST(CodecsTest, HugeContentIsRejected) {
    const std::string huge(17 << 20, '[');
    EXPECT_THROW(Codecs::Compress(huge), std::length_error) << "or a save could be written that never loads";
    // Compress refuses this size, so LZ4 is called directly, with four bytes added for WithFooter
    // to fill.
    std::string block(LZ4_compressBound(static_cast<int>(huge.size())), '\0');
    block.resize(LZ4_compress_default(huge.data(), block.data(), static_cast<int>(huge.size()),
                                      static_cast<int>(block.size())) +
                 4);
    EXPECT_EQ(Codecs::Decompress(WithFooter(block, static_cast<uint32_t>(huge.size()))), std::nullopt);
}

TEST(CodecsTest, KnownValues) {
    EXPECT_EQ(Codecs::Base64Encode("ab?>"), "YWI/Pg==");
    for (const char* broken : {"YWI", "YW=I", "Y===", "YWI\n"}) {
        EXPECT_EQ(Codecs::Base64Decode(broken), std::nullopt) << broken;
    }
    EXPECT_EQ(Codecs::GetMd5Hash("message digest"), "f96b697d7cb7938d525a2f31aaf161d0");
    std::string bytes = "a\xFF";
    EXPECT_EQ(&Codecs::XorBytes(0x101, bytes), &bytes);
    // 0x61 ^ 0x01 is 0x60, the backquote, and 0xFF ^ 0x01 is 0xFE; the key's higher bit has no
    // effect.
    EXPECT_EQ(bytes, "`\xFE");
}

}  // namespace
}  // namespace game
