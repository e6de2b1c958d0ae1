#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class Fields;
class JsonValue;

/// A typeface at every size. `content/fonts/fonts.json` lists the fonts of the game by name; they are opened
/// when first asked for and stay for the whole run. Main thread only. Lengths are in ems, to be multiplied by
/// a size.
class Font {
 public:
    /// "text" or "title". A missing file is logged once and falls back to another font; without any, text is
    /// empty.
    static const Font& Get(std::string_view name);
    /// The first font of the list.
    static const Font& Default() { return Get({}); }

    const std::string& Name() const { return _name; }
    bool HasGlyph(char32_t character) const;

    float Ascent() const { return _ascent; }    ///< above the baseline
    float Descent() const { return _descent; }  ///< below it, positive
    float LineHeight() const { return _lineHeight; }

    struct Glyph {
        uint32_t character;  ///< index of the first character that it stands for
        uint16_t id;
        uint8_t font;  ///< the number of the font that has it
        float advance;
        float x, y;  ///< offset from the pen
    };
    /// Shapes a word with HarfBuzz, left to right, with fallback fonts. Results are cached. Valid until the
    /// next call.
    const std::vector<Glyph>& Shape(std::u32string_view word) const;

    /// 8-bit coverage, bottom row first.
    struct GlyphBitmap {
        int width = 0, height = 0;
        int left = 0, bottom = 0;  ///< bearing
        std::vector<uint8_t> coverage;
    };
    /// Rasterises a glyph with FreeType at `pixels` per em, with a subpixel `shift` of 0 to 1.
    GlyphBitmap Draw(uint16_t glyph, float pixels, float shift) const;

    uint8_t Number() const { return _number; }
    static const Font& ByNumber(uint8_t number);

    ~Font();

 private:
    friend struct FontList;
    struct Face;
    struct WordCache;

    Font(std::string name, std::string file, uint8_t number);
    bool Open();
    const Font* FallbackFor(char32_t character) const;
    void ShapeRun(std::u32string_view word, size_t first, size_t end, std::vector<Glyph>& glyphs) const;

    std::string _name;
    std::string _file;
    uint8_t _number;
    std::unique_ptr<Face> _face;
    std::unique_ptr<WordCache> _wordCache;
    float _ascent = 0, _descent = 0, _lineHeight = 0;
};

/// A font by its name in a template file.
void ReadField(const Fields& fields, const JsonValue& value, const Font*& font);

}  // namespace platform
