/*
 * Decides on a swipe once, when the drag begins: a movement exactly as long as the threshold does
 * not count.
 */
#include "ui/controls/SwipeControl.h"

#include "platform/base/Math.h"
#include "platform/scene/Fields.h"

namespace game {

void SwipeControl::Read(Fields& fields) { fields.Get("threshold", _swipeThreshold); }

void SwipeControl::OnBeginDrag(PointerEvent& event) {
    if (Length(event.movement) > _swipeThreshold) Swiped.Raise(event.movement);
}

}  // namespace game
