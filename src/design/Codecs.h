#pragma once

#include "design/Namespace.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace game {

/// Compression and encodings of saves and design data. Bytes are held in a std::string. Stateless and
/// thread-safe.
///
/// A block is an LZ4 block followed by the length of its content, four bytes, little-endian. Scrambled data
/// is XOR-obfuscated with a key from the settings, shared with the packer.
class Codecs {
 public:
    static std::string Compress(std::string_view bytes);
    /// Empty when the bytes are not a complete block.
    static std::optional<std::string> Decompress(std::string_view block);

    static std::string Base64Encode(std::string_view bytes);
    static std::optional<std::string> Base64Decode(std::string_view text);

    /// In place; it is its own inverse.
    static std::string& XorBytes(int32_t key, std::string& bytes);
    static std::u16string XorData(int32_t key, std::u16string_view text);

    /// The text of scrambled design data; throws when it is malformed.
    static std::string GetSourceReferences(std::string bytes, int32_t scrambler);
    static std::string CryptSourceReferences(std::string_view text, int32_t scrambler);

    // The same for text, scrambled per UTF-16 unit.
    static std::string GetSourceData(std::u16string_view text, int32_t scrambler);
    static std::u16string CryptSourceData(std::string_view text, int32_t scrambler);

    /// In lower-case hexadecimal digits.
    static std::string GetMd5Hash(std::string_view text);
};

}  // namespace game
