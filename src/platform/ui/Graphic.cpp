/*
 * Keeps a graphic in its element's drawing list and marks the canvas dirty when a setter really
 * changes its look.
 */
#include "platform/ui/Graphic.h"

#include "platform/render/Material.h"
#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"

namespace platform {

void Graphic::Read(Fields& fields) {
    fields.Get("color", _color);
    fields.Get("material", _material);
    fields.Get("hitTest", _hitTestable);
}

void Graphic::Attach(ElementComponents& parts, bool attached) {
    // Removing first keeps a repeated attach from listing it twice; it moves to the end of the
    // drawing order instead.
    std::erase(parts.graphics, this);
    if (attached) parts.graphics.push_back(this);
}

void Graphic::Paint(Painter&, Color) {}

Vector2 Graphic::PreferredSize(float) const { return {0, 0}; }

void Graphic::SetColor(Color color) {
    if (color == _color) return;
    _color = color;
    MarkDirty();
}

void Graphic::SetStateColor(std::optional<Color> color) {
    // An empty state colour differs from any set one, so resetting it also marks the canvas dirty.
    if (color == _stateColor) return;
    _stateColor = color;
    MarkDirty();
}

void Graphic::SetMaterial(std::shared_ptr<Material> material) {
    if (material == _material) return;
    _material = std::move(material);
    MarkDirty();
}

}  // namespace platform
