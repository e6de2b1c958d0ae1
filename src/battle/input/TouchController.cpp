/*
 * Follows each finger from touch to lift and raises the static gesture events. OnFrame opens a
 * record when a touch begins and hands later phases to Process, which decides between tap and
 * swipe. Records stay after the lift, so IsOverUI still answers for the latest touch.
 */
#include "battle/input/TouchController.h"

#include "platform/base/Math.h"
#include "platform/input/Input.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvases.h"
#include "platform/ui/Pointers.h"

namespace game {

void TouchController::Read(Fields& fields) {
    fields.Get("swipeMinimalDistance", SwipeMinimalDistance);
    fields.Get("distanceFromHeight", DistanceFromHeight);
}

bool TouchController::IsOverUI(int fingerId) const {
    const auto it = _swipeInfos.find(fingerId);
    return it != _swipeInfos.end() && it->second.IsOverUI;
}

void TouchController::OnFrame() {
    const Pointers& pointers = GetWorld().Single<Pointers>();
    if (!pointers.GetInput()) return;
    for (const Touch& touch : pointers.GetInput()->Touches()) {
        if (touch.phase == TouchPhase::Began) {
            // The UI test is made once, here; sliding onto or off an element later does not change
            // it. A reused finger id overwrites its old record.
            _swipeInfos[touch.finger] = {touch.position, touch.position, pointers.IsOver(touch.finger),
                                         false};
        } else if (const auto it = _swipeInfos.find(touch.finger); it != _swipeInfos.end()) {
            // A finger that was already down when the scene started has no record and is skipped.
            Process(touch, it->second);
        }
    }
}

void TouchController::Process(const Touch& touch, SwipeInfo& info) const {
    const TouchControllerGesture gesture{touch.finger, info.StartPosition, touch.position,
                                         touch.position - info.LastPosition};
    if (info.IsSwipe) {
        const bool isLifted = touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
        (isLifted ? OnSwipeEnd : OnSwipe).Raise(gesture);
    } else if (touch.phase == TouchPhase::Ended) {
        // A touch cancelled before it became a swipe raises nothing.
        OnSimpleTap.Raise(gesture);
    } else if (touch.phase == TouchPhase::Moved) {
        const Vector2 screen = GetWorld().Single<Canvases>().ScreenSize();
        const Vector2 distance =
            (touch.position - info.StartPosition) / (DistanceFromHeight ? screen.y : screen.x);
        // Measured from the start, so slow drags count too. On a screen 1000 pixels high with the
        // default limit of 0.01, 10 pixels are not enough and 11 are.
        info.IsSwipe = Length(distance) > SwipeMinimalDistance;
        if (info.IsSwipe) OnSwipeStart.Raise(gesture);
    }
    // Has to come last, as SwipeVector is the difference from the previous position.
    info.LastPosition = touch.position;
}

}  // namespace game
