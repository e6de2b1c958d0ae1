#pragma once

#include "platform/base/Vector.h"
#include "platform/render/Bitmap.h"
#include "platform/render/GlStateCache.h"

#include <memory>
#include <string_view>

namespace platform {

/// A GL texture, shared by pointer.
///
/// Textures and shader output have premultiplied alpha. `Color` values do not; shaders premultiply them.
class Texture {
 public:
    enum class Filter { Point, Bilinear, Trilinear };  ///< Trilinear uses mipmaps
    enum class Wrap { Clamp, Repeat };
    /// RGBA8; RGB8; RGBA16F; R8, sampled as premultiplied white.
    enum class Format { Color, Opaque, Half, Mask };

    /// Uninitialised; fill it with SetPixels.
    Texture(int width, int height, Filter filter = Filter::Bilinear, Wrap wrap = Wrap::Clamp,
            Format format = Format::Color);
    /// The pixels must be premultiplied.
    explicit Texture(const Bitmap& image, Filter filter = Filter::Bilinear, Wrap wrap = Wrap::Clamp);
    virtual ~Texture() = default;

    /// Loads an SVG or PNG resource with repeat wrapping, cached while in use. A missing file warns and
    /// returns null.
    static std::shared_ptr<Texture> Load(std::string_view path, Filter filter = Filter::Trilinear);
    /// The 1 x 1 fallback for unset samplers.
    static const std::shared_ptr<Texture>& White();

    int Width() const { return _width; }
    int Height() const { return _height; }
    /// Uploads a region, bottom row first.
    void SetPixels(int x, int y, int width, int height, const uint8_t* pixels);

    unsigned Name() const { return _texture.Name(); }

 private:
    void UploadMipmaps(const Bitmap& image);

    GlObject _texture;
    int _width;
    int _height;
    Format _format;
};

using TexturePtr = std::shared_ptr<Texture>;

/// Converts straight alpha to premultiplied alpha.
void Premultiply(Bitmap& image);

}  // namespace platform
