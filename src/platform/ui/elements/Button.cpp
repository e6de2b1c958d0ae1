#include "platform/ui/elements/Button.h"

#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/sprites/Sprite.h"

namespace platform {
namespace {

constexpr Color HeldTint{0.78f, 0.78f, 0.78f, 1};
constexpr Color FadedTint{1, 1, 1, 0.4f};
constexpr Color OffText{0.608f, 0.647f, 0.659f, 1};

}  // namespace

void Button::Read(Fields& fields) {
    fields.Get("interactable", _interactable);
    fields.Get("off", _offSprite);
    fields.Get("label", _label);
    fields.Call("clicked", Clicked);
}

void Button::OnCreate() {
    ElementComponent::OnCreate();
    ShowState();
}

void Button::OnDisable() {
    ElementComponent::OnDisable();
    _held = false;
    ShowState();
}

void Button::SetInteractable(bool interactable) {
    _interactable = interactable;
    ShowState();
}

void Button::OnPointerDown(PointerEvent&) {
    _held = Group::Allow(*GetRect());
    ShowState();
}

void Button::OnPointerUp(PointerEvent&) {
    _held = false;
    ShowState();
}

void Button::OnPointerClick(PointerEvent&) {
    if (_interactable && Group::Allow(*GetRect())) Clicked.Raise();
}

void Button::ShowState() {
    RectTransform* rect = GetRect();
    if (!rect) return;
    auto* image = Object()->Find<Image>();
    const bool changesSprite = image && _offSprite;
    if (changesSprite) image->SetStateSprite(_interactable ? nullptr : _offSprite);
    if (_label) _label->SetStateColor(_interactable ? std::nullopt : std::optional(OffText));
    rect->SetTint(!_interactable && !changesSprite ? FadedTint : _interactable && _held ? HeldTint : Color());
}

}  // namespace platform
