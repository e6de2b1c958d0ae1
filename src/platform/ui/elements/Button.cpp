/*
 * Turns pointer events into the Clicked event and keeps the button's look in step with its state.
 * The handlers and SetInteractable change one of two flags and then call UpdateVisuals, which
 * derives sprites, tints and label colour afresh from both. Disabled takes precedence over pressed
 * there.
 */
#include "platform/ui/elements/Button.h"

#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/sprites/Sprite.h"

namespace platform {
namespace {

constexpr Color PressedTint{1, 0.8f, 0.48f, 1};  // warm, since a darker button would read as disabled
constexpr Color DisabledTint{1, 1, 1, 0.4f};
constexpr Color DisabledContentTint{1, 1, 1, 0.6f};  // on a disabled sprite

}  // namespace

void Button::Read(Fields& fields) {
    fields.Get("interactable", _interactable);
    fields.Get("disabledSprite", _disabledSprite);
    fields.Get("pressedSprite", _pressedSprite);
    fields.Get("disabledTextColor", _disabledTextColor);
    fields.Get("label", _label);
    fields.Call("clicked", Clicked);
}

void Button::OnCreate() {
    ElementComponent::OnCreate();
    UpdateVisuals();
}

void Button::OnDisable() {
    ElementComponent::OnDisable();
    // Ends a press in progress, so that the button does not look pressed when it is enabled again.
    _pressed = false;
    UpdateVisuals();
}

void Button::SetInteractable(bool interactable) {
    _interactable = interactable;
    UpdateVisuals();
}

void Button::OnPointerDown(PointerEvent&) {
    _pressed = Group::AllowsInteraction(*GetRect());
    UpdateVisuals();
}

void Button::OnPointerUp(PointerEvent&) {
    _pressed = false;
    UpdateVisuals();
}

void Button::OnPointerClick(PointerEvent&) {
    if (_interactable && Group::AllowsInteraction(*GetRect())) Clicked.Raise();
}

void Button::UpdateVisuals() {
    RectTransform* rect = GetRect();
    // Without a rectangle the flags are kept but nothing is drawn from them; OnCreate applies them
    // later.
    if (!rect) return;
    auto* image = Object()->Find<Image>();
    const Sprite* sprite = !_interactable ? _disabledSprite : _pressed ? _pressedSprite : nullptr;
    const Color tint = !_interactable ? DisabledTint : _pressed ? PressedTint : Color();
    // A button without state sprites leaves the image's state sprite alone. Otherwise null is
    // passed for a state that has none.
    if (image && (_disabledSprite || _pressedSprite)) image->SetStateSprite(sprite);
    if (_label) _label->SetStateColor(_interactable ? std::nullopt : std::optional(_disabledTextColor));
    const bool hasStateSprite = image && sprite;
    rect->SetTint(hasStateSprite ? Color() : tint);
    // Each update overwrites the tint of the direct children, so one set elsewhere on them does
    // not last.
    for (const SceneObject* child : Object()->Children()) {
        auto* content = child->Find<RectTransform>();
        if (content) content->SetTint(hasStateSprite && !_interactable ? DisabledContentTint : Color());
    }
}

}  // namespace platform
