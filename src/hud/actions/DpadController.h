#pragma once

#include "ui/ControllerBase.h"

#include <optional>

namespace platform {
class Canvas;
class RectTransform;
}  // namespace platform

namespace game {

class BattleController;
class CharacterController;
struct TouchControllerGesture;

struct DpadContainer {
    void Read(Fields& fields);

    Handle<SceneObject> DpadObject;
    Handle<RectTransform> DpadTransform;      ///< the base; its width is the diameter of the knob's travel
    Handle<RectTransform> JoystickTransform;  ///< the knob
};

/// The virtual joystick. A swipe that starts in the lower left of the screen moves the base under the finger
/// and steers the player's character by a stream of short move actions. Template: "hud/Joystick".
class DpadController final : public ControllerBase {
 public:
    void Read(Fields& fields) override { DpadContainer.Read(fields); }
    void Init(BattleController& battleController);
    void Dispose() override;
    /// Enabling also frees the joystick from its finger.
    void SetEnabled(bool state);
    /// Called by the HUD root every frame.
    void CallUpdate();
    void ResetPosition();

    /// Where the base rests, in screen pixels.
    Vector2 RestPosition() const;
    /// The offset of a finger, in screen pixels, that steers along this direction of the world. The length
    /// of the direction is the speed, 1 for full.
    Vector2 SwipeFor(Vector3 direction) const;

    game::DpadContainer DpadContainer;

 private:
    void OnSwipeStart(const TouchControllerGesture& gesture);
    void OnSwipe(const TouchControllerGesture& gesture);
    void OnSwipeEnd(const TouchControllerGesture& gesture);
    void Move(Vector2 swipe, float speed);
    void Place(Vector2 screenPoint, Vector2 knob);
    Canvas& TargetCanvas() const;
    float Radius() const;

    Handle<CharacterController> _characterController;
    double _tsLastCreateAction = 0;  // seconds since the last move action
    bool _isEnabled = false;
    std::optional<int> _fingerIndex;  // the mouse and key bindings have negative ids
    Vector2 _strtPos{0, 0};           // where the swipe started, in screen pixels
    Vector2 _screenSize{0, 0};        // for which the base was last placed
};

}  // namespace game
