/*
 * Turns font names into opened fonts, words into positioned glyphs and glyphs into coverage
 * bitmaps. FontList reads the list of names and opens a file when a font is first needed, falling
 * back to the first font that opens. Shape splits a word into runs by the font that has each
 * character, lets HarfBuzz place them and caches the result; Draw then rasterises single glyphs
 * with FreeType. The font number in each glyph leads back to its font through ByNumber. The cache,
 * the shaping buffer and the FreeType faces are shared without locks, so all of this belongs to
 * one thread.
 */
#include "platform/ui/text/Font.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <optional>
#include <unordered_map>

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include "platform/base/Log.h"
#include "platform/json/Json.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Fields.h"

#include <hb.h>

namespace platform {
namespace {

// The scale is set to this in Open, so an advance of 32768 is half an em.
constexpr float EmUnits = 65536;          // of HarfBuzz positions
constexpr size_t MaxCachedWords = 20000;  // a few megabytes; only chat or a debug counter ever gets there

FT_Library Library() {
    // Never freed, because the fonts are destroyed at exit and FT_Done_Face still needs the
    // library then.
    static FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

/// Fonts come with the game, below `content/fonts`, or from the packages of the system.
std::optional<std::string> ReadFontFile(const std::string& file) {
    // The resource root comes first, so a file of the game wins over one of the system.
    std::vector<std::filesystem::path> folders{Resources::Root()};
    const char* shared = std::getenv("XDG_DATA_DIRS");
    std::string_view list = shared && *shared ? shared : "/usr/local/share:/usr/share";
    while (!list.empty()) {
        // The last folder has no colon after it; find then returns npos, which is cut down to the
        // end of the list. "/a:/b" gives "/a" and then "/b".
        const size_t end = std::min(list.find(':'), list.size());
        folders.emplace_back(list.substr(0, end));
        list.remove_prefix(std::min(end + 1, list.size()));
    }
    for (const auto& folder : folders) {
        if (auto bytes = ReadFile(folder / "fonts" / file)) return bytes;
    }
    return std::nullopt;
}

}  // namespace

struct Font::Face {
    // FreeType and HarfBuzz read from these bytes without a copy, so they must stay in place until
    // the destructor has released both.
    std::string bytes;
    FT_Face outlines = nullptr;
    hb_font_t* shapes = nullptr;

    ~Face() {
        if (shapes) hb_font_destroy(shapes);
        if (outlines) FT_Done_Face(outlines);
    }
};

struct Font::WordCache {
    // The font is not part of the key, as each font has a cache of its own.
    std::unordered_map<std::u32string, std::vector<Glyph>> shaped;
};

/// All fonts of the game in the order of their list.
struct FontList {
    // A font's index here is its number. Fonts may be added at the end but not moved or removed,
    // since callers hold references and glyphs hold numbers.
    std::vector<std::unique_ptr<Font>> fonts;
    // Has no file and so never opens: its lengths are zero and its words have no glyphs.
    Font blank{"", "", 255};
    // Names already warned about under the present root.
    std::vector<std::string> unknown;
    std::filesystem::path readRoot;

    /// Reads the list once, and again when the resource root changes, as it does between tests.
    void ReadList() {
        if (readRoot.native() == Resources::Root().native()) return;
        // Noted before reading, so a missing list is not looked for on each Get.
        readRoot = Resources::Root();
        unknown.clear();
        const auto text = Resources::Text("fonts/fonts.json");
        if (!text) return;
        Guarded("fonts/fonts.json", [&] {
            const NodePtr list = ParseJson(*text).AsNode();
            for (const JsonEntry& it : *list) {
                // The first entry of a name wins, and fonts known from an earlier root stay as
                // they are.
                if (Find(it.Key())) continue;
                const auto number = static_cast<uint8_t>(fonts.size());
                fonts.emplace_back(new Font(std::string(it.Key()), std::string(it.Value().AsText()), number));
            }
        });
    }

    Font* Find(std::string_view name) const {
        const auto it =
            std::ranges::find(fonts, name, [](const auto& font) { return std::string_view(font->_name); });
        return it == fonts.end() ? nullptr : it->get();
    }

    const Font& Get(std::string_view name) {
        ReadList();
        Font* wanted = Find(name);
        if (wanted && wanted->Open()) return *wanted;
        // An empty name asks for the default font and is no mistake, so it passes without a
        // warning.
        if (!wanted && !name.empty() && std::ranges::find(unknown, name) == unknown.end()) {
            unknown.emplace_back(name);
            LogWarning("there is not a font named \"" + unknown.back() + "\"");
        }
        // Reached for an empty or unknown name and for a font whose file failed. The order of the
        // list decides.
        for (const auto& it : fonts) {
            if (it->Open()) return *it;
        }
        return blank;
    }

    static FontList& Instance() {
        static FontList list;
        return list;
    }
};

Font::Font(std::string name, std::string file, uint8_t number)
    : _name(std::move(name)),
      _file(std::move(file)),
      _number(number),
      _wordCache(std::make_unique<WordCache>()) {}

Font::~Font() = default;

const Font& Font::Get(std::string_view name) { return FontList::Instance().Get(name); }

const Font& Font::ByNumber(uint8_t number) {
    const FontList& list = FontList::Instance();
    // Does not open the font. Numbers out of glyphs belong to fonts that were opened for shaping.
    return number < list.fonts.size() ? *list.fonts[number] : list.blank;
}

/// Tries once; afterwards the answer is remembered.
bool Font::Open() {
    if (_face || _file.empty()) return _face != nullptr;
    // Emptying the name marks the attempt as made, so a failed font returns false from then on
    // without another warning.
    const std::string file = std::exchange(_file, {});
    auto face = std::make_unique<Face>();
    std::optional<std::string> bytes = ReadFontFile(file);
    if (bytes) {
        face->bytes = std::move(*bytes);
        FT_New_Memory_Face(Library(), reinterpret_cast<const FT_Byte*>(face->bytes.data()),
                           static_cast<FT_Long>(face->bytes.size()), 0, &face->outlines);
    }
    // The error code of FreeType is not needed, as a failure leaves the face null. Fonts with
    // nothing but bitmaps are refused too, because Draw works on outlines.
    if (!face->outlines || !FT_IS_SCALABLE(face->outlines)) {
        LogWarning("the font \"" + _name + "\" has no usable file \"" + file + "\"; using a fallback font");
        return false;
    }
    hb_blob_t* blob = hb_blob_create(face->bytes.data(), static_cast<unsigned>(face->bytes.size()),
                                     HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* tables = hb_face_create(blob, 0);
    face->shapes = hb_font_create(tables);
    hb_font_set_scale(face->shapes, static_cast<int>(EmUnits), static_cast<int>(EmUnits));
    // HarfBuzz counts references: the font keeps the face and the face keeps the blob, so these
    // calls give up just our own share.
    hb_face_destroy(tables);
    hb_blob_destroy(blob);

    // From font units to ems: with 1000 units, an ascender of 800 and a descender of -200 become
    // 0.8 and 0.2.
    const auto em = static_cast<float>(face->outlines->units_per_EM);
    _ascent = static_cast<float>(face->outlines->ascender) / em;
    _descent = static_cast<float>(-face->outlines->descender) / em;
    _lineHeight = static_cast<float>(face->outlines->height) / em;
    _face = std::move(face);
    return true;
}

bool Font::HasGlyph(char32_t character) const {
    hb_codepoint_t glyph = 0;
    // False for a font that is not open, which is why FallbackFor opens each one before asking.
    return _face && hb_font_get_nominal_glyph(_face->shapes, character, &glyph);
}

/// The first font that has the glyph, else this one, which draws its .notdef box.
const Font* Font::FallbackFor(char32_t character) const {
    if (HasGlyph(character)) return this;
    for (const auto& it : FontList::Instance().fonts) {
        if (it->Open() && it->HasGlyph(character)) return it.get();
    }
    return this;
}

const std::vector<Font::Glyph>& Font::Shape(std::u32string_view word) const {
    // Empties the whole cache at once, which is what ends the life of vectors returned earlier.
    // Adding a word alone would not move them.
    if (_wordCache->shaped.size() > MaxCachedWords) _wordCache->shaped.clear();
    const auto [entry, isNew] = _wordCache->shaped.try_emplace(std::u32string(word));
    // Without a face the empty result is kept as the answer.
    if (!isNew || !_face) return entry->second;
    for (size_t first = 0; first < word.size();) {
        const Font* font = FallbackFor(word[first]);
        // Neighbours with the same font are shaped together, so kerning works between them. If
        // only the third of four letters needs another font, the runs are 0 to 2, 2 to 3 and 3 to
        // 4.
        size_t end = first + 1;
        while (end < word.size() && FallbackFor(word[end]) == font) ++end;
        font->ShapeRun(word, first, end, entry->second);
        first = end;
    }
    return entry->second;
}

void Font::ShapeRun(std::u32string_view word, size_t first, size_t end, std::vector<Glyph>& glyphs) const {
    // Ligatures would join letters of different colours and letters with the caret between them.
    static const hb_feature_t plain[] = {{HB_TAG('l', 'i', 'g', 'a'), 0, 0, HB_FEATURE_GLOBAL_END},
                                         {HB_TAG('c', 'l', 'i', 'g'), 0, 0, HB_FEATURE_GLOBAL_END}};
    static hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_clear_contents(buffer);
    // HarfBuzz gets the whole word with the run marked in it. It sees the letters around the run,
    // and the clusters count from the start of the word.
    hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(word.data()), static_cast<int>(word.size()),
                        static_cast<unsigned>(first), static_cast<int>(end - first));
    hb_buffer_guess_segment_properties(buffer);
    // The guess picks the script, but for Arabic or Hebrew also right to left, which is overruled
    // here.
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    hb_shape(_face->shapes, buffer, plain, 2);

    unsigned count = 0;
    const hb_glyph_info_t* info = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* position = hb_buffer_get_glyph_positions(buffer, &count);
    for (unsigned i = 0; i < count; ++i) {
        // After shaping, codepoint holds the glyph index and no longer a character.
        glyphs.push_back({info[i].cluster, static_cast<uint16_t>(info[i].codepoint), _number,
                          static_cast<float>(position[i].x_advance) / EmUnits,
                          static_cast<float>(position[i].x_offset) / EmUnits,
                          static_cast<float>(position[i].y_offset) / EmUnits});
    }
}

Font::GlyphBitmap Font::Draw(uint16_t glyph, float pixels, float shift) const {
    GlyphBitmap result;
    if (!_face) return result;
    FT_Face face = _face->outlines;
    // Sizes are in 64ths of a point, and at 72 dpi a point is a pixel: 16 pixels become 1024. It
    // is set on each call because all sizes share the face.
    FT_Set_Char_Size(face, std::lround(pixels * 64), 0, 72, 72);
    // Unhinted outlines keep their proportions at each size, and an embedded bitmap could not be
    // shifted.
    if (FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return result;
    FT_Outline_Translate(&face->glyph->outline, std::lround(shift * 64), 0);
    if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL) != 0) return result;

    const FT_Bitmap& bitmap = face->glyph->bitmap;
    result.width = static_cast<int>(bitmap.width);
    result.height = static_cast<int>(bitmap.rows);
    result.left = face->glyph->bitmap_left;
    // FreeType measures up to the top edge: a top of 12 and a height of 15 put the bottom at -3,
    // below the baseline.
    result.bottom = face->glyph->bitmap_top - result.height;
    result.coverage.reserve(static_cast<size_t>(result.width * result.height));
    // FreeType stores the top row first, so the rows are copied backwards. The pitch may exceed
    // the width, and that padding is left out.
    for (int row = result.height - 1; row >= 0; --row) {
        const uint8_t* pixel = bitmap.buffer + row * bitmap.pitch;
        result.coverage.insert(result.coverage.end(), pixel, pixel + result.width);
    }
    return result;
}

void ReadField(const Fields& fields, const JsonValue& value, const Font*& font) {
    if (value.GetKind() != JsonValue::Kind::Text) return fields.Report("is not a font name");
    // An unknown name is not reported to the fields; Get logs it and supplies a fallback.
    font = &Font::Get(value.AsText());
}

}  // namespace platform
