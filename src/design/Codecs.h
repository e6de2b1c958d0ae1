#pragma once

#include "design/Namespace.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace game {

/// The forms in which the game stores its save and receives its design data. Bytes are held in a std::string.
/// No state: any thread may use these.
///
/// A block is an LZ4 block followed by the length of its content, four bytes, the lowest first. Scrambled
/// data was made unreadable at a glance with a number that is a setting shared with whoever makes the design
/// data.
class Codecs {
 public:
    static std::string Compress(std::string_view bytes);
    /// Nothing when the bytes are no whole block.
    static std::optional<std::string> Decompress(std::string_view block);

    static std::string Base64Encode(std::string_view bytes);
    static std::optional<std::string> Base64Decode(std::string_view text);

    /// Changes the bytes in place; a second time changes them back.
    static std::string& XorBytes(int32_t key, std::string& bytes);
    static std::u16string XorData(int32_t key, std::u16string_view text);

    /// The text of scrambled design data; an error when it is none.
    static std::string GetSourceReferences(std::string bytes, int32_t scrambler);
    static std::string CryptSourceReferences(std::string_view text, int32_t scrambler);

    // The same for text, scrambled per UTF-16 unit.
    static std::string GetSourceData(std::u16string_view text, int32_t scrambler);
    static std::u16string CryptSourceData(std::string_view text, int32_t scrambler);

    /// In lower-case hexadecimal digits.
    static std::string GetMd5Hash(std::string_view text);
};

}  // namespace game
