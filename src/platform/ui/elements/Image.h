#pragma once

#include "platform/ui/Graphic.h"
#include "platform/ui/paint/Painter.h"

#include <memory>

namespace platform {

class Sprite;
class Texture;

/// Shows a sprite, or any other picture, in its rectangle. Without either it is a plain area of its colour,
/// with round corners if asked.
class Image final : public Graphic {
 public:
    void Read(Fields& fields) override;
    void Paint(Painter& painter, Color color) override;
    Vector2 PreferredSize(float width) const override;

    const Sprite* GetSprite() const { return _sprite; }
    /// None makes it a plain area again.
    void SetSprite(const Sprite* sprite);
    /// A picture that is no sprite: a figure drawn by its own camera, a map. It comes before the sprite.
    void SetTexture(std::shared_ptr<Texture> texture);
    /// Gives the element the size that the sprite has by itself.
    void SetNativeSize();

    /// Shows this one for as long as a state lasts, whatever sprite is set meanwhile. None ends that.
    void SetStateSprite(const Sprite* sprite);

    /// Of a bar or a cooldown: 0 to 1. Only sprites can be filled like the hand of a clock.
    float FillAmount() const { return _fill.amount; }
    void SetFillAmount(float amount);
    /// Keeps the proportions of the picture and centres it.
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
