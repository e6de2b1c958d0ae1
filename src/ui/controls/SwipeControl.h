#pragma once

#include "design/Namespace.h"
#include "platform/base/Event.h"
#include "platform/ui/PointerEvents.h"

namespace game {

/// Tells of strokes over its element, for screens whose pages are turned with a finger.
class SwipeControl final : public Component, public DragHandler {
 public:
    void Read(Fields& fields) override;

    Event<Vector2> Swiped;  ///< with the first movement, in pixels
    Event<> SwipeEnded;

    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent&) override {}
    void OnEndDrag(PointerEvent&) override { SwipeEnded.Raise(); }

 private:
    float _swipeThreshold = 1;  // a first movement that is no longer is no stroke
};

}  // namespace game
