#pragma once

#include "platform/ui/Element.h"
#include "platform/ui/PointerEvents.h"

namespace platform {

class ScrollList;

/// The track of a ScrollList's vertical scroll bar. Dragging its handle scrolls the list; a press beside the
/// handle jumps there.
class Scrollbar final : public ElementComponent, public PressHandler, public DragHandler {
 public:
    void Read(Fields& fields) override;

    void OnPointerDown(PointerEvent& event) override;
    void OnPotentialDrag(PointerEvent& event) override { event.useDragThreshold = false; }
    void OnDrag(PointerEvent& event) override;

 private:
    Handle<ScrollList> _list;
    Handle<RectTransform> _handle;
    float _grabOffset = 0;  // from the handle's centre to the pointer
};

}  // namespace platform
