#pragma once

#include "platform/base/Event.h"
#include "platform/ui/Element.h"
#include "platform/ui/PointerEvents.h"

namespace platform {

class Label;
class Sprite;

/// Raises Clicked. While pressed or disabled it swaps the sprite of its Image; without a sprite for that
/// state it tints itself and its children. On a disabled sprite its children are dimmed.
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
    void UpdateVisuals();

    const Sprite* _disabledSprite = nullptr;
    const Sprite* _pressedSprite = nullptr;
    Handle<Label> _label;
    Color _disabledTextColor{0.6f, 0.6f, 0.6f, 1};
    bool _interactable = true;
    bool _pressed = false;
};

}  // namespace platform
