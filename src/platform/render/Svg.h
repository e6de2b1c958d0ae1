#pragma once

#include "platform/base/Vector.h"
#include "platform/render/Bitmap.h"

#include <memory>
#include <string>
#include <string_view>

namespace platform {

/// A picture that is written as text, and drawn at whatever size it is needed in.
class Svg {
 public:
    /// None, after one warning that names the file, when the text is no picture with a size.
    static std::unique_ptr<Svg> Read(std::string file, std::string_view text);
    ~Svg();

    /// That the picture asks for, in pixels.
    Vector2 Size() const { return _size; }
    /// Stretched to a size, with colours multiplied by their opacity.
    Bitmap Draw(int width, int height) const;

 private:
    struct Handle;
    Svg() = default;

    std::string _file;
    std::unique_ptr<Handle> _handle;
    Vector2 _size{0, 0};
};

}  // namespace platform
