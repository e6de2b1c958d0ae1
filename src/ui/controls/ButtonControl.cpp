/*
 * Passes pointer events on to the control's own events while it is interactable. A press first
 * selects the object and only then raises Down, so Select listeners run before Down listeners.
 */
#include "ui/controls/ButtonControl.h"

#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/Pointers.h"

namespace game {

void ButtonControl::Read(Fields& fields) {
    GraphicStateControl::Read(fields);
    fields.Get("interactable", _interactable);
    fields.Call("clicked", _click);
}

void ButtonControl::OnPointerClick(PointerEvent&) {
    if (_interactable) _click.Raise();
}

void ButtonControl::OnPointerDown(PointerEvent&) {
    if (!_interactable) return;
    GetWorld().Single<Pointers>().Select(Object());
    Down.Raise();
}

void ButtonControl::OnPointerUp(PointerEvent&) {
    if (_interactable) Up.Raise();
}

}  // namespace game
