/*
 * Turns pointer events into clicks and shows the button's state as a tint. Press, release,
 * disabling and SetInteractable update the state and then call ShowState, which picks the tint; a
 * click is raised only while the button is interactable and Group::Allow agrees.
 */
#include "platform/ui/Button.h"

#include "platform/scene/Fields.h"
#include "platform/ui/Group.h"
#include "platform/ui/RectTransform.h"

namespace platform {
namespace {

constexpr Color HeldTint{0.78f, 0.78f, 0.78f, 1};
constexpr Color OffTint{1, 1, 1, 0.4f};

}  // namespace

void Button::Read(Fields& fields) {
    fields.Get("interactable", _interactable);
    fields.Call("clicked", Clicked);
}

void Button::OnCreate() {
    ElementComponent::OnCreate();
    ShowState();
}

void Button::OnDisable() {
    ElementComponent::OnDisable();
    // Otherwise a button disabled while pressed could come back with the held tint.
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
    if (GetRect()) GetRect()->SetTint(!_interactable ? OffTint : _held ? HeldTint : Color());
}

}  // namespace platform
