/*
 * Keeps a number within a range and moves the fill and the handle to match. Pointer input and code
 * both go through SetValue, which constrains the value, stops if it is unchanged, and otherwise
 * updates the visuals before it raises Changed.
 */
#include "platform/ui/elements/Slider.h"

#include "platform/base/Math.h"
#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Group.h"

#include <algorithm>
#include <cmath>

namespace platform {

void Slider::Read(Fields& fields) {
    fields.Get("min", _min);
    fields.Get("max", _max);
    fields.Get("integer", _integer);
    fields.Get("value", _value);
    fields.Get("interactable", _interactable);
    fields.Get("fill", _fill);
    fields.Get("handle", _handle);
    enum class Direction { Right, Up } direction = Direction::Right;
    fields.Choice("direction", direction, {"right", "up"});
    _axis = direction == Direction::Right ? 0 : 1;
    fields.Call("changed", Changed);
}

void Slider::OnCreate() {
    ElementComponent::OnCreate();
    // Read stores the value as given, so it is constrained here, without raising Changed.
    _value = Constrain(_value);
    UpdateVisuals();
}

float Slider::Constrain(float value) const {
    if (_integer) value = std::round(value);
    // A maximum below the minimum counts as the minimum, because std::clamp needs ordered bounds.
    return std::clamp(value, _min, std::max(_min, _max));
}

void Slider::SetValue(float value) {
    value = Constrain(value);
    // Compared after rounding, so dragging an integer slider from 2.1 to 2.4 raises nothing.
    if (value == _value) return;
    _value = value;
    UpdateVisuals();
    Changed.Raise(value);
}

void Slider::SetRange(float min, float max) {
    _min = min;
    _max = max;
    SetValue(_value);
    // SetValue returns early if the value still fits, yet its place can change: 5 moves from 0.5
    // to 0.25 when the range grows from 0–10 to 0–20.
    UpdateVisuals();
}

void Slider::UpdateVisuals() {
    const float fraction = _max > _min ? (_value - _min) / (_max - _min) : 0;
    const auto moveTo = [&](Vector2 anchor) {
        anchor[_axis] = fraction;
        return anchor;
    };
    // Only the upper anchor moves, so the fill keeps its start; the handle moves both.
    if (_fill) _fill->SetAnchorMax(moveTo(_fill->AnchorMax()));
    if (!_handle) return;
    _handle->SetAnchorMin(moveTo(_handle->AnchorMin()));
    _handle->SetAnchorMax(moveTo(_handle->AnchorMax()));
}

void Slider::OnPointerDown(PointerEvent& event) { SetValueFromPointer(event); }
void Slider::OnPotentialDrag(PointerEvent& event) { event.useDragThreshold = false; }
void Slider::OnDrag(PointerEvent& event) { SetValueFromPointer(event); }

void Slider::SetValueFromPointer(const PointerEvent& event) {
    if (!_interactable || !Group::AllowsInteraction(*GetRect())) return;
    const RectTransform* track = _handle ? _handle->ParentRect() : GetRect();
    Vector2 point;
    if (!track || !track->ScreenToLocal(event.position, point)) return;
    const Rect area = track->LocalRect();
    const float length = _axis == 0 ? area.width : area.height;
    const float start = _axis == 0 ? area.x : area.y;
    // At 50 on a track of 200, a range of 0 to 10 gives 2.5. SetValue clamps what lies beyond the
    // ends.
    if (length > 0) SetValue(Lerp(_min, _max, (point[_axis] - start) / length));
}

}  // namespace platform
