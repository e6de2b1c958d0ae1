#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string_view>
#include <vector>

namespace platform {

/// Pixels in memory, four bytes each: red, green, blue, opacity. Row 0 is the lowest, as everywhere in
/// drawing: texture coordinates, screen positions and render textures all count from the lower left corner.
struct Bitmap {
    int width = 0;
    int height = 0;
    std::vector<uint8_t> pixels;

    Bitmap() = default;
    Bitmap(int imageWidth, int imageHeight)
        : width(imageWidth), height(imageHeight), pixels(size_t(imageWidth) * imageHeight * 4) {}

    uint8_t* At(int x, int y) { return &pixels[(size_t(y) * width + x) * 4]; }
    const uint8_t* At(int x, int y) const { return &pixels[(size_t(y) * width + x) * 4]; }
};

/// None when the bytes are no PNG image.
std::optional<Bitmap> ReadPng(std::string_view bytes);
/// Raises an error that names the file when it cannot be written.
void WritePng(const Bitmap& image, const std::filesystem::path& file);

}  // namespace platform
