#pragma once

#include "design/Namespace.h"
#include "platform/base/Event.h"
#include "platform/ui/PointerEvents.h"

namespace game {

/// Reports swipes over its element, for paged screens.
class SwipeControl final : public Component, public DragHandler {
 public:
    void Read(Fields& fields) override;

    Event<Vector2> Swiped;  ///< with the first movement, in pixels
    Event<> SwipeEnded;

    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent&) override {}
    void OnEndDrag(PointerEvent&) override { SwipeEnded.Raise(); }

 private:
    float _swipeThreshold = 1;  // pixels that the first movement must exceed
};

}  // namespace game
