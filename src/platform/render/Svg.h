#pragma once

#include "platform/base/Vector.h"
#include "platform/render/Bitmap.h"

#include <memory>
#include <string>
#include <string_view>

namespace platform {

/// An SVG document, rasterised with librsvg at any size.
class Svg {
 public:
    /// Warns and returns null if the text is not an SVG with a size.
    static std::unique_ptr<Svg> Read(std::string file, std::string_view text);
    ~Svg();

    /// Intrinsic size in pixels.
    Vector2 Size() const { return _size; }
    /// Rasterises it stretched to a size, with premultiplied alpha.
    Bitmap Draw(int width, int height) const;

 private:
    struct Handle;
    Svg() = default;

    std::string _file;
    std::unique_ptr<Handle> _handle;
    Vector2 _size{0, 0};
};

}  // namespace platform
