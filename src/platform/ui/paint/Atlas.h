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

/// The one texture from which canvases paint: glyphs, sprites and rounded corners, each at the size in which
/// it is seen. Since all stand in one place, their order on the screen costs no extra draw calls. Whatever is
/// missing is drawn when it is asked for; once the texture is full, it begins anew and the canvases paint
/// again.
class Atlas {
 public:
    static Atlas& Instance();

    /// Pixels of the texture, from its lower left corner.
    struct Region {
        uint16_t x = 0, y = 0, width = 0, height = 0;
        int16_t left = 0, bottom = 0;  ///< of a glyph: from the pen to the lower left corner
        Sprite::Border edges;          ///< of what can be stretched
        bool hasFlatCenter = false;    ///< between the edges there is only one colour
        Color center;
    };
    // Valid until MakeRoom.
    const Region& GetGlyph(uint8_t font, uint16_t glyph, int quarterPixels, int quarterShift);
    const Region& GetSprite(const Sprite& sprite, int width, int height);
    /// White, with corners of that radius around a middle of two pixels.
    const Region& GetDisc(int radius);

    int Size() const { return _size; }
    /// Changes when places given out before mean nothing any more.
    int Generation() const { return _generation; }
    /// Something found no place. The next painting begins the atlas anew.
    bool IsFull() const { return _full; }
    /// To be called before painting, never meanwhile.
    void ResetIfFull();
    /// Brings what was drawn since the last time to the graphics card.
    const std::shared_ptr<Texture>& Upload();

    explicit Atlas(int size, int maxSize) : _size(size), _maxSize(maxSize) {}

 private:
    struct Shelf {
        int y, height, used;
    };
    struct PendingUpload {
        Region region;
        std::vector<uint8_t> pixels;  // with an empty pixel on every side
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
};

}  // namespace platform
