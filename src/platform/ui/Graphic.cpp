#include "platform/ui/Graphic.h"

#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"

namespace platform {

void Graphic::Read(Fields& fields) {
    fields.Get("color", _color);
    fields.Get("hits", _takesHits);
}

void Graphic::OnCreate() {
    ElementComponent::OnCreate();
    GetRect()->Parts().graphics.push_back(this);
}

void Graphic::OnDestroy() { std::erase(GetRect()->Parts().graphics, this); }

void Graphic::Paint(Painter&, Color) {}

Vector2 Graphic::WantedSize(float) const { return {0, 0}; }

void Graphic::SetColor(Color color) {
    if (color == _color) return;
    _color = color;
    MarkChanged();
}

void Graphic::SetMaterial(std::shared_ptr<Material> material) {
    if (material == _material) return;
    _material = std::move(material);
    MarkChanged();
}

}  // namespace platform
