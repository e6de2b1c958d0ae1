/*
 * Turns a pointer position on the track into a vertical position for the ScrollList above, and
 * passes the horizontal one back unchanged. A press finds the list and the grab point, which later
 * drags reuse.
 */
#include "platform/ui/elements/Scrollbar.h"

#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/ScrollList.h"

#include <cmath>

namespace platform {

void Scrollbar::Read(Fields& fields) { fields.Need("handle", _handle); }

void Scrollbar::OnPointerDown(PointerEvent& event) {
    _list = Object()->FindAbove<ScrollList>();
    Vector2 point;
    if (!_handle || !_handle->ScreenToLocal(event.position, point)) return;
    const float offset = point.y - _handle->LocalRect().Center().y;
    // A press beside the handle centres it on the pointer.
    _grabOffset = std::abs(offset) <= _handle->Size().y / 2 ? offset : 0;
    OnDrag(event);
}

void Scrollbar::OnDrag(PointerEvent& event) {
    Vector2 point;
    if (!_list || !_handle || !Group::AllowsInteraction(*GetRect()) ||
        !GetRect()->ScreenToLocal(event.position, point))
        return;
    const Rect track = GetRect()->LocalRect();
    const float travel = track.height - _handle->Size().y;
    if (travel <= 0) return;
    // With a track of 400 and a handle of 100, a handle bottom 150 above the track's gives 150 /
    // 300 = 0.5.
    const float handleBottom = point.y - _grabOffset - _handle->Size().y / 2;
    _list->SetNormalizedPosition({_list->NormalizedPosition().x, (handleBottom - track.y) / travel});
}

}  // namespace platform
