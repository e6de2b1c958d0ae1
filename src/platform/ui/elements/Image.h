#pragma once

#include "platform/ui/Graphic.h"
#include "platform/ui/paint/PaintStyle.h"

#include <memory>

namespace platform {

class Sprite;
class Texture;

/// Draws a sprite or a texture in its rectangle; without either, a solid, optionally rounded rectangle.
class Image final : public Graphic {
 public:
    void Read(Fields& fields) override;
    void Paint(Painter& painter, Color color) override;
    Vector2 PreferredSize(float width) const override;

    const Sprite* GetSprite() const { return _sprite; }
    /// Null makes it a solid rectangle.
    void SetSprite(const Sprite* sprite);
    /// A texture, such as a render texture, in place of the sprite.
    void SetTexture(std::shared_ptr<Texture> texture);
    /// Resizes the element to the sprite's or texture's own size.
    void SetNativeSize();

    /// Overrides the sprite until it is reset to null, as for a pressed button.
    void SetStateSprite(const Sprite* sprite);

    /// 0 to 1, for a bar or a cooldown. Radial fill needs a sprite.
    float FillAmount() const { return _fill.amount; }
    void SetFillAmount(float amount);
    /// Keeps the aspect ratio and centres the image.
    bool PreservesAspect() const { return _preservesAspect; }
    void SetPreservesAspect(bool preserves);
    /// Off leaves only the border of a sliced sprite.
    bool FillsCenter() const { return _fillsCenter; }
    void SetFillsCenter(bool fills);

 private:
    Vector2 NativeSize() const;
    Rect Area() const;
    Rect FilledRect() const;

    const Sprite* _sprite = nullptr;
    const Sprite* _stateSprite = nullptr;
    std::shared_ptr<Texture> _texture;
    SpriteMode _mode = SpriteMode::Simple;
    Fill _fill;
    float _cornerRadius = 0;
    bool _preservesAspect = false;
    bool _fillsCenter = true;
};

}  // namespace platform
