#pragma once

#include "platform/base/Vector.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class Fields;
class JsonValue;
class Svg;

/// A UI image, kept as SVG and rasterised at its size on the screen. "atlas/name" is
/// `content/sprites/atlas/name.svg`. Loaded on first use and cached for the whole run. Main thread only.
class Sprite {
 public:
    /// The nine-slice border, from the SVG root's `data-border="12"` or `data-border="left bottom right
    /// top"`.
    struct Border {
        float left = 0, bottom = 0, right = 0, top = 0;
        bool IsEmpty() const { return left + bottom + right + top == 0; }
    };

    /// Null, with one warning, when the file is missing or broken.
    static const Sprite* Get(std::string_view path);
    /// The paths of all sprites in an atlas, sorted.
    static std::vector<std::string> PathsIn(std::string_view atlas);

    ~Sprite();

    const std::string& Path() const { return _path; }
    /// In canvas units.
    Vector2 NativeSize() const;
    const Border& NineSlice() const { return _border; }
    /// A unique id.
    uint32_t Number() const { return _number; }

    /// Rasterises it: premultiplied RGBA, bottom row first.
    std::vector<uint8_t> Draw(int width, int height) const;

 private:
    Sprite() = default;
    static std::unique_ptr<Sprite> Open(const std::string& path);

    std::string _path;
    std::unique_ptr<Svg> _svg;
    Border _border;
    uint32_t _number = 0;
};

/// A sprite by its path in a template file.
void ReadField(const Fields& fields, const JsonValue& value, const Sprite*& sprite);

}  // namespace platform
