#pragma once

#include "platform/base/Event.h"
#include "platform/ui/Element.h"
#include "platform/ui/PointerEvents.h"

namespace platform {

/// A value that the player chooses by moving a handle along a track, or that a bar shows.
class Slider final : public ElementComponent, public PressHandler, public DragHandler {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override;

    /// Also raised when the value is set by code.
    Event<float> Changed;

    float Value() const { return _value; }
    void SetValue(float value);
    float Min() const { return _min; }
    float Max() const { return _max; }
    void SetRange(float min, float max);
    bool IsInteractable() const { return _interactable; }
    void SetInteractable(bool interactable) { _interactable = interactable; }

    void OnPointerDown(PointerEvent& event) override;
    void OnPotentialDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;

 private:
    float Constrain(float value) const;
    void SetValueFromPointer(const PointerEvent& event);
    void UpdateVisuals();

    float _value = 0;
    float _min = 0;
    float _max = 1;
    bool _integer = false;  // only whole numbers
    bool _interactable = true;
    int _axis = 0;
    Handle<RectTransform> _fill;    // reaches from the start of its parent to the value
    Handle<RectTransform> _handle;  // stands at the value; its parent is the track
};

}  // namespace platform
