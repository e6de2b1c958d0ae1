#pragma once

#include "platform/base/Vector.h"
#include "platform/ui/sprites/Sprite.h"

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

namespace platform {

class Font;
class Texture;

/// The dynamic texture atlas of the UI: glyphs, sprites and rounded corners, rasterised on demand at their
/// size on the screen. One texture lets them batch in any order. When it is full it is cleared, and every
/// canvas rebuilds.
class Atlas {
 public:
    /// Pixels; a larger sprite gets a texture of its own.
    static constexpr int MaxSharedArea = 768 * 768;

    static Atlas& Instance();

    /// In texels, from the lower left corner.
    struct Region {
        uint16_t x = 0, y = 0, width = 0, height = 0;
        int16_t left = 0, bottom = 0;  ///< a glyph's bearing
        Sprite::Border edges;          ///< nine-slice border
        bool hasFlatCenter = false;    ///< the centre slice is one solid colour
        Color center;
    };
    // Valid until ResetIfFull.
    const Region& GetGlyph(uint8_t font, uint16_t glyph, int quarterPixels, int quarterShift);
    const Region& GetSprite(const Sprite& sprite, int width, int height);
    /// A sprite too large for the atlas, such as a backdrop, as a texture of its own; null for any other.
    /// Only its latest size is kept.
    std::shared_ptr<Texture> FindOwnTexture(const Sprite& sprite, int width, int height);
    /// A white nine-slice with that corner radius.
    const Region& GetDisc(int radius);

    int Size() const { return _size; }
    /// Changes when earlier regions become invalid.
    int Generation() const { return _generation; }
    /// An allocation failed; the next rebuild resets the atlas.
    bool IsFull() const { return _full; }
    /// Call before a rebuild, never during one.
    void ResetIfFull();
    /// Uploads the new regions to the GPU.
    const std::shared_ptr<Texture>& Upload();

    explicit Atlas(int size, int maxSize) : _size(size), _maxSize(maxSize) {}

 private:
    struct Shelf {
        int y, height, used;
    };
    struct PendingUpload {
        Region region;
        std::vector<uint8_t> pixels;  // with one pixel of padding
    };

    template <class Draw>
    const Region& Get(uint64_t key, Draw draw);
    bool Allocate(Region& region);
    void Add(Region& region, const uint8_t* pixels);

    int _size;
    int _maxSize;
    int _generation = 0;
    bool _full = false;
    std::vector<Shelf> _shelves;
    std::unordered_map<uint64_t, Region> _regions;
    std::vector<PendingUpload> _pendingUploads;
    std::shared_ptr<Texture> _texture;
    std::unordered_map<uint32_t, std::shared_ptr<Texture>> _ownTextures;  // by sprite
};

}  // namespace platform
