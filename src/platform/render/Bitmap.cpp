/*
 * Reads and writes PNG images as RGBA bitmaps with libpng's simplified interface, turning the rows
 * over on the way. Bad input comes back as nullopt, a failed write as an exception.
 */
#include "platform/render/Bitmap.h"

#include <stdexcept>

#include <png.h>

namespace platform {
namespace {

/// PNG rows run top-down; a negative stride makes libpng flip them.
int FlippedStride(const Bitmap& image) { return -image.width * 4; }

}  // namespace

std::optional<Bitmap> ReadPng(std::string_view bytes) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&png, bytes.data(), bytes.size())) return std::nullopt;
    // Beginning the read filled in the file's own format; replacing it makes libpng convert to
    // four bytes a pixel, the size that Bitmap allocates.
    png.format = PNG_FORMAT_RGBA;
    Bitmap image(int(png.width), int(png.height));
    if (!png_image_finish_read(&png, nullptr, image.pixels.data(), FlippedStride(image), nullptr))
        return std::nullopt;
    return image;
}

void WritePng(const Bitmap& image, const std::filesystem::path& file) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = png_uint_32(image.width);
    png.height = png_uint_32(image.height);
    png.format = PNG_FORMAT_RGBA;
    std::error_code error;
    std::filesystem::create_directories(file.parent_path(),
                                        error);  // a failure shows when writing
    if (!png_image_write_to_file(&png, file.c_str(), 0, image.pixels.data(), FlippedStride(image), nullptr)) {
        throw std::runtime_error("cannot write the image " + file.string() + ": " + png.message);
    }
}

}  // namespace platform
