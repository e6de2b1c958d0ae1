#include "platform/ui/sprites/Sprite.h"

#include "platform/base/Log.h"
#include "platform/json/Json.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Fields.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <optional>
#include <sstream>

#include <librsvg/rsvg.h>

namespace platform {
namespace {

std::string FileOf(std::string_view path) { return "sprites/" + std::string(path) + ".svg"; }

/// One number for all sides, or left, bottom, right and top.
Sprite::Border ReadBorder(std::string_view source) {
    constexpr std::string_view name = "data-border=\"";
    const size_t start = source.find(name);
    if (start == source.npos) return {};
    std::istringstream numbers(std::string(source.substr(start + name.size(), 64)));
    Sprite::Border border;
    if (!(numbers >> border.left)) return {};
    if (numbers >> border.bottom >> border.right >> border.top) return border;
    return {border.left, border.left, border.left, border.left};
}

/// In one line; frees the error.
std::string Reason(GError* error) {
    std::string text = error ? error->message : "no reason given";
    g_clear_error(&error);
    std::ranges::replace(text, '\n', ' ');
    return text;
}

}  // namespace

struct Sprite::Drawing {
    RsvgHandle* handle;
    ~Drawing() { g_object_unref(handle); }
};

Sprite::~Sprite() = default;

const Sprite* Sprite::Get(std::string_view path) {
    static std::map<std::string, std::unique_ptr<Sprite>, std::less<>> sprites;
    static std::filesystem::path root;
    static uint32_t opened = 0;
    if (path.empty()) return nullptr;
    if (root.native() != Resources::Root().native()) {  // what was missing may be there now
        std::erase_if(sprites, [](const auto& it) { return !it.second; });
        root = Resources::Root();
    }
    const auto known = sprites.find(path);
    if (known != sprites.end()) return known->second.get();

    std::string problem;
    std::unique_ptr<Sprite>& sprite = sprites[std::string(path)];
    sprite = Open(std::string(path), problem);
    if (sprite) {
        sprite->_number = ++opened;
    } else if (!problem.empty()) {
        LogWarning("the sprite \"" + FileOf(path) + "\" cannot be drawn: " + problem);
    }
    return sprite.get();
}

std::unique_ptr<Sprite> Sprite::Open(const std::string& path, std::string& problem) {
    const std::optional<std::string> source = Resources::Text(FileOf(path));
    if (!source) return nullptr;
    GError* error = nullptr;
    RsvgHandle* handle =
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(source->data()), source->size(), &error);
    if (!handle) {
        problem = Reason(error);
        return nullptr;
    }
    std::unique_ptr<Sprite> sprite(new Sprite);
    sprite->_drawing.reset(new Drawing{handle});
    double width = 0, height = 0;
    if (!rsvg_handle_get_intrinsic_size_in_pixels(handle, &width, &height) || width <= 0 || height <= 0) {
        problem = "its width and height are missing";
        return nullptr;
    }
    sprite->_path = path;
    sprite->_size = {static_cast<float>(width), static_cast<float>(height)};
    sprite->_border = ReadBorder(*source);
    return sprite;
}

std::vector<std::string> Sprite::PathsIn(std::string_view atlas) {
    std::vector<std::string> paths;
    const auto folder = Resources::Locate("sprites/" + std::string(atlas));
    std::error_code error;
    if (!folder) return paths;
    for (const auto& it : std::filesystem::directory_iterator(*folder, error)) {
        if (it.path().extension() == ".svg")
            paths.push_back(std::string(atlas) + "/" + it.path().stem().string());
    }
    std::ranges::sort(paths);
    return paths;
}

std::vector<uint8_t> Sprite::Draw(int width, int height) const {
    std::vector<uint8_t> pixels(static_cast<size_t>(width) * static_cast<size_t>(height) * 4);
    if (pixels.empty()) return pixels;
    cairo_surface_t* surface =
        cairo_image_surface_create_for_data(pixels.data(), CAIRO_FORMAT_ARGB32, width, height, width * 4);
    cairo_t* context = cairo_create(surface);
    cairo_scale(context, width / static_cast<double>(_size.x), height / static_cast<double>(_size.y));
    const RsvgRectangle area{0, 0, static_cast<double>(_size.x), static_cast<double>(_size.y)};
    GError* error = nullptr;
    if (!rsvg_handle_render_document(_drawing->handle, context, &area, &error)) {
        LogWarning("the sprite \"" + FileOf(_path) + "\" was not drawn: " + Reason(error));
    }
    cairo_destroy(context);
    cairo_surface_finish(surface);
    cairo_surface_destroy(surface);
    // Cairo begins with the highest row, and with blue.
    const auto row = static_cast<ptrdiff_t>(width) * 4;
    for (auto low = pixels.begin(), high = pixels.end() - row; low < high; low += row, high -= row) {
        std::swap_ranges(low, low + row, high);
    }
    for (size_t i = 0; i < pixels.size(); i += 4) std::swap(pixels[i], pixels[i + 2]);
    return pixels;
}

void ReadField(const Fields& fields, const JsonValue& value, const Sprite*& sprite) {
    if (value.GetKind() != JsonValue::Kind::Text) return fields.Report("is no sprite path");
    sprite = Sprite::Get(value.AsText());
    if (!sprite && !value.AsText().empty()) fields.Report("names a sprite that cannot be drawn");
}

}  // namespace platform
