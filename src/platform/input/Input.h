#pragma once

#include "platform/base/Event.h"
#include "platform/base/Vector.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

/// One finger on the screen, or the mouse with its button down. Still listed, as Ended or Cancelled, in the
/// frame in which it is lifted.
struct Touch {
    int finger = 0;
    Vector2 position{0, 0};  // pixels from the lower left corner
    Vector2 delta{0, 0};     // since the last frame
    TouchPhase phase = TouchPhase::Began;
    /// Of the release, in seconds, if the device reported it.
    std::optional<double> releaseTime{};
};

/// Text editing keys; they repeat while held.
enum class Key { Backspace, Delete, Left, Right, Home, End, Enter };

/// A physical key (SDL scancode), so that WASD lies in the same place on every keyboard layout.
enum class Scancode : int {};
/// By its SDL name: "W", "Space", "Left", "Left Shift".
std::optional<Scancode> FindScancode(const std::string& name);

/// The input state of the current frame. The window, scripts and key bindings queue events; BeginFrame
/// applies them; the UI and the game read the result. Owned by Application.
class Input : public Tracked {
 public:
    static constexpr int Mouse = -1;

    // Queued until the next BeginFrame.
    void Press(int finger, Vector2 position);
    void Move(int finger, Vector2 position);
    /// A device passes its own time: slow frames would otherwise stretch a double tap.
    void Release(int finger, Vector2 position, std::optional<double> time = {});
    /// Cancels all touches and releases all keys: the window will not see their release.
    void CancelAll();
    void SetKeyDown(Scancode key, bool down);
    void Scroll(float steps) { _nextWheel += steps; }
    void Type(std::string_view text) { _nextText += text; }
    void PressKey(Key key) { _nextKeys.push_back(key); }
    void GoBack() { _nextBack = true; }
    void SetPaused(bool paused);
    void SetFocused(bool focused);
    void Quit() { _nextQuit = true; }
    /// The first step of a frame.
    void BeginFrame();

    /// A finger id that no device uses, for a source of synthetic touches.
    int NewVirtualFinger() { return --_lastVirtualFinger; }

    const std::vector<Touch>& Touches() const { return _touches; }
    /// The last position of the mouse or of the first finger.
    Vector2 Pointer() const { return _pointer; }
    /// Also true for one frame when the key was pressed and released between two frames.
    bool IsKeyDown(Scancode key) const;
    /// Mouse wheel steps of this frame; positive scrolls down.
    float Wheel() const { return _wheel; }
    const std::string& Text() const { return _text; }
    const std::vector<Key>& Keys() const { return _keys; }
    /// The back key was released.
    bool Back() const { return _back; }
    bool IsPaused() const { return _paused; }
    /// False while another window has the keyboard focus; true for a window that never had it.
    bool IsFocused() const { return _focused; }
    /// In the background, with no pending event that needs a frame.
    bool IsSuspended() const { return _paused && _nextPaused && !_nextQuit; }

    /// `size` in pixels.
    void SetScreen(Vector2 size, float dpi);
    float ScreenDpi() const { return _dpi; }

    /// A desktop has no gyroscope, so the pointer's offset from the screen centre tilts the gravity vector.
    /// Unit length while enabled, else zero.
    Vector3 GyroGravity() const;
    void SetGyroEnabled(bool enabled) { _gyroEnabled = enabled; }

    /// Raised once a frame between keys and touches: touches queued by a handler apply in the same frame.
    Event<> KeysUpdated;
    Event<bool> PausedChanged;
    Event<bool> FocusedChanged;
    Event<> QuitRequested;

 private:
    struct TouchEvent {
        TouchPhase phase;
        int finger;
        Vector2 position;
        std::optional<double> time{};
    };
    Touch* Find(int finger);
    void UpdateTouches();

    std::vector<TouchEvent> _queue;
    std::vector<Scancode> _heldKeys;
    std::vector<Scancode> _nextKeysDown;  // held, or pressed since the last frame
    float _nextWheel = 0;
    std::string _nextText;
    std::vector<Key> _nextKeys;
    bool _nextBack = false;
    bool _nextPaused = false;
    bool _nextFocused = true;
    bool _nextQuit = false;

    std::vector<Touch> _touches;
    Vector2 _pointer{0, 0};
    std::vector<Scancode> _keysDown;
    float _wheel = 0;
    std::string _text;
    std::vector<Key> _keys;
    bool _back = false;
    bool _paused = false;
    bool _focused = true;

    int _lastVirtualFinger = Mouse;
    Vector2 _screenSize{1920, 1080};
    float _dpi = 96;
    bool _gyroEnabled = false;
};

}  // namespace platform
