/*
 * Loads SVG sprites by path, keeps them for the run and rasterises them on request. Get answers
 * from a cache that also remembers failures; on a miss, Open reads the file, parses it and takes
 * the nine-slice border from the raw text. ReadField fills a template field through the same
 * cache.
 */
#include "platform/ui/sprites/Sprite.h"

#include "platform/json/Json.h"
#include "platform/render/Svg.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Fields.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <optional>
#include <sstream>

namespace platform {
namespace {

std::string FileOf(std::string_view path) { return "sprites/" + std::string(path) + ".svg"; }

/// One number for all sides, or left, bottom, right and top.
Sprite::Border ReadBorder(std::string_view source) {
    constexpr std::string_view name = "data-border=\"";
    const size_t start = source.find(name);
    if (start == source.npos) return {};
    // The numbers have to fit into the 64 characters after the opening quote, which spares a copy
    // of the whole file.
    std::istringstream numbers(std::string(source.substr(start + name.size(), 64)));
    Sprite::Border border;
    if (!(numbers >> border.left)) return {};
    // "1 2 3 4" fills all four sides. "12" stops at the closing quote and falls through to 12 on
    // each side, as do two or three numbers with the first of them.
    if (numbers >> border.bottom >> border.right >> border.top) return border;
    return {border.left, border.left, border.left, border.left};
}

}  // namespace

Sprite::~Sprite() = default;

// Open gives no sprite without an Svg, so the pointer is set here.
Vector2 Sprite::NativeSize() const { return _svg->Size(); }

const Sprite* Sprite::Get(std::string_view path) {
    static std::map<std::string, std::unique_ptr<Sprite>, std::less<>> sprites;
    static std::filesystem::path root;
    static uint32_t opened = 0;
    if (path.empty()) return nullptr;
    if (root.native() != Resources::Root().native()) {  // what was missing may be there now
        // Only the failures are dropped. Loaded sprites stay, because callers hold plain pointers
        // to them.
        std::erase_if(sprites, [](const auto& it) { return !it.second; });
        root = Resources::Root();
    }
    const auto known = sprites.find(path);
    if (known != sprites.end()) return known->second.get();

    // The entry exists before the file is opened, so a failure leaves null behind and the next
    // call neither reads nor warns again.
    std::unique_ptr<Sprite>& sprite = sprites[std::string(path)];
    sprite = Open(std::string(path));
    // Numbers start at 1 and failures use none up.
    if (sprite) sprite->_number = ++opened;
    return sprite.get();
}

std::unique_ptr<Sprite> Sprite::Open(const std::string& path) {
    const std::optional<std::string> source = Resources::Text(FileOf(path));
    std::unique_ptr<Svg> svg = source ? Svg::Read(FileOf(path), *source) : nullptr;
    if (!svg) return nullptr;
    // The constructor is private, out of reach for make_unique.
    std::unique_ptr<Sprite> sprite(new Sprite);
    sprite->_path = path;
    sprite->_svg = std::move(svg);
    sprite->_border = ReadBorder(*source);
    return sprite;
}

std::vector<std::string> Sprite::PathsIn(std::string_view atlas) {
    std::vector<std::string> paths;
    const auto folder = Resources::Locate("sprites/" + std::string(atlas));
    std::error_code error;
    if (!folder) return paths;
    // A folder that cannot be opened yields no paths instead of an exception. Subfolders are not
    // searched.
    for (const auto& it : std::filesystem::directory_iterator(*folder, error)) {
        if (it.path().extension() == ".svg")
            paths.push_back(std::string(atlas) + "/" + it.path().stem().string());
    }
    // The file system lists files in no particular order.
    std::ranges::sort(paths);
    return paths;
}

std::vector<uint8_t> Sprite::Draw(int width, int height) const { return _svg->Draw(width, height).pixels; }

void ReadField(const Fields& fields, const JsonValue& value, const Sprite*& sprite) {
    // Leaves the field as it was.
    if (value.GetKind() != JsonValue::Kind::Text) return fields.Report("is not a sprite path");
    sprite = Sprite::Get(value.AsText());
    // An empty path is a valid way to ask for no sprite.
    if (!sprite && !value.AsText().empty()) fields.Report("names a sprite that cannot be drawn");
}

}  // namespace platform
