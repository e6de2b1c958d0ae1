#pragma once

#include "platform/base/Vector.h"
#include "platform/render/Bitmap.h"
#include "platform/render/GlStateCache.h"

#include <memory>
#include <string_view>

namespace platform {

/// A picture on the graphics card. Everybody who shows it shares it; the last one to let go frees it.
///
/// One rule for opacity: textures hold colours that are already multiplied by their opacity, and so is every
/// pixel that a shader writes. `Color` values are plain; a shader multiplies them itself.
class Texture {
 public:
    enum class Filter { Point, Bilinear, Trilinear };  ///< the last one makes smaller copies for the distance
    enum class Wrap { Clamp, Repeat };
    /// RGBA8; RGB8; RGBA16F; R8, sampled as premultiplied white.
    enum class Format { Color, Opaque, Half, Mask };

    /// An empty one, to be filled piece by piece.
    Texture(int width, int height, Filter filter = Filter::Bilinear, Wrap wrap = Wrap::Clamp,
            Format format = Format::Color);
    /// Takes the pixels as they are: see the rule above.
    explicit Texture(const Bitmap& image, Filter filter = Filter::Bilinear, Wrap wrap = Wrap::Clamp);
    virtual ~Texture() = default;

    /// The picture of that resource path, "textures/ground/moss.svg" or a PNG file, made once and kept while
    /// somebody uses it. It repeats itself. A missing one gives none and a warning.
    static std::shared_ptr<Texture> Load(std::string_view path);
    /// One white pixel: what a shader sees where a material has no texture.
    static const std::shared_ptr<Texture>& White();

    int Width() const { return _width; }
    int Height() const { return _height; }
    /// Writes a part. The first row of `pixels` is the lowest.
    void SetPixels(int x, int y, int width, int height, const uint8_t* pixels);
    /// To be called after the last SetPixels of a trilinear texture.
    void GenerateMipmaps();

    unsigned Name() const { return _texture.Name(); }

 private:
    GlObject _texture;
    int _width;
    int _height;
    Format _format;
};

using TexturePtr = std::shared_ptr<Texture>;

/// Multiplies the colours by their opacity, as every texture wants them.
void Premultiply(Bitmap& image);

}  // namespace platform
