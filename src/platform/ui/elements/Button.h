#pragma once

#include "platform/base/Event.h"
#include "platform/ui/Element.h"
#include "platform/ui/PointerEvents.h"

namespace platform {

class Label;
class Sprite;

/// Can be pressed. It darkens with everything on it while a finger holds it, and pales when it is switched
/// off.
class Button final : public ElementComponent, public PressHandler, public ClickHandler {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override;
    void OnDisable() override;

    Event<> Clicked;

    bool IsInteractable() const { return _interactable; }
    void SetInteractable(bool interactable);

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;

 private:
    void ShowState();

    const Sprite* _offSprite = nullptr;
    Handle<Label> _label;
    bool _interactable = true;
    bool _held = false;
};

}  // namespace platform
