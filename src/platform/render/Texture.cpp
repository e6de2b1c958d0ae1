/*
 * Creates GL textures, either blank or from a Bitmap, and loads them from image resources. Load
 * tries its cache, then reads the resource, decodes it to premultiplied pixels according to the
 * path's suffix and constructs the texture from them. The constructors and the upload methods bind
 * the texture through GlStateCache before they touch it. A trilinear texture made from a Bitmap
 * also gets its mipmaps here, computed on the CPU.
 */
#include "platform/render/Texture.h"

#include "platform/base/Log.h"
#include "platform/base/Math.h"
#include "platform/render/Svg.h"
#include "platform/resources/Resources.h"

#include <map>
#include <string>

#include <epoxy/gl.h>

namespace platform {
namespace {

struct GlFormat {
    GLint internalFormat;
    GLenum pixelFormat, type;
};

// The constructor and SetPixels both use this mapping, so uploads match the layout the storage was
// created with.
GlFormat ToGl(Texture::Format format) {
    switch (format) {
        case Texture::Format::Opaque:
            return {GL_RGB8, GL_RGB, GL_UNSIGNED_BYTE};
        case Texture::Format::Half:
            return {GL_RGBA16F, GL_RGBA, GL_HALF_FLOAT};
        case Texture::Format::Mask:
            return {GL_R8, GL_RED, GL_UNSIGNED_BYTE};
        default:
            return {GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE};
    }
}

/// Warns and returns nullopt on failure.
std::optional<Bitmap> ReadImage(std::string_view path, std::string_view bytes) {
    if (path.ends_with(".svg")) {
        const std::unique_ptr<Svg> svg = Svg::Read(std::string(path), bytes);
        if (!svg) return std::nullopt;
        // Draw already yields premultiplied alpha, so this path skips the Premultiply that PNG
        // pixels need.
        return svg->Draw(RoundToInt(svg->Size().x), RoundToInt(svg->Size().y));
    }
    std::optional<Bitmap> image = ReadPng(bytes);
    if (!image) LogWarning("the texture " + std::string(path) + " is no PNG image");
    if (image) Premultiply(*image);
    return image;
}

/// A 2 x 2 box filter.
Bitmap HalfSize(const Bitmap& image) {
    // Sides are halved rounding down but stay at least 1, the sizes GL requires of mip levels. A 5
    // x 1 image becomes 2 x 1, and its last column is not sampled.
    Bitmap half(std::max(image.width / 2, 1), std::max(image.height / 2, 1));
    // On a side of one pixel the step is 0, so that pixel is counted twice instead of reading past
    // the end.
    const int right = image.width > 1 ? 4 : 0, up = image.height > 1 ? image.width * 4 : 0;  // in bytes
    for (int y = 0; y < half.height; ++y) {
        for (int x = 0; x < half.width; ++x) {
            const uint8_t* from = image.At(x * 2, y * 2);
            // Adding 2 rounds to nearest: 10, 11, 11 and 11 sum to 43 and give 11, where plain
            // division would give 10.
            for (int i = 0; i < 4; ++i)
                half.At(x, y)[i] =
                    uint8_t((from[i] + from[i + right] + from[i + up] + from[i + up + right] + 2) / 4);
        }
    }
    return half;
}

}  // namespace

Texture::Texture(int width, int height, Filter filter, Wrap wrap, Format format)
    : _texture(GlObject::Kind::Texture), _width(width), _height(height), _format(format) {
    GlStateCache::BindTexture(0, Name());
    const GlFormat driver = ToGl(format);
    const DriverTimer timed;
    glTexImage2D(GL_TEXTURE_2D, 0, driver.internalFormat, width, height, 0, driver.pixelFormat, driver.type,
                 nullptr);
    // Magnification has no mipmap modes, so Trilinear magnifies like Bilinear.
    const GLint near = filter == Filter::Point ? GL_NEAREST : GL_LINEAR;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, near);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                    filter == Filter::Trilinear ? GL_LINEAR_MIPMAP_LINEAR : near);
    const GLint edge = wrap == Wrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
    // Copies red to the other channels: a byte of 255 samples as opaque white, and 0 as fully
    // transparent.
    if (format == Format::Mask) {
        for (const GLenum channel : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A}) {
            glTexParameteri(GL_TEXTURE_2D, channel, GL_RED);
        }
    }
}

Texture::Texture(const Bitmap& image, Filter filter, Wrap wrap)
    : Texture(image.width, image.height, filter, wrap) {
    SetPixels(0, 0, image.width, image.height, image.pixels.data());
    // With a mipmap filter, GL treats a texture that lacks levels as incomplete, so the whole
    // chain has to be uploaded.
    if (filter == Filter::Trilinear) UploadMipmaps(image);
}

std::shared_ptr<Texture> Texture::Load(std::string_view path, Filter filter) {
    // Weak pointers let a texture die with its last user. The filter is part of the key because it
    // is set on the texture itself, so one path with two filters gives two textures. A failed load
    // leaves an empty entry, and the next call tries again.
    static std::map<std::pair<std::string, Filter>, std::weak_ptr<Texture>> loaded;
    std::weak_ptr<Texture>& cached = loaded[{std::string(path), filter}];
    if (auto texture = cached.lock()) return texture;
    const std::optional<std::string> file = Resources::Text(path);
    if (!file) return nullptr;
    const std::optional<Bitmap> image = ReadImage(path, *file);
    if (!image) return nullptr;
    auto texture = std::make_shared<Texture>(*image, filter, Wrap::Repeat);
    cached = texture;
    return texture;
}

const std::shared_ptr<Texture>& Texture::White() {
    static std::shared_ptr<Texture> white;
    static int context = 0;
    // GL names belong to their context, so a new context needs a new texture.
    if (context != GlStateCache::ContextId()) {
        context = GlStateCache::ContextId();
        Bitmap pixel(1, 1);
        pixel.pixels.assign(4, 255);
        white = std::make_shared<Texture>(pixel);
    }
    return white;
}

void Texture::SetPixels(int x, int y, int width, int height, const uint8_t* pixels) {
    const DriverTimer timed;
    GlStateCache::BindTexture(0, Name());
    const GlFormat driver = ToGl(_format);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, driver.pixelFormat, driver.type, pixels);
}

/// Not glGenerateMipmap: a software driver compiles shaders for it, which takes longer than generating a
/// location.
void Texture::UploadMipmaps(const Bitmap& image) {
    GlStateCache::BindTexture(0, Name());
    Bitmap mip;
    int level = 0;
    // Each level is made from the one before, down to 1 x 1: an 8 x 2 image yields 4 x 1, 2 x 1
    // and 1 x 1. HalfSize returns a new Bitmap, so mip can be both its source and its target.
    for (const Bitmap* larger = &image; larger->width > 1 || larger->height > 1; larger = &mip) {
        mip = HalfSize(*larger);
        glTexImage2D(GL_TEXTURE_2D, ++level, GL_RGBA8, mip.width, mip.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                     mip.pixels.data());
    }
}

void Premultiply(Bitmap& image) {
    // Adding 127 rounds to nearest: colour 100 with alpha 129 gives 13027 / 255 = 51. Alpha 255
    // leaves colours unchanged. Alpha itself is kept, so a second call on the same image would
    // darken it again.
    for (size_t i = 0; i < image.pixels.size(); i += 4) {
        uint8_t* pixel = &image.pixels[i];
        for (int channel = 0; channel < 3; ++channel)
            pixel[channel] = uint8_t((pixel[channel] * pixel[3] + 127) / 255);
    }
}

}  // namespace platform
