#pragma once

#include "platform/base/Vector.h"
#include "platform/ui/text/Font.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

enum class HorizontalAlign { Left, Center, Right };
enum class VerticalAlign { Top, Middle, Bottom };

/// For text that exceeds its box. Shrink also keeps words whole; it stops at the minimum size and then adds
/// an ellipsis.
enum class Overflow { Show, Clip, Ellipsis, Shrink };

struct TextStyle {
    const Font* font = nullptr;  ///< null: the default font
    float size = 26;
    float minSize = 16;     ///< of Overflow::Shrink
    float lineSpacing = 1;  ///< a factor
    HorizontalAlign horizontal = HorizontalAlign::Left;
    VerticalAlign vertical = VerticalAlign::Top;
    Overflow overflow = Overflow::Show;
    bool wrap = true;
    bool markup = true;  ///< off for what a player types

    friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

/// Shapes, wraps and aligns a text in a box. Owned by a Label; setting unchanged values is free. Colour is
/// not part of it, except for spans such as `<color=#d1603d>3</color>/5`. Positions are local units, y up,
/// from the lower left corner of the box.
class TextLayout {
 public:
    /// Both return whether anything changed.
    bool Set(std::string_view text, const TextStyle& style);
    bool SetBox(Vector2 size);

    const std::string& Text() const { return _text; }
    const TextStyle& Style() const { return _style; }
    /// Width and height of the text when a line may be that wide.
    Vector2 PreferredSize(float widthLimit = 1e9f) const;

    struct Glyph {
        float x, y;  ///< of the pen on the baseline
        uint16_t id;
        uint8_t font;
        uint8_t span;  ///< 0: the colour of the label, else that of SpanColor
        uint32_t line;
    };
    struct Line {
        uint32_t first = 0, end = 0;  ///< characters, without the blanks at the end
        float left = 0, width = 0, baseline = 0;
        bool hasEllipsis = false;  ///< ends in an ellipsis
        bool splitsWord = false;   ///< ends inside a word that is wider than the box
    };
    const std::vector<Glyph>& Glyphs() const { return Arranged()._glyphs; }
    const std::vector<Line>& Lines() const { return Arranged()._lines; }
    /// The size in use: less than the style's when the text was shrunk.
    float Size() const { return Arranged()._size; }
    /// The lines themselves, which may be smaller or larger than the box.
    Rect Bounds() const;
    /// Glyphs overflow the box and must be clipped.
    bool IsClipped() const { return Arranged()._clipped; }
    Color SpanColor(uint8_t span) const { return _spans[span - 1u]; }

    /// The text without its markup.
    const std::u32string& Characters() const { return _characters; }

    // For input fields. A caret stands before the character of its index; the last one stands behind the
    // text.
    size_t CharacterCount() const { return _characters.size(); }
    /// The lower end of the caret, which is CaretHeight long.
    Vector2 CaretPosition(size_t index) const;
    float CaretHeight() const { return (FontInUse().Ascent() + FontInUse().Descent()) * Size(); }
    size_t CaretAt(Vector2 position) const;

 private:
    void ReadMarkup();
    size_t ReadTag(std::string_view text, std::vector<uint8_t>& open);
    void ShapeWords();
    const Font& FontInUse() const { return _style.font ? *_style.font : Font::Default(); }
    float FullSize() const;
    float LineHeight(float size) const;
    float WidthOf(size_t first, size_t end) const { return _pens[end] - _pens[first]; }

    std::vector<Line> Break(float size, float widthLimit) const;
    Vector2 SizeOf(const std::vector<Line>& lines, float size) const;
    bool Fits(const std::vector<Line>& lines, float size) const;
    void Shrink();
    void Ellipsize();
    void Arrange();
    void PlaceGlyphs();
    const TextLayout& Arranged() const {
        if (_stale) const_cast<TextLayout*>(this)->Arrange();
        return *this;
    }

    std::string _text;
    TextStyle _style;
    Vector2 _box{0, 0};

    // Derived from the text; lengths in ems.
    std::u32string _characters;
    std::vector<Color> _spans;
    std::vector<uint8_t> _spanOf;
    std::vector<Font::Glyph> _shaped;  // x: from the pen of its character
    std::vector<float> _pens{0};       // before each character and behind the last, as if in one line

    // Derived from that and the box.
    bool _stale = true;
    bool _clipped = false;
    float _size = 0;
    std::vector<Line> _lines;
    std::vector<Glyph> _glyphs;
};

}  // namespace platform
