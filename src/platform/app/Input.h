#pragma once

#include "platform/base/Event.h"
#include "platform/base/Vector.h"

#include <string>
#include <string_view>
#include <vector>

namespace platform {

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

/// One finger on the screen, or the mouse with its button down. Listed once more, as ended, in the frame in
/// which it left.
struct Touch {
    int finger = 0;
    Vector2 position{0, 0};  // pixels from the lower left corner
    Vector2 delta{0, 0};     // since the last frame
    TouchPhase phase = TouchPhase::Began;
};

enum class Key { Backspace, Delete, Left, Right, Home, End, Enter };

/// What the player does, frame by frame. The window and a script feed it in the same way; the interface and
/// the game read it.
class Input : public Tracked {
 public:
    static constexpr int Mouse = -1;

    // For whoever feeds it, between two frames.
    void Press(int finger, Vector2 position);
    void Move(int finger, Vector2 position);
    void Release(int finger, Vector2 position);
    void Type(std::string_view text) { _nextText += text; }
    void PressKey(Key key) { _nextKeys.push_back(key); }
    void GoBack() { _nextBack = true; }
    void SetPaused(bool paused) { _nextPaused = paused; }
    void Quit() { _nextQuit = true; }
    /// The first step of a frame: what was fed since the last one becomes visible.
    void BeginFrame();

    const std::vector<Touch>& Touches() const { return _touches; }
    /// Where the mouse is, or the finger that came first; stays where it was last seen.
    Vector2 Pointer() const { return _pointer; }
    const std::string& Text() const { return _text; }
    const std::vector<Key>& Keys() const { return _keys; }
    /// The back key was released.
    bool Back() const { return _back; }
    bool IsPaused() const { return _paused; }
    /// In the background, and nothing came that calls for a frame.
    bool IsSuspended() const { return _paused && _nextPaused && !_nextQuit; }

    Event<bool> PausedChanged;
    Event<> QuitRequested;

 private:
    struct TouchEvent {
        TouchPhase phase;
        int finger;
        Vector2 position;
    };
    Touch* Find(int finger);

    std::vector<TouchEvent> _queue;
    std::string _nextText;
    std::vector<Key> _nextKeys;
    bool _nextBack = false;
    bool _nextPaused = false;
    bool _nextQuit = false;

    std::vector<Touch> _touches;
    Vector2 _pointer{0, 0};
    std::string _text;
    std::vector<Key> _keys;
    bool _back = false;
    bool _paused = false;
};

}  // namespace platform
