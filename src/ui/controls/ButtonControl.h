#pragma once

#include "platform/ui/PointerEvents.h"
#include "ui/controls/GraphicStateControl.h"

namespace game {

/// A clickable control, as seen by the sibling components that add a sound or an animation to its click.
class ISelectable {
 public:
    virtual ~ISelectable() = default;
    virtual bool Interactable() const = 0;
    virtual void SetInteractable(bool interactable) = 0;
    virtual Event<>& Click() = 0;
};

/// A button with the visual states of a GraphicStateControl. Interactability does not change its state.
class ButtonControl final : public GraphicStateControl,
                            public ISelectable,
                            public PressHandler,
                            public ClickHandler,
                            public SelectHandler {
 public:
    void Read(Fields& fields) override;

    bool Interactable() const override { return _interactable; }
    void SetInteractable(bool interactable) override { _interactable = interactable; }
    Event<>& Click() override { return _click; }
    Event<> Down;
    Event<> Up;
    // Raised even when it is not interactable.
    Event<> Select;
    Event<> Deselect;

    void OnPointerClick(PointerEvent& event) override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnSelect() override { Select.Raise(); }
    void OnDeselect() override { Deselect.Raise(); }

 private:
    bool _interactable = true;
    Event<> _click;
};

}  // namespace game
