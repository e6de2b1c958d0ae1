/*
 * Turns a UTF-8 string with colour tags into positioned glyphs in a box, in two cached stages. Set
 * strips the markup, drops control characters and shapes the words in ems, so that a change of
 * size, box or alignment needs no new shaping. After that, Set and SetBox only mark the rest as
 * stale, and the first getter that goes through Arranged runs Arrange, which breaks lines, treats
 * overflow, aligns and places the glyphs. Spans, pens and lines all index into _characters and
 * must be rebuilt whenever it changes.
 */
#include "platform/ui/text/TextLayout.h"

#include "platform/base/text/Utf8.h"
#include "platform/scene/Fields.h"

#include <algorithm>
#include <cmath>

namespace platform {
namespace {

constexpr float Tolerance = 0.01f;  // a box of exactly the preferred size holds the text
constexpr size_t MaxSpans = 255;
constexpr float MinFontSize = 1;  // an animation may pass through zero

bool IsBlank(char32_t it) { return it == ' ' || it == '\t'; }
bool IsShown(char32_t it) { return it >= ' ' || it == '\t' || it == '\n'; }

/// A line may also end behind a hyphen between letters, as in "north-east", but not in "-5".
bool IsBreakingHyphen(std::u32string_view text, size_t at) {
    // Characters above '9' stand in for letters. The bounds are tested first, so a hyphen at
    // either end of the text never breaks.
    return text[at] == '-' && at > 0 && at + 1 < text.size() && text[at - 1] > '9' && text[at + 1] > '9';
}

}  // namespace

bool TextLayout::Set(std::string_view text, const TextStyle& style) {
    // Switching markup changes what the same string means, so it counts as another text.
    const bool sameText = text == _text && style.markup == _style.markup;
    if (sameText && style == _style) return false;
    const bool sameShapes = sameText && style.font == _style.font && !_characters.empty();
    // Assigned before the calls below, which read the text, the markup flag and the font from
    // these members.
    _text = text;
    _style = style;
    _stale = true;
    if (!sameShapes) {
        ReadMarkup();
        ShapeWords();
    }
    return true;
}

bool TextLayout::SetBox(Vector2 size) {
    // Negative sizes count as zero before the comparison, so going from (0, 0) to (-5, -5) is no
    // change.
    size = {std::max(size.x, 0.0f), std::max(size.y, 0.0f)};
    if (size == _box) return false;
    _box = size;
    _stale = true;
    return true;
}

// Fills _characters and _spanOf in step, one entry each per shown character. The stack holds the
// open spans; its bottom entry 0, the colour of the label, is never popped. A span left open lasts
// to the end of the text.
void TextLayout::ReadMarkup() {
    _characters.clear();
    _spans.clear();
    _spanOf.clear();
    std::vector<uint8_t> open{0};
    for (size_t at = 0; at < _text.size();) {
        if (_style.markup && _text[at] == '<') {
            if (const size_t length = ReadTag(std::string_view(_text).substr(at), open)) {
                at += length;
                continue;
            }
        }
        // Moves `at` past the character, which is why the loop has no step of its own.
        const char32_t character = TakeCharacter(_text, at);
        if (!IsShown(character)) continue;
        _characters.push_back(character);
        _spanOf.push_back(open.back());
    }
}

/// Opens or closes a colour span and returns the tag's length; 0 when it is plain text.
size_t TextLayout::ReadTag(std::string_view text, std::vector<uint8_t>& open) {
    constexpr std::string_view begin = "<color=", end = "</color>";
    // A closing tag with nothing open falls through to the checks below, fails them and is shown
    // as text.
    if (text.starts_with(end) && open.size() > 1) {
        open.pop_back();
        return end.size();
    }
    const size_t close = text.find('>');
    Color color;
    // The prefix is tested first: it contains no '>', so `close` cannot lie inside it and the
    // length does not underflow. For "<color=#d1603d>", `close` is 14, the colour is the 7
    // characters from 7 on, and 15 is returned.
    if (!text.starts_with(begin) || close == text.npos ||
        !ParseColor(text.substr(begin.size(), close - begin.size()), color)) {
        return 0;
    }
    // Equal colours share a span. Numbers are the index plus one, as 0 means the label's colour;
    // once 255 colours are known, further ones use the last, since a span must fit in a byte.
    const size_t known = std::ranges::find(_spans, color) - _spans.begin();
    if (known == _spans.size() && known < MaxSpans) _spans.push_back(color);
    open.push_back(static_cast<uint8_t>(std::min(known + 1, MaxSpans)));
    return close + 1;
}

// Builds _shaped and _pens as if the text were one endless line. _pens ends up one longer than
// _characters, so the width of any range is a difference of two pens.
void TextLayout::ShapeWords() {
    const Font& font = FontInUse();
    _shaped.clear();
    _pens.assign(1, 0);
    const std::u32string_view text = _characters;
    for (size_t first = 0; first < text.size();) {
        if (text[first] == '\n') {
            // A line feed has no width but needs its own pen, or all later indices would shift.
            _pens.push_back(_pens.back());
            ++first;
            continue;
        }
        // Spaces are shaped separately, so that words hit the cache.
        size_t end = first + 1;
        while (!IsBlank(text[first]) && end < text.size() && !IsBlank(text[end]) && text[end] != '\n') ++end;
        float pen = _pens.back();
        const size_t start = first;
        // A tab is drawn as wide as one space.
        for (Font::Glyph it : font.Shape(text[first] == '\t' ? U" " : text.substr(first, end - first))) {
            // Shape counts characters from the start of the run; from here on the index refers to
            // the whole text.
            it.character += static_cast<uint32_t>(start);
            while (_pens.size() <= it.character) _pens.push_back(pen);
            // Makes x relative to the pen of the glyph's character, so that a second glyph of the
            // same character keeps its distance from the first.
            it.x += pen - _pens[it.character];
            pen += it.advance;
            _shaped.push_back(it);
        }
        while (_pens.size() <= end) _pens.push_back(pen);
        first = end;
    }
}

// Greedy line breaking. It returns at least one line, even for an empty text, and SizeOf and
// Bounds rely on that. A line feed at the end of the text adds an empty line.
std::vector<TextLayout::Line> TextLayout::Break(float size, float widthLimit) const {
    std::vector<Line> lines;
    // Pens are in ems, so the limit is divided by the size once instead of scaling each width.
    // Callers pass at least MinFontSize, never zero.
    const float limit = (_style.wrap ? widthLimit + Tolerance : 1e9f) / size;
    const auto close = [&](size_t first, size_t end) {
        while (end > first && IsBlank(_characters[end - 1])) --end;
        Line line;
        line.first = static_cast<uint32_t>(first);
        line.end = static_cast<uint32_t>(end);
        line.width = WidthOf(first, end) * size;
        lines.push_back(line);
    };
    size_t first = 0;
    size_t breakAt = 0;  // the last break opportunity
    for (size_t i = 0; i < _characters.size(); ++i) {
        if (_characters[i] == '\n') {
            close(first, i);
            first = breakAt = i + 1;
        } else if (IsBlank(_characters[i])) {
            breakAt = i + 1;
        } else {
            // The first character of a line is accepted however wide it is; otherwise a very
            // narrow box would never make progress.
            if (i > first && WidthOf(first, i + 1) > limit) {
                // Breaks at the last opportunity, or before this character when the line has none,
                // which splits the word. In "wood and stone", an overflow within "stone" finds
                // breakAt at 9: the line becomes 0 to 8 without its blank, and the next starts at
                // 9.
                const size_t end = breakAt > first ? breakAt : i;
                close(first, end);
                lines.back().splitsWord = breakAt <= first;
                first = breakAt = end;
            }
            if (IsBreakingHyphen(_characters, i)) breakAt = i + 1;
        }
    }
    close(first, _characters.size());
    return lines;
}

float TextLayout::FullSize() const { return std::max(_style.size, MinFontSize); }

float TextLayout::LineHeight(float size) const {
    // The lower bound keeps a line spacing of zero from making Ellipsize divide by zero.
    return std::max(FontInUse().LineHeight() * _style.lineSpacing * size, 0.1f);
}

// The first line counts with ascent and descent, and only further lines add the line height, so
// line spacing does not affect a single line.
Vector2 TextLayout::SizeOf(const std::vector<Line>& lines, float size) const {
    float width = 0;
    for (const Line& it : lines) width = std::max(width, it.width);
    const float first = (FontInUse().Ascent() + FontInUse().Descent()) * size;
    return {width, first + static_cast<float>(lines.size() - 1) * LineHeight(size)};
}

// Measures at the style's full size, whatever the box or an earlier shrinking, and leaves the
// cached lines alone.
Vector2 TextLayout::PreferredSize(float widthLimit) const {
    if (_characters.empty()) return {0, 0};
    return SizeOf(Break(FullSize(), widthLimit), FullSize());
}

bool TextLayout::Fits(const std::vector<Line>& lines, float size) const {
    // At a smaller size the word may fit whole, so a split counts as not fitting even when the box
    // is large enough.
    if (_style.overflow == Overflow::Shrink && std::ranges::any_of(lines, &Line::splitsWord)) return false;
    const Vector2 needed = SizeOf(lines, size);
    return needed.x <= _box.x + Tolerance && needed.y <= _box.y + Tolerance;
}

/// Binary search for the largest size that fits, to a quarter of a unit.
void TextLayout::Shrink() {
    float tooLarge = FullSize();
    // The lower end is taken without a test. If nothing larger fits, it is the result, and
    // Ellipsize deals with the rest. From 16 to 30 the search takes six steps.
    float fits = std::clamp(_style.minSize, MinFontSize, tooLarge);
    while (tooLarge - fits > 0.25f) {
        const float middle = (fits + tooLarge) / 2;
        (Fits(Break(middle, _box.x), middle) ? fits : tooLarge) = middle;
    }
    _size = fits;
    _lines = Break(_size, _box.x);
}

/// Keeps the lines that fit, at least one, and ends the last of them in an ellipsis when something is lost.
void TextLayout::Ellipsize() {
    // The space left below the first line. With lines of 40 in a box of 85 it is about 45, which
    // holds one more, so two are kept. The clamp comes before the cast because converting a
    // negative float to size_t is undefined.
    const float available = _box.y + Tolerance - SizeOf({Line()}, _size).y;
    const size_t most = 1 + static_cast<size_t>(std::clamp(available / LineHeight(_size), 0.0f, 1e6f));
    const bool losesLines = _lines.size() > most;
    if (losesLines) _lines.resize(most);
    const float dots = FontInUse().Shape(U"…").empty() ? 0 : FontInUse().Shape(U"…").front().advance * _size;
    for (Line& it : _lines) {
        // With wrapping off, several lines may be too wide, and each gets its own ellipsis. After
        // a successful Shrink every line passes here unchanged.
        if (it.width <= _box.x + Tolerance && !(losesLines && &it == &_lines.back())) continue;
        // Removes characters until the dots fit, and blanks so that the dots follow a word. An
        // emptied line keeps just the dots, even if they are wider than the box.
        while (it.end > it.first && (WidthOf(it.first, it.end) * _size + dots > _box.x + Tolerance ||
                                     IsBlank(_characters[it.end - 1]))) {
            --it.end;
        }
        it.width = WidthOf(it.first, it.end) * _size + dots;
        it.hasEllipsis = true;
    }
}

void TextLayout::Arrange() {
    _stale = false;
    _size = FullSize();
    _lines = Break(_size, _box.x);
    // Judged at full size and kept: after Shrink it is still false, so Ellipsize runs and checks
    // the smaller lines too.
    const bool fits = Fits(_lines, _size);
    if (!fits && _style.overflow == Overflow::Shrink) Shrink();
    if (!fits && (_style.overflow == Overflow::Shrink || _style.overflow == Overflow::Ellipsis)) Ellipsize();
    _clipped = !fits && _style.overflow == Overflow::Clip;

    const float height = SizeOf(_lines, _size).y;
    const float free = _box.y - height;
    // The upper edge of the text, with y pointing up. For a text of 40 in a box of 100 it is 100,
    // 70 or 40. A text higher than the box makes `free` negative and overflows on both sides when
    // centred.
    const float top = _style.vertical == VerticalAlign::Top      ? _box.y
                      : _style.vertical == VerticalAlign::Middle ? _box.y - free / 2
                                                                 : height;
    float baseline = top - FontInUse().Ascent() * _size;
    for (Line& it : _lines) {
        const float space = _box.x - it.width;
        it.left = _style.horizontal == HorizontalAlign::Left     ? 0
                  : _style.horizontal == HorizontalAlign::Center ? space / 2
                                                                 : space;
        it.baseline = baseline;
        baseline -= LineHeight(_size);
    }
    PlaceGlyphs();
}

void TextLayout::PlaceGlyphs() {
    _glyphs.clear();
    _glyphs.reserve(_shaped.size());
    // Runs on across the lines, so each shaped glyph is visited once. This relies on lines and
    // glyphs both being in character order; glyphs cut off by an ellipsis are skipped at the next
    // line.
    size_t next = 0;
    for (size_t i = 0; i < _lines.size(); ++i) {
        const Line& line = _lines[i];
        const auto add = [&](const Font::Glyph& it, float pen, size_t character) {
            _glyphs.push_back({line.left + (pen + it.x) * _size, line.baseline + it.y * _size, it.id, it.font,
                               _spanOf[character], static_cast<uint32_t>(i)});
        };
        while (next < _shaped.size() && _shaped[next].character < line.first) ++next;
        for (; next < _shaped.size() && _shaped[next].character < line.end; ++next) {
            const size_t character = _shaped[next].character;
            if (!IsBlank(_characters[character]))
                add(_shaped[next], WidthOf(line.first, character), character);
        }
        if (!line.hasEllipsis) continue;
        for (const Font::Glyph& it : FontInUse().Shape(U"…")) {
            // The dots take the colour of the last character kept or, in an emptied line, of its
            // first.
            add(it, WidthOf(line.first, line.end), std::max(line.end, line.first + 1) - 1);
        }
    }
}

Rect TextLayout::Bounds() const {
    // Fetched first, because this arranges a stale layout and so also updates _size, used below.
    const std::vector<Line>& lines = Lines();
    float left = lines[0].left, right = left;
    for (const Line& it : lines) {
        left = std::min(left, it.left);
        right = std::max(right, it.left + it.width);
    }
    const float low = lines.back().baseline - FontInUse().Descent() * _size;
    return {left, low, right - left, lines[0].baseline + FontInUse().Ascent() * _size - low};
}

Vector2 TextLayout::CaretPosition(size_t index) const {
    const std::vector<Line>& lines = Lines();
    // An index where a line was wrapped belongs to the start of the next line, while the index of
    // a line feed stays at the end of its own.
    index = std::min(index, _characters.size());
    size_t line = 0;
    while (line + 1 < lines.size() && lines[line + 1].first <= index) ++line;
    const Line& it = lines[line];
    // Blanks at the end of a line are no part of it, yet the caret moves over them.
    const float x = WidthOf(it.first, std::max<size_t>(index, it.first)) * _size;
    return {it.left + x, it.baseline - FontInUse().Descent() * _size};
}

size_t TextLayout::CaretAt(Vector2 position) const {
    const std::vector<Line>& lines = Lines();
    size_t line = 0;
    // A position below the last line counts as on it, and one above the first as on the first.
    while (line + 1 < lines.size() && position.y < lines[line].baseline - FontInUse().Descent() * _size)
        ++line;
    const Line& it = lines[line];
    // Blanks at the end can be reached only in the last line, where a user is typing; elsewhere
    // the caret stops at the visible end.
    size_t end = line + 1 < lines.size() ? it.end : _characters.size();
    size_t index = it.first;
    // Passes a character once the position is beyond its middle. If it spans 0 to 10, x = 4 gives
    // the caret before it and x = 6 the one behind.
    while (index < end &&
           it.left + (WidthOf(it.first, index) + WidthOf(index, index + 1) / 2) * _size < position.x) {
        ++index;
    }
    return index;
}

}  // namespace platform
