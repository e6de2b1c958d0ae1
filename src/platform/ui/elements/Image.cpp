/*
 * Chooses what an image draws and where. A texture comes first, then the state sprite, then the
 * normal sprite, and a plain rectangle is left when there is none. Textures and sprites share one
 * area, which may be fitted to their proportions, while the plain rectangle is cut to the fill
 * amount here. Setters that can change the native size mark the layout dirty; the others that mark
 * anything ask only for a repaint.
 */
#include "platform/ui/elements/Image.h"

#include "platform/base/Math.h"
#include "platform/render/Texture.h"
#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/paint/Painter.h"
#include "platform/ui/sprites/Sprite.h"

#include <algorithm>

namespace platform {

void Image::Read(Fields& fields) {
    Graphic::Read(fields);
    fields.Get("sprite", _sprite);
    // A sprite with a border is sliced by default; the "mode" field is read afterwards so that it
    // can override this.
    if (_sprite && !_sprite->NineSlice().IsEmpty()) _mode = SpriteMode::Sliced;
    fields.Choice("mode", _mode, {"simple", "sliced", "tiled"});
    fields.Choice("fill", _fill.method, {"none", "horizontal", "vertical", "radial"});
    fields.Get("amount", _fill.amount);
    fields.Get("reversed", _fill.reversed);
    fields.Get("cornerRadius", _cornerRadius);
    fields.Get("preserveAspect", _preservesAspect);
    fields.Get("fillCenter", _fillsCenter);
}

Vector2 Image::NativeSize() const {
    if (_texture) return {_texture->Width(), _texture->Height()};
    return _sprite ? _sprite->NativeSize() : Vector2(0);
}

Vector2 Image::PreferredSize(float) const { return NativeSize(); }

void Image::SetNativeSize() {
    if (GetRect() && (_texture || _sprite)) GetRect()->SetSize(NativeSize());
}

Rect Image::Area() const {
    const Rect rect = GetRect()->LocalRect();
    const Vector2 native = NativeSize();
    if (!_preservesAspect || native.x <= 0 || native.y <= 0) return rect;
    // The smaller ratio makes the whole image fit: 100 x 50 in a 200 x 200 rectangle gives min(2,
    // 4) = 2, so it is drawn at 200 x 100, centred.
    const Vector2 size = native * std::min(rect.width / native.x, rect.height / native.y);
    const Vector2 low = rect.Center() - size * 0.5f;
    return {low.x, low.y, size.x, size.y};
}

void Image::Paint(Painter& painter, Color color) {
    if (_texture) {
        painter.AddTexture(_texture, Area(), color);
    } else if (const Sprite* sprite = _stateSprite ? _stateSprite : _sprite) {
        painter.AddSprite(*sprite, Area(), color, _mode, _fill, _fillsCenter);
    } else {
        painter.AddRectangle(FilledRect(), color, _cornerRadius);
    }
}

/// Of a solid rectangle, whose end stays rounded.
Rect Image::FilledRect() const {
    Rect rect = GetRect()->LocalRect();
    const float amount = Clamp01(_fill.amount);
    if (_fill.method == Fill::Method::Horizontal) {
        // Moves the start so that the far edge stays put: a width of 100 at 0.25 becomes a strip
        // of 25 that starts at 75. Radial fill leaves the rectangle whole.
        if (_fill.reversed) rect.x += rect.width * (1 - amount);
        rect.width *= amount;
    } else if (_fill.method == Fill::Method::Vertical) {
        if (_fill.reversed) rect.y += rect.height * (1 - amount);
        rect.height *= amount;
    }
    return rect;
}

void Image::SetStateSprite(const Sprite* sprite) {
    if (sprite == _stateSprite) return;
    _stateSprite = sprite;
    // A repaint is enough, because NativeSize() ignores the state sprite.
    MarkDirty();
}

void Image::SetSprite(const Sprite* sprite) {
    if (sprite == _sprite) return;
    _sprite = sprite;
    MarkLayoutDirty();
}

void Image::SetTexture(std::shared_ptr<Texture> texture) {
    _texture = std::move(texture);
    MarkLayoutDirty();
}

void Image::SetFillAmount(float amount) {
    if (amount == _fill.amount) return;
    // Stored as given; FilledRect() clamps it when it is used.
    _fill.amount = amount;
    MarkDirty();
}

void Image::SetPreservesAspect(bool preserves) {
    _preservesAspect = preserves;
    MarkDirty();
}

void Image::SetFillsCenter(bool fills) {
    _fillsCenter = fills;
    MarkDirty();
}

}  // namespace platform
