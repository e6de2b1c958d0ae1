#pragma once

#include "platform/ui/PointerEvents.h"
#include "ui/controls/GraphicStateControl.h"

namespace game {

/// Something that a player can click, for the components beside it that add a sound or an animation to that.
class ISelectable {
 public:
    virtual ~ISelectable() = default;
    virtual bool Interactable() const = 0;
    virtual void SetInteractable(bool interactable) = 0;
    virtual Event<>& Click() = 0;
};

/// A button whose looks are those of its control. Whether it can be used changes nothing about them.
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
    // Raised whether it can be used or not.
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
