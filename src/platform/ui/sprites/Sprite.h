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

/// A picture of the interface, kept as SVG and drawn at the size in which it is seen. "atlas/name" is the
/// file `content/sprites/atlas/name.svg`. Sprites are opened when first asked for and stay for the whole run.
/// Main thread only.
class Sprite {
 public:
    /// The parts at the edges that keep their size when a sprite is stretched. The root of the file gives
    /// them as `data-border="12"`, or one by one: `data-border="left bottom right top"`.
    struct Border {
        float left = 0, bottom = 0, right = 0, top = 0;
        bool IsEmpty() const { return left + bottom + right + top == 0; }
    };

    /// None, after one warning that names the file, when it is missing or broken.
    static const Sprite* Get(std::string_view path);
    /// The paths of all sprites in an atlas, sorted.
    static std::vector<std::string> PathsIn(std::string_view atlas);

    ~Sprite();

    const std::string& Path() const { return _path; }
    /// In units of the interface.
    Vector2 NativeSize() const;
    const Border& NineSlice() const { return _border; }
    /// Every sprite has its own.
    uint32_t Number() const { return _number; }

    /// The whole picture stretched to a size in pixels: red, green, blue, opacity; colours multiplied by
    /// their opacity; the lowest row first.
    std::vector<uint8_t> Draw(int width, int height) const;

 private:
    Sprite() = default;
    static std::unique_ptr<Sprite> Open(const std::string& path);

    std::string _path;
    std::unique_ptr<Svg> _drawing;
    Border _border;
    uint32_t _number = 0;
};

/// A sprite by its path in a template file.
void ReadField(const Fields& fields, const JsonValue& value, const Sprite*& sprite);

}  // namespace platform
