/*
 * Rasterises glyphs, sprites and discs on first use, caches them by a 64-bit key and packs them
 * into one texture. A miss runs the drawing callback, reserves a place on a shelf and queues the
 * pixels, which reach the GPU at the next Upload. When space runs out, the atlas only marks itself
 * full; ResetIfFull later clears cache, shelves and queue together and raises the generation, by
 * which meshes notice that their coordinates are outdated. Very large sprites bypass all this with
 * textures of their own, which survive a reset.
 */
#include "platform/ui/paint/Atlas.h"

#include "platform/render/Texture.h"
#include "platform/render/Window.h"
#include "platform/ui/text/Font.h"

#include <algorithm>
#include <cmath>
#include <cstring>

namespace platform {
namespace {

// The kind of a key, in its two highest bits.
constexpr uint64_t GlyphKey = 1ull << 62, SpriteKey = 2ull << 62, ShapeKey = 3ull << 62;

constexpr int MaxSpriteSize = 2048;

// Compares the pixels between the borders with the first one and leaves the region unmarked at the
// first difference. The borders must already be set.
void FindFlatCenter(Atlas::Region& region, const std::vector<uint8_t>& pixels) {
    const auto left = static_cast<size_t>(region.edges.left),
               bottom = static_cast<size_t>(region.edges.bottom);
    const auto right = region.width - static_cast<size_t>(region.edges.right);
    const auto top = region.height - static_cast<size_t>(region.edges.top);
    // Borders that meet leave no centre to test.
    if (left >= right || bottom >= top) return;
    const auto at = [&](size_t x, size_t y) { return &pixels[(y * region.width + x) * 4]; };
    const uint8_t* first = at(left, bottom);
    for (size_t y = bottom; y < top; ++y) {
        for (size_t x = left; x < right; ++x) {
            if (std::memcmp(at(x, y), first, 4) != 0) return;
        }
    }
    region.hasFlatCenter = true;
    // The pixels hold colours multiplied by alpha, so the plain colour needs a division: 64 at
    // alpha 128 gives 0.5. The lower limit avoids dividing by zero for a transparent centre.
    const float opacity = std::max(first[3] / 255.0f, 1 / 255.0f);
    const auto plain = [&](uint8_t value) { return value / 255.0f / opacity; };
    region.center = {plain(first[0]), plain(first[1]), plain(first[2]), first[3] / 255.0f};
}

}  // namespace

Atlas& Atlas::Instance() {
    static Atlas atlas(2048, 4096);
    return atlas;
}

/// On a cache miss `draw` sets the region's size and returns its pixels.
template <class Draw>
const Atlas::Region& Atlas::Get(uint64_t key, Draw draw) {
    // `draw` must not request another region, since an insertion could rehash the map and
    // invalidate `known`. An empty picture, such as a blank glyph, is cached without taking space.
    // After a failed allocation the entry is erased, so that the key is drawn again after the
    // reset.
    const auto [known, isNew] = _regions.try_emplace(key);
    if (!isNew) return known->second;
    Region region;
    const std::vector<uint8_t> pixels = draw(region);
    if (region.width > 0 && region.height > 0) {
        if (!Allocate(region)) {
            _full = true;  // reset before the next rebuild; this mesh lacks the region
            _regions.erase(known);
            static const Region nowhere;
            return nowhere;
        }
        Add(region, pixels.data());
    }
    return known->second = region;
}

const Atlas::Region& Atlas::GetGlyph(uint8_t font, uint16_t glyph, int quarterPixels, int quarterShift) {
    // The shift takes bits 0 to 3, the size bits 4 to 23, the glyph bits 24 to 39 and the font the
    // bits from 40. Values outside these ranges would collide with other keys. A size of 50
    // quarters means 12.5 pixels.
    const uint64_t key = GlyphKey | uint64_t{font} << 40 | uint64_t{glyph} << 24 |
                         static_cast<uint64_t>(quarterPixels) << 4 | static_cast<uint64_t>(quarterShift);
    return Get(key, [&](Region& region) {
        const Font::GlyphBitmap picture = Font::ByNumber(font).Draw(
            glyph, static_cast<float>(quarterPixels) / 4, static_cast<float>(quarterShift) / 4);
        region.width = static_cast<uint16_t>(picture.width);
        region.height = static_cast<uint16_t>(picture.height);
        region.left = static_cast<int16_t>(picture.left);
        region.bottom = static_cast<int16_t>(picture.bottom);
        std::vector<uint8_t> pixels;
        pixels.reserve(picture.coverage.size() * 4);
        // Coverage goes into all four channels, which makes white multiplied by its alpha.
        for (const uint8_t it : picture.coverage) pixels.insert(pixels.end(), 4, it);
        return pixels;
    });
}

const Atlas::Region& Atlas::GetSprite(const Sprite& sprite, int width, int height) {
    // A larger background is stretched, or it would fill the atlas by itself.
    const int most = std::min(_size, MaxSpriteSize) - 2;
    width = std::clamp(width, 1, most);
    height = std::clamp(height, 1, most);
    // The clamped sides fit into 16 bits each. The sprite number must stay below 2^30 to leave the
    // kind bits alone.
    const uint64_t key = SpriteKey | uint64_t{sprite.Number()} << 32 | static_cast<uint64_t>(width) << 16 |
                         static_cast<uint64_t>(height);
    return Get(key, [&](Region& region) {
        region.width = static_cast<uint16_t>(width);
        region.height = static_cast<uint16_t>(height);
        const Vector2 scale = Vector2(width, height) / sprite.NativeSize();
        const Sprite::Border& border = sprite.NineSlice();
        // Each axis scales its own borders, rounded so that the slices meet between texels. A
        // border of 10 on a sprite drawn at twice its width becomes 20 at the left but stays 10 at
        // the bottom if the height is unchanged.
        region.edges = {std::round(border.left * scale.x), std::round(border.bottom * scale.y),
                        std::round(border.right * scale.x), std::round(border.top * scale.y)};
        std::vector<uint8_t> pixels = sprite.Draw(width, height);
        FindFlatCenter(region, pixels);
        return pixels;
    });
}

std::shared_ptr<Texture> Atlas::FindOwnTexture(const Sprite& sprite, int width, int height) {
    width = std::clamp(width, 1, MaxSpriteSize);
    height = std::clamp(height, 1, MaxSpriteSize);
    // An area of exactly 768 * 768 still goes into the atlas.
    if (width * height <= MaxSharedArea || !Window::Current()) return nullptr;
    std::shared_ptr<Texture>& texture = _ownTextures[sprite.Number()];
    if (!texture || texture->Width() != width || texture->Height() != height) {
        // A new size gets a new texture object, so a mesh that still holds the old one can go on
        // drawing it.
        texture = std::make_shared<Texture>(width, height);
        texture->SetPixels(0, 0, width, height, sprite.Draw(width, height).data());
    }
    return texture;
}

const Atlas::Region& Atlas::GetDisc(int radius) {
    return Get(ShapeKey | static_cast<uint64_t>(radius), [&](Region& region) {
        // Two corners and a centre of two pixels: radius 4 gives a side of 10. Radius 0 still gets
        // borders of 1, and all its pixels are solid.
        const int edge = std::max(radius, 1), size = edge * 2 + 2;
        region.width = region.height = static_cast<uint16_t>(size);
        region.edges = Sprite::Border(edge, edge, edge, edge);
        region.hasFlatCenter = true;
        std::vector<uint8_t> pixels;
        // How far a pixel lies beyond the centre of the nearest corner, along one axis.
        const auto beyond = [&](int at) { return std::max({radius - at - 0.5f, at - radius - 1.5f, 0.0f}); };
        for (int y = 0; y < size; ++y) {
            for (int x = 0; x < size; ++x) {
                // The half pixel softens the rim. For radius 4, pixel (0, 0) lies 4.95 from the
                // corner's centre and is empty; pixel (1, 1) lies 3.54 away, so it is covered by
                // 0.96 and stored as 246.
                const float covered = radius == 0 ? 1 : radius + 0.5f - std::hypot(beyond(x), beyond(y));
                pixels.insert(pixels.end(), 4,
                              static_cast<uint8_t>(std::clamp(covered, 0.0f, 1.0f) * 255 + 0.5f));
            }
        }
        return pixels;
    });
}

/// Shelf packing, with one pixel of padding on every side.
bool Atlas::Allocate(Region& region) {
    const int width = region.width + 2, height = region.height + 2;
    const auto put = [&](Shelf& shelf) {
        region.x = static_cast<uint16_t>(shelf.used + 1);
        region.y = static_cast<uint16_t>(shelf.y + 1);
        shelf.used += width;
        return true;
    };
    Shelf* best = nullptr;
    for (Shelf& it : _shelves) {
        // Picks the lowest shelf that still has room, which wastes the least height.
        if (it.height >= height && it.used + width <= _size && (!best || it.height < best->height))
            best = &it;
    }
    const int top = _shelves.empty() ? 0 : _shelves.back().y + _shelves.back().height;
    // A much taller shelf is passed over while a new one can be opened: a padded height of 20
    // accepts shelves up to 29.
    if (best && best->height <= height + height / 4 + 4) return put(*best);
    // Heights are rounded up to a multiple of 4 so that similar sizes share a shelf, 21 becoming
    // 24, but are cut to what remains at the top.
    const int shelfHeight = std::min((height + 3) / 4 * 4, _size - top);
    if (shelfHeight >= height && width <= _size)
        return put(_shelves.emplace_back(Shelf{top, shelfHeight, 0}));
    // With no room for a new shelf, the wasteful one is better than a reset.
    return best && put(*best);
}

void Atlas::Add(Region& region, const uint8_t* pixels) {
    const size_t row = region.width * size_t{4}, borderedRow = row + 8;
    // The buffer starts zeroed and the copy leaves out its outer ring, so the padding is
    // transparent and filtering at an edge does not pick up a neighbour.
    PendingUpload piece{region, std::vector<uint8_t>(borderedRow * (region.height + size_t{2}))};
    for (size_t y = 0; y < region.height; ++y) {
        std::memcpy(&piece.pixels[(y + 1) * borderedRow + 4], pixels + y * row, row);
    }
    _pendingUploads.push_back(std::move(piece));
}

// Invalidates every reference handed out by the region getters. The size doubles up to the
// maximum; after that a reset only clears. Queued pixels must go too, as their places belong to
// the old packing.
void Atlas::ResetIfFull() {
    if (!_full) return;
    _full = false;
    ++_generation;
    _size = std::min(_size * 2, _maxSize);
    _shelves.clear();
    _regions.clear();
    _pendingUploads.clear();
}

const std::shared_ptr<Texture>& Atlas::Upload() {
    // Growth replaces the texture object, so meshes not yet rebuilt keep the smaller one through
    // their own pointer.
    if (!_texture || _texture->Width() != _size) _texture = std::make_shared<Texture>(_size, _size);
    for (const PendingUpload& it : _pendingUploads) {
        _texture->SetPixels(it.region.x - 1, it.region.y - 1, it.region.width + 2, it.region.height + 2,
                            it.pixels.data());
    }
    _pendingUploads.clear();
    return _texture;
}

}  // namespace platform
