/*
 * Packs text into LZ4 blocks with a length footer, and scrambles such blocks either byte by byte
 * or as Base64 letters in UTF-16 units. The Crypt functions compress first and apply the XOR last;
 * the GetSource functions undo these steps in reverse and need the same key. Decompress and
 * Base64Decode report bad input as an empty optional, which the GetSource functions turn into
 * std::invalid_argument.
 */
#include "design/Codecs.h"

#include <array>
#include <stdexcept>

#include <lz4.h>
#include <lz4hc.h>
#include <openssl/evp.h>

namespace game {
namespace {

constexpr int CompressionLevel = 9;
constexpr size_t FooterSize = 4;
/// Bytes of unpacked content. The design data has 0.4 MB; each byte of hostile JSON can cost many of memory.
constexpr size_t MaxContent = 16 << 20;

const unsigned char* AsBytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}
unsigned char* AsWritableBytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

// Builds the number by shifts, so the result does not depend on the machine's byte order: the
// bytes 2C 01 00 00 give 0x2C + (0x01 << 8) = 300. The footer must hold at least FooterSize bytes.
uint32_t ReadFooter(std::string_view footer) {
    uint32_t length = 0;
    // The cast to uint8_t comes first because a negative char would otherwise be sign-extended and
    // set the higher bytes too.
    for (size_t i = 0; i < FooterSize; ++i)
        length |= static_cast<uint32_t>(static_cast<uint8_t>(footer[i])) << (8 * i);
    return length;
}

std::string DecompressText(std::string_view block) {
    std::optional<std::string> text = Codecs::Decompress(block);
    if (!text) throw std::invalid_argument("the data is not compressed text");
    return std::move(*text);
}

}  // namespace

std::string Codecs::Compress(std::string_view bytes) {
    // The same limit as in Decompress, so that a block is not written which could not be read
    // back. It also keeps the size within an int.
    if (bytes.size() > MaxContent) throw std::length_error("more than a compressed block can hold");
    const int size = static_cast<int>(bytes.size());
    // LZ4_compressBound is the worst case, so incompressible input fits as well. The extra bytes
    // leave room to append the footer without a new allocation.
    std::string block(LZ4_compressBound(size) + FooterSize, '\0');
    const int written =
        LZ4_compress_HC(bytes.data(), block.data(), size, static_cast<int>(block.size()), CompressionLevel);
    if (written <= 0) throw std::runtime_error("the data could not be compressed");
    block.resize(written);
    for (size_t i = 0; i < FooterSize; ++i) block += static_cast<char>(bytes.size() >> (8 * i));
    return block;
}

std::optional<std::string> Codecs::Decompress(std::string_view block) {
    // Even empty text compresses to one byte, so a block no longer than its footer cannot be
    // complete. The upper bound keeps the casts to int below valid.
    if (block.size() <= FooterSize || block.size() > LZ4_MAX_INPUT_SIZE) return {};
    const std::string_view content = block.substr(0, block.size() - FooterSize);
    const size_t length = ReadFooter(block.substr(content.size()));
    // Checked before the allocation, since a corrupt footer could ask for almost 4 GB.
    if (length > MaxContent) return {};
    std::string bytes(length, '\0');
    const int written = LZ4_decompress_safe(content.data(), bytes.data(), static_cast<int>(content.size()),
                                            static_cast<int>(length));
    // LZ4 returns the number of bytes it wrote, or a negative number on an error. A footer that is
    // too large therefore shows up as a lower count, and one that is too small as an error.
    if (written != static_cast<int>(length)) return {};
    return bytes;
}

std::string Codecs::Base64Encode(std::string_view bytes) {
    // Four letters for every three bytes begun: 4 bytes give (4 + 2) / 3 * 4 = 8 letters.
    // EVP_EncodeBlock also writes a closing zero, which falls on the string's own terminator.
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    EVP_EncodeBlock(AsWritableBytes(text), AsBytes(bytes), static_cast<int>(bytes.size()));
    return text;
}

std::optional<std::string> Codecs::Base64Decode(std::string_view text) {
    if (text.size() % 4 != 0) return {};
    std::string bytes(text.size() / 4 * 3, '\0');
    if (EVP_DecodeBlock(AsWritableBytes(bytes), AsBytes(text), static_cast<int>(text.size())) < 0) return {};
    // OpenSSL decodes padding as zero bytes, and accepts white space and padding where there may be none.
    bytes.resize(bytes.size() - (text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0));
    // Encoding again admits just the canonical spelling. "YWJ=" stands for the same two bytes as
    // "YWI=", but differs in unused bits and is refused.
    if (Base64Encode(bytes) != text) return {};
    return bytes;
}

std::string& Codecs::XorBytes(int32_t key, std::string& bytes) {
    // The cast keeps the low eight bits, so a key of 0x101 acts as 0x01. XorData uses the low
    // sixteen bits in the same way.
    for (char& byte : bytes) byte = static_cast<char>(byte ^ key);
    return bytes;
}

std::u16string Codecs::XorData(int32_t key, std::u16string_view text) {
    std::u16string changed(text);
    for (char16_t& unit : changed) unit = static_cast<char16_t>(unit ^ key);
    return changed;
}

std::string Codecs::GetSourceReferences(std::string bytes, int32_t scrambler) {
    return DecompressText(XorBytes(scrambler, bytes));
}

std::string Codecs::CryptSourceReferences(std::string_view text, int32_t scrambler) {
    std::string block = Compress(text);
    XorBytes(scrambler, block);
    return block;
}

std::string Codecs::GetSourceData(std::u16string_view text, int32_t scrambler) {
    std::string letters;
    for (const char16_t unit : XorData(scrambler, text))
        letters += unit < 128 ? static_cast<char>(unit) : '?';
    const std::optional<std::string> block = Base64Decode(letters);
    if (!block) throw std::invalid_argument("the text is not scrambled data");
    return DecompressText(*block);
}

std::u16string Codecs::CryptSourceData(std::string_view text, int32_t scrambler) {
    const std::string letters = Base64Encode(Compress(text));
    // Base64 letters are ASCII, so each one widens to exactly one UTF-16 unit before the XOR.
    return XorData(scrambler, std::u16string(letters.begin(), letters.end()));
}

std::string Codecs::GetMd5Hash(std::string_view text) {
    std::array<unsigned char, EVP_MAX_MD_SIZE> hash;
    unsigned size = 0;
    if (!EVP_Digest(text.data(), text.size(), hash.data(), &size, EVP_md5(), nullptr)) {
        throw std::runtime_error("this machine does not compute MD5");
    }
    std::string digits;
    for (unsigned i = 0; i < size; ++i) {
        // The high half comes first: 0xF9 gives "f9".
        digits += "0123456789abcdef"[hash[i] >> 4];
        digits += "0123456789abcdef"[hash[i] & 15];
    }
    return digits;
}

}  // namespace game
