/*
 * Parses SVG text with librsvg and rasterises it through cairo into a Bitmap. Read hands out an
 * object only after the parse succeeded and both sides of the size are positive, which Draw relies
 * on when it divides by them. Draw lets cairo write straight into the bitmap's memory and then
 * rearranges rows and channels in place.
 */
#include "platform/render/Svg.h"

#include "platform/base/Log.h"

#include <algorithm>

#include <librsvg/rsvg.h>

namespace platform {
namespace {

/// The message on one line; frees the error.
std::string Reason(GError* error) {
    std::string text = error ? error->message : "no reason given";
    g_clear_error(&error);
    std::ranges::replace(text, '\n', ' ');
    return text;
}

void Warn(const std::string& file, const std::string& problem) {
    LogWarning("the SVG \"" + file + "\" cannot be drawn: " + problem);
}

}  // namespace

// Owns one reference to the librsvg object. It is complete only in this file, which is why the
// destructor of Svg is defined below it.
struct Svg::Handle {
    RsvgHandle* library;
    ~Handle() { g_object_unref(library); }
};

Svg::~Svg() = default;

std::unique_ptr<Svg> Svg::Read(std::string file, std::string_view text) {
    GError* error = nullptr;
    RsvgHandle* library =
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error);
    if (!library) {
        Warn(file, Reason(error));
        return nullptr;
    }
    std::unique_ptr<Svg> svg(new Svg);
    // From here the Svg owns the library object, so the early return below releases it too.
    svg->_handle.reset(new Handle{library});
    double width = 0, height = 0;
    if (!rsvg_handle_get_intrinsic_size_in_pixels(library, &width, &height) || width <= 0 || height <= 0) {
        Warn(file, "its width and height are missing");
        return nullptr;
    }
    svg->_file = std::move(file);
    svg->_size = {static_cast<float>(width), static_cast<float>(height)};
    return svg;
}

Bitmap Svg::Draw(int width, int height) const {
    Bitmap image(width, height);
    if (image.pixels.empty()) return image;
    cairo_surface_t* surface = cairo_image_surface_create_for_data(image.pixels.data(), CAIRO_FORMAT_ARGB32,
                                                                   width, height, width * 4);
    cairo_t* context = cairo_create(surface);
    // Drawing happens in document units and the scale maps them to pixels: a 20 x 10 document
    // drawn at 40 x 40 is scaled by 2 and by 4.
    cairo_scale(context, width / static_cast<double>(_size.x), height / static_cast<double>(_size.y));
    const RsvgRectangle area{0, 0, static_cast<double>(_size.x), static_cast<double>(_size.y)};
    GError* error = nullptr;
    if (!rsvg_handle_render_document(_handle->library, context, &area, &error)) Warn(_file, Reason(error));
    cairo_destroy(context);
    // Finishing ends cairo's use of the pixel memory, so it must precede the edits below.
    cairo_surface_finish(surface);
    cairo_surface_destroy(surface);
    // Cairo's rows run top-down, in BGRA order.
    const auto row = static_cast<ptrdiff_t>(width) * 4;
    // Swaps rows from both ends inwards. With three rows, 0 and 2 change places, then both
    // iterators meet at row 1 and the loop stops.
    for (auto low = image.pixels.begin(), high = image.pixels.end() - row; low < high;
         low += row, high -= row) {
        std::swap_ranges(low, low + row, high);
    }
    for (size_t i = 0; i < image.pixels.size(); i += 4) std::swap(image.pixels[i], image.pixels[i + 2]);
    return image;
}

}  // namespace platform
