#pragma once

#include "platform/base/Event.h"
#include "platform/ui/PointerEvents.h"
#include "ui/ControllerBase.h"

#include <array>

namespace platform {
class Image;
class Label;
class LocalizedLabel;
class RectTransform;
class Sprite;
}  // namespace platform

namespace game {

class GraphicsQuality;

/// A knob that is tapped or dragged along a horizontal track and snaps to a position.
class SlideToggle : public ControllerBase, public ClickHandler, public DragHandler {
 public:
    void Read(Fields& fields) override;
    void OnPotentialDrag(PointerEvent& event) override;

 protected:
    float KnobX() const;
    void MoveKnob(float x, float min, float max);
    /// The pointer's x in the space of the knob's parent, so that a drag follows it at any canvas scale.
    float PointerX(const PointerEvent& event) const;
    /// Moves the knob by the pointer's movement since the last call.
    void DragKnob(const PointerEvent& event, float min, float max);

    Handle<RectTransform> ToggletTransform;  ///< the knob
    Handle<Label> ToggleLabel;
    Handle<LocalizedLabel> ToggleLabelLocalize;

 private:
    float _beginDragPoint = 0;
};

/// The three-position toggle of the graphics quality.
class TripleStateToggleController final : public SlideToggle {
 public:
    void Read(Fields& fields) override;
    void Dispose() override { ChangeState.Clear(); }

    /// Raises nothing.
    void Init(const GraphicsQuality* state);
    /// Shows a state without taking it. Null changes nothing.
    void SetToggleState(const GraphicsQuality* state);
    const GraphicsQuality* CurrentState() const { return _currentState; }

    /// The player has settled on another state.
    Event<const GraphicsQuality*> ChangeState;

    void OnPointerClick(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

 private:
    struct Stop {
        void Read(Fields& fields);

        Vector2 position{0, 0};
        Color color;  // of the label
        const Sprite* background = nullptr;
    };

    const GraphicsQuality* StateAtKnob() const;
    void SetVisual(const GraphicsQuality& state);
    void Settle(PointerEvent& event);

    Handle<Image> ToggleBackground;
    std::array<Stop, 3> _stops;  // by quality level
    const GraphicsQuality* _currentState = nullptr;
    bool _isDragged = false;
};

/// An on/off toggle. "Off" lies left of the track's centre and "on" right of it.
class ToggleController final : public SlideToggle {
 public:
    void Read(Fields& fields) override;
    void Dispose() override { ChangeState.Clear(); }

    void Init(bool state);
    bool CurrentState() const { return _currentState; }

    Event<bool> ChangeState;

    void OnPointerClick(PointerEvent&) override { Flip(); }
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

 private:
    void Flip();
    void SetLabel(bool isOn);

    Vector2 OnPos{0, 0}, OffPos{0, 0};
    bool _currentState = false;
    bool _dragResult = false;
};

}  // namespace game
