/*
 * Collects input as it arrives and turns it into one state per frame. Touches, keys, wheel steps,
 * text and flags wait in pending fields until BeginFrame moves them into the ones the getters
 * read, raising events on the way. Screen size and the gyro switch apply at once.
 */
#include "platform/input/Input.h"

#include "platform/base/Math.h"

#include <algorithm>
#include <utility>

#include <SDL_keyboard.h>

namespace platform {
namespace {

constexpr float GyroTilt = 0.5f;  // of the gravity vector, from one screen edge to the other

bool IsLifted(const Touch& touch) {
    return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
}

}  // namespace

std::optional<Scancode> FindScancode(const std::string& name) {
    const SDL_Scancode code = SDL_GetScancodeFromName(name.c_str());
    return code == SDL_SCANCODE_UNKNOWN ? std::nullopt : std::optional(static_cast<Scancode>(code));
}

void Input::Press(int finger, Vector2 position) { _queue.push_back({TouchPhase::Began, finger, position}); }
void Input::Move(int finger, Vector2 position) { _queue.push_back({TouchPhase::Moved, finger, position}); }
void Input::Release(int finger, Vector2 position, std::optional<double> time) {
    _queue.push_back({TouchPhase::Ended, finger, position, time});
}

void Input::CancelAll() {
    // Waiting events are dropped, even a press that no frame has shown yet. Only touches already
    // listed get a Cancelled event.
    _queue.clear();
    for (const Touch& touch : _touches)
        _queue.push_back({TouchPhase::Cancelled, touch.finger, touch.position});
    _heldKeys.clear();
    _nextKeysDown.clear();
}

void Input::SetKeyDown(Scancode key, bool down) {
    // Erasing first keeps a held key listed once, however often its down event repeats. A release
    // leaves _nextKeysDown alone, so a short press still shows for one frame.
    std::erase(_heldKeys, key);
    if (!down) return;
    _heldKeys.push_back(key);
    _nextKeysDown.push_back(key);
}

bool Input::IsKeyDown(Scancode key) const { return std::ranges::find(_keysDown, key) != _keysDown.end(); }

void Input::SetPaused(bool paused) {
    if (paused) CancelAll();
    _nextPaused = paused;
}

void Input::SetFocused(bool focused) {
    if (!focused) CancelAll();
    _nextFocused = focused;
}

void Input::SetScreen(Vector2 size, float dpi) {
    // At least one pixel each way, because GyroGravity divides by the size.
    _screenSize = glm::max(size, Vector2(1));
    _dpi = dpi;
}

Vector3 Input::GyroGravity() const {
    if (!_gyroEnabled) return {0, 0, 0};
    // At the right edge the pointer is 0.5 from the centre, which gives a tilt of 0.25 and, after
    // normalising, an x of about 0.24.
    const Vector2 tilt = (_pointer / _screenSize - Vector2(0.5f)) * GyroTilt;
    return Normalized(Vector3(tilt.x, tilt.y, -1));
}

// The result points into _touches, so it is valid only until a touch is added or erased.
Touch* Input::Find(int finger) {
    const auto it = std::ranges::find(_touches, finger, &Touch::finger);
    return it == _touches.end() ? nullptr : &*it;
}

void Input::BeginFrame() {
    _keysDown = _heldKeys;
    _keysDown.insert(_keysDown.end(), _nextKeysDown.begin(), _nextKeysDown.end());
    _nextKeysDown.clear();
    KeysUpdated.Raise();
    UpdateTouches();

    // Taken after KeysUpdated, so wheel steps, text and keys queued by its handlers still count in
    // this frame.
    _wheel = std::exchange(_nextWheel, 0);
    _text = std::exchange(_nextText, {});
    _keys = std::exchange(_nextKeys, {});
    _back = std::exchange(_nextBack, false);
    // Only the latest state is compared: a pause and resume between two frames raises nothing. The
    // field is set first, so handlers already read the new state.
    if (_nextPaused != _paused) {
        _paused = _nextPaused;
        PausedChanged.Raise(_paused);
    }
    if (_nextFocused != _focused) {
        _focused = _nextFocused;
        FocusedChanged.Raise(_focused);
    }
    if (std::exchange(_nextQuit, false)) QuitRequested.Raise();
}

void Input::UpdateTouches() {
    // Lifted touches have had their one frame. The others start without movement, so the events
    // below build up a fresh delta.
    std::erase_if(_touches, IsLifted);
    for (Touch& touch : _touches) {
        touch.phase = TouchPhase::Stationary;
        touch.delta = {0, 0};
    }
    // A press and a release within one frame are spread over two frames, so that no tap is lost.
    std::vector<TouchEvent> deferred;
    for (const TouchEvent& event : std::exchange(_queue, {})) {
        Touch* touch = Find(event.finger);
        // Once one event of a finger waits, its later ones must wait too, or they would overtake
        // it. Two taps queued together take four frames: Began, Ended, Began, Ended.
        const bool waits = std::ranges::find(deferred, event.finger, &TouchEvent::finger) != deferred.end();
        if (waits || (touch && IsLifted(*touch)) ||
            (touch && touch->phase == TouchPhase::Began && event.phase == TouchPhase::Ended)) {
            deferred.push_back(event);
        } else if (event.phase == TouchPhase::Began) {
            if (!touch) _touches.push_back({event.finger, event.position, {0, 0}, TouchPhase::Began});
        } else if (touch) {
            // Several moves in a frame add up: from 10 to 12 to 15 gives 5.
            touch->delta += event.position - touch->position;
            touch->position = event.position;
            touch->releaseTime = event.time;
            // A finger that lands and moves within one frame still shows as Began, at its newest
            // position.
            if (touch->phase != TouchPhase::Began) touch->phase = event.phase;
        }
        // Virtual fingers never move the pointer: it stays with the player's hand.
        const auto first = std::ranges::find_if(_touches, [](const Touch& it) { return it.finger >= Mouse; });
        // The mouse moves the pointer even without a listed touch; another finger does so only
        // while it is the first listed one that is not virtual. Virtual ids start at -2, below
        // Mouse.
        if (event.finger == Mouse || (first != _touches.end() && first->finger == event.finger))
            _pointer = event.position;
    }
    _queue = std::move(deferred);
}

}  // namespace platform
