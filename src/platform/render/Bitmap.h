#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string_view>
#include <vector>

namespace platform {

/// RGBA8 pixels in memory. Row 0 is the bottom row: texture coordinates, screen positions and render textures
/// all have their origin at the lower left.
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

/// Nullopt if the bytes are not a PNG image.
std::optional<Bitmap> ReadPng(std::string_view bytes);
/// Throws with the file name and the reason on failure.
void WritePng(const Bitmap& image, const std::filesystem::path& file);

}  // namespace platform
