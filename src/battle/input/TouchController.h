#pragma once

#include "design/Namespace.h"
#include "platform/base/Event.h"
#include "platform/base/Vector.h"
#include "platform/scene/Component.h"

#include <map>

namespace platform {
struct Touch;
}

namespace game {

/// Positions are screen pixels.
struct TouchControllerGesture {
    int FingerId;
    Vector2 StartPosition;
    Vector2 Position;
    Vector2 SwipeVector;  ///< the movement since the previous frame
};

/// Turns touches into swipe and tap gestures, and remembers which fingers went down on the UI, so that the
/// joystick and the builder can ignore those. One per location scene. The mouse and key bindings arrive as
/// ordinary touches.
class TouchController final : public Component {
 public:
    static constexpr int FrameOrder = -10;  // listeners act on a gesture in the same frame

    // Static, so they outlive scenes: subscribe with an owner.
    static inline Event<const TouchControllerGesture&> OnSwipeStart;
    static inline Event<const TouchControllerGesture&> OnSwipe;     ///< every later frame, moving or not
    static inline Event<const TouchControllerGesture&> OnSwipeEnd;  ///< also when the touch is cancelled
    static inline Event<const TouchControllerGesture&> OnSimpleTap;

    void Read(Fields& fields) override;
    void OnCreate() override { _instance = this; }
    void OnFrame() override;

    /// Whether the finger's latest touch began over a UI element. False without a controller.
    static bool IsFingerOverUIElement(int fingerId) { return _instance && _instance->IsOverUI(fingerId); }
    bool IsOverUI(int fingerId) const;

    float SwipeMinimalDistance = 0.01f;  ///< in screen heights
    bool DistanceFromHeight = true;      ///< false: in screen widths

 private:
    struct SwipeInfo {
        Vector2 StartPosition;
        Vector2 LastPosition;
        bool IsOverUI;
        bool IsSwipe;
    };

    void Process(const Touch& touch, SwipeInfo& info) const;

    static inline Handle<TouchController> _instance;
    std::map<int, SwipeInfo> _swipeInfos;
};

}  // namespace game
