/*
 * Implements sliding switches with a knob that is dragged between fixed positions. The shared base
 * turns pointer positions into knob movement; the derived toggles decide which state a position
 * means and snap the knob to it on release. While a drag lasts only the look changes, and
 * ChangeState is raised at the end if the state differs. Init sets a state without raising the
 * event, so owners can use it to display a stored value.
 */
#include "app/dialogs/settings/ToggleControllers.h"

#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/elements/LocalizedLabel.h"
#include "platform/ui/sprites/Sprite.h"
#include "ui/GraphicsQuality.h"

#include <algorithm>

namespace game {
namespace {

// Indexed by GraphicsQuality::Level, like _stops, so the order has to stay low, high, ultra.
constexpr const char* QualityTerms[] = {"ui_settings_dialog_graphics_low", "ui_settings_dialog_graphics_high",
                                        "ui_settings_dialog_graphics_ultra"};

}  // namespace

void SlideToggle::Read(Fields& fields) {
    fields.Need("knob", ToggletTransform);
    fields.Need("label", ToggleLabel);
    if (ToggleLabel) ToggleLabelLocalize = ToggleLabel->Object()->Find<LocalizedLabel>();
}

void SlideToggle::OnPotentialDrag(PointerEvent& event) {
    event.useDragThreshold = false;
    // The first drag step is measured from this point, which keeps the knob from jumping to the
    // pointer.
    _beginDragPoint = PointerX(event);
}

float SlideToggle::KnobX() const { return ToggletTransform->AnchoredPosition().x; }

// std::clamp needs min to be no greater than max, so the low end of a toggle must lie to the left
// of its high end.
void SlideToggle::MoveKnob(float x, float min, float max) {
    ToggletTransform->SetAnchoredPosition({std::clamp(x, min, max), ToggletTransform->AnchoredPosition().y});
}

float SlideToggle::PointerX(const PointerEvent& event) const {
    Vector2 point{0, 0};
    // Measured in the parent's space because the knob's own space moves along with it.
    ToggletTransform->Object()->Parent()->Find<RectTransform>()->ScreenToLocal(event.position, point);
    return point.x;
}

void SlideToggle::DragKnob(const PointerEvent& event, float min, float max) {
    const float x = PointerX(event);
    // Adds the pointer's movement since the last event: a knob at 10 with the pointer going from
    // 40 to 55 lands at 10 + 55 - 40 = 25. The stored point advances even when the knob is
    // clamped.
    MoveKnob(KnobX() + x - std::exchange(_beginDragPoint, x), min, max);
}

void TripleStateToggleController::Stop::Read(Fields& fields) {
    fields.Need("position", position);
    fields.Need("color", color);
    fields.Need("background", background);
}

void TripleStateToggleController::Read(Fields& fields) {
    SlideToggle::Read(fields);
    fields.Need("background", ToggleBackground);
    fields.Need("min", _stops[0]);
    fields.Need("mid", _stops[1]);
    fields.Need("max", _stops[2]);
}

void TripleStateToggleController::Init(const GraphicsQuality* state) {
    _currentState = state;
    SetToggleState(state);
}

void TripleStateToggleController::SetToggleState(const GraphicsQuality* state) {
    if (!state) return;
    ToggletTransform->SetAnchoredPosition(_stops[state->Level].position);
    SetVisual(*state);
}

void TripleStateToggleController::SetVisual(const GraphicsQuality& state) {
    ToggleLabelLocalize->SetTerm(QualityTerms[state.Level]);
    ToggleLabel->SetColor(_stops[state.Level].color);
    ToggleBackground->SetSprite(_stops[state.Level].background);
}

const GraphicsQuality* TripleStateToggleController::StateAtKnob() const {
    // The borders lie halfway between neighbouring stops. With stops at -60, 0 and 60 they are -30
    // and 30: a knob at -30 is Low, at 30 Ultra, and between them High.
    const float min = _stops[0].position.x, mid = _stops[1].position.x, max = _stops[2].position.x;
    if (KnobX() <= min + (mid - min) * 0.5f) return &GraphicsQuality::Low;
    return KnobX() >= mid + (max - mid) * 0.5f ? &GraphicsQuality::Ultra : &GraphicsQuality::High;
}

void TripleStateToggleController::Settle(PointerEvent& event) {
    event.useDragThreshold = true;
    const GraphicsQuality* state = StateAtKnob();
    SetToggleState(state);
    // The new state is stored before the event, so a subscriber that reads the toggle sees it;
    // settling on the old stop raises nothing.
    if (std::exchange(_currentState, state) != state) ChangeState.Raise(state);
}

void TripleStateToggleController::OnPointerClick(PointerEvent& event) {
    // A click that arrives during a drag is left to OnEndDrag, which settles the knob.
    if (_isDragged) return;
    MoveKnob(PointerX(event), _stops[0].position.x, _stops[2].position.x);
    Settle(event);
}

void TripleStateToggleController::OnDrag(PointerEvent& event) {
    _isDragged = true;
    DragKnob(event, _stops[0].position.x, _stops[2].position.x);
    // Previews the nearest state; _currentState stays as it was until Settle.
    SetVisual(*StateAtKnob());
}

void TripleStateToggleController::OnEndDrag(PointerEvent& event) {
    _isDragged = false;
    Settle(event);
}

void ToggleController::Read(Fields& fields) {
    SlideToggle::Read(fields);
    fields.Need("onPosition", OnPos);
    fields.Need("offPosition", OffPos);
}

void ToggleController::Init(bool state) {
    _currentState = state;
    ToggletTransform->SetAnchoredPosition(state ? OnPos : OffPos);
    SetLabel(state);
}

void ToggleController::SetLabel(bool isOn) {
    ToggleLabelLocalize->SetTerm(isOn ? "ui_settings_dialog_toggle_on" : "ui_settings_dialog_toggle_off");
}

void ToggleController::Flip() {
    // Init stores the flipped value, so the line below reports the new state.
    Init(!_currentState);
    ChangeState.Raise(_currentState);
}

void ToggleController::OnDrag(PointerEvent& event) {
    DragKnob(event, OffPos.x, OnPos.x);
    // The state changes at x = 0, so the two end positions are expected on either side of it: a
    // knob at 5 reads as on, at 0 as off.
    _dragResult = KnobX() > 0;
    SetLabel(_dragResult);
}

void ToggleController::OnEndDrag(PointerEvent&) {
    // If the state is unchanged, Init only snaps the knob back to its end and no event is raised.
    _dragResult != _currentState ? Flip() : Init(_currentState);
}

}  // namespace game
