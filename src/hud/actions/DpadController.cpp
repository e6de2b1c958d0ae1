/*
 * Steers the player's character with one finger and draws the base and knob to match. A swipe
 * start claims the finger, later swipes of that finger queue short move actions, and the swipe end
 * frees it and sends the base back to rest. Finger positions arrive in screen pixels and are
 * divided by the canvas scale before they are compared with the knob's travel. CallUpdate advances
 * the clock that spaces the moves out, so without it steering stops after the first moves.
 */
#include "hud/actions/DpadController.h"

#include "actors/CharacterModel.h"
#include "actors/actions/EntityActions.h"
#include "actors/actions/movement/MoveAction.h"
#include "battle/BattleController.h"
#include "battle/characters/CharacterController.h"
#include "battle/input/TouchController.h"
#include "platform/base/Math.h"
#include "platform/base/math/Heading.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/RectTransform.h"

#include <algorithm>

namespace game {
namespace {

constexpr float MoveInterval = 0.03f;  // seconds between two move actions
// Longer than the interval, so the next action can replace this one before it runs out.
constexpr float MoveDuration = 0.1f;
constexpr float Diagonal = 0.70710678f;  // the camera looks along a yaw of 45 degrees

}  // namespace

void DpadContainer::Read(Fields& fields) {
    DpadObject = fields.Object();
    fields.Need("base", DpadTransform);
    fields.Need("knob", JoystickTransform);
}

void DpadController::Init(BattleController& battleController) {
    _characterController = &battleController.PlayerView();
    _subscriptions.Add<&DpadController::OnSwipeStart>(TouchController::OnSwipeStart, this);
    _subscriptions.Add<&DpadController::OnSwipe>(TouchController::OnSwipe, this);
    _subscriptions.Add<&DpadController::OnSwipeEnd>(TouchController::OnSwipeEnd, this);
    ResetPosition();
}

void DpadController::Dispose() {
    _characterController = nullptr;
    _isEnabled = false;
    _subscriptions.Clear();
}

// Swipe events are ignored while disabled, so the end of a swipe can be missed; enabling therefore
// starts with no finger and the base at rest.
void DpadController::SetEnabled(bool state) {
    _isEnabled = state;
    if (!state) return;
    _fingerIndex.reset();
    ResetPosition();
}

void DpadController::CallUpdate() {
    _tsLastCreateAction += Time().delta;
    // A held joystick is left alone, since moving the base would pull it from under the finger;
    // the release places it for the new size.
    if (_isEnabled && !_fingerIndex && TargetCanvas().PixelSize() != _screenSize) ResetPosition();
}

void DpadController::ResetPosition() {
    _screenSize = TargetCanvas().PixelSize();
    Place(RestPosition(), {0, 0});
}

/// In a tall window it stays clear of the buttons in the corner.
Vector2 DpadController::RestPosition() const {
    const Vector2 screen = TargetCanvas().PixelSize();
    const float margin = std::max(screen.x, screen.y) * 0.125f;
    // At 1920x1080 the margin is 240 and the base rests at (240, 240); at 1080x1920 the sixth of
    // the width wins and gives (180, 240).
    return {std::min(margin, screen.x / 6), margin};
}

// The inverse of the rotation in Move: direction (1, 0, 0) gives a swipe up and right by 0.707 of
// the radius on each axis, which Move turns back into (1, 0, 0).
Vector2 DpadController::SwipeFor(Vector3 direction) const {
    return Vector2(direction.x - direction.z, direction.x + direction.z) * Diagonal * Radius() *
           TargetCanvas().ScaleFactor();
}

void DpadController::OnSwipeStart(const TouchControllerGesture& gesture) {
    if (!_isEnabled || _fingerIndex || TouchController::IsFingerOverUIElement(gesture.FingerId)) return;
    const Vector2 screen = TargetCanvas().PixelSize(), start = gesture.StartPosition;
    const float corner = std::min(screen.x, screen.y) * 0.125f;
    // At 1920x1080 a swipe must start at least 135 pixels from the lower left corner, with x up to
    // 640 and y up to 540.
    if (Length(start) < corner || start.x > screen.x / 3 || start.y > screen.y * 0.5f) return;
    _strtPos = start;
    _fingerIndex = gesture.FingerId;
}

void DpadController::OnSwipe(const TouchControllerGesture& gesture) {
    // An empty finger index equals no id, so a swipe whose start was refused stops here too.
    if (!_isEnabled || !DpadContainer.DpadObject->IsActiveInHierarchy() || _fingerIndex != gesture.FingerId)
        return;
    // In canvas units, so that the knob stays under the finger at any resolution.
    const Vector2 swipe = (gesture.Position - _strtPos) / TargetCanvas().ScaleFactor();
    const float travel = std::min(Length(swipe), Radius());
    // Move clears the queue, so it must not run while the head action is unbroken. The knob still
    // follows the finger meanwhile.
    if (_tsLastCreateAction >= MoveInterval && !_characterController->Model().Actions().Peek().Unbroken()) {
        // Speed grows with the distance: with a radius of 100, a finger 50 units away gives 0.5,
        // and one 250 away gives 1.
        Move(Normalized(swipe), travel / Radius());
    }
    Place(_strtPos, Normalized(swipe) * travel);
}

void DpadController::OnSwipeEnd(const TouchControllerGesture& gesture) {
    if (!_isEnabled || _fingerIndex != gesture.FingerId) return;
    _fingerIndex.reset();
    ResetPosition();
}

void DpadController::Move(Vector2 swipe, float speed) {
    CharacterModel& character = _characterController->Model();
    // Each move replaces whatever is queued, so moves don't pile up behind one another.
    character.Actions().Clear();
    _tsLastCreateAction = 0;
    const Vector3 direction = Vector3(swipe.x + swipe.y, 0, swipe.y - swipe.x) * Diagonal;
    auto move = MakeOwned<MoveAction>(character, direction, Heading(direction),
                                      std::min(speed, _characterController->GetMaxSpeed()), MoveDuration);
    move->Init();
    character.Actions().Add(std::move(move));
}

// The base is anchored at the lower left corner of the screen.
void DpadController::Place(Vector2 screenPoint, Vector2 knob) {
    DpadContainer.DpadTransform->SetAnchoredPosition(screenPoint / TargetCanvas().ScaleFactor());
    DpadContainer.JoystickTransform->SetAnchoredPosition(knob);
}

Canvas& DpadController::TargetCanvas() const { return *Object()->FindAbove<Canvas>(); }

float DpadController::Radius() const { return DpadContainer.DpadTransform->SizeDelta().x * 0.5f; }

}  // namespace game
