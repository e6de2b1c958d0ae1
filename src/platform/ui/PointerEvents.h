#pragma once

#include "platform/base/Life.h"
#include "platform/base/Vector.h"
#include "platform/scene/SceneObject.h"

#include <string>

namespace platform {

class Camera;
enum class Key;

/// The state of one pointer, passed to handlers. The same object lives from press to release.
struct PointerEvent {
    int id = 0;              ///< of the touch; Input::Mouse for the mouse
    Vector2 position{0, 0};  ///< screen pixels from the lower left corner
    Vector2 movement{0, 0};  ///< since the last frame
    Vector2 pressPosition{0, 0};
    double time = 0;  ///< unscaled seconds, for double taps
    bool isDragging = false;
    /// Cleared in OnPotentialDrag, it starts the drag with the first movement.
    bool useDragThreshold = true;

    Handle<SceneObject> over;     ///< the topmost element under the finger now
    Handle<SceneObject> pressed;  ///< the element that took the press
    Handle<SceneObject> dragged;  ///< the element that gets the drag
    Handle<Camera> camera;        ///< of the pressed canvas; null for an overlay
};

// A component receives pointer events by implementing these interfaces. An unhandled event bubbles up to the
// nearest parent with a handler.

class PressHandler {
 public:
    virtual void OnPointerDown(PointerEvent&) {}
    /// Always follows a down, on the same element, wherever the finger is by then; earlier when the finger
    /// begins to drag something else, such as the list around a button.
    virtual void OnPointerUp(PointerEvent&) {}

 protected:
    ~PressHandler() = default;
};

class ClickHandler {
 public:
    /// Pressed and released on this element, without a drag in between.
    virtual void OnPointerClick(PointerEvent&) = 0;

 protected:
    ~ClickHandler() = default;
};

/// A pointer enters or leaves the element or its children, wherever it was pressed.
class HoverHandler {
 public:
    virtual void OnPointerEnter(PointerEvent&) {}
    virtual void OnPointerExit(PointerEvent&) {}

 protected:
    ~HoverHandler() = default;
};

class DragHandler {
 public:
    virtual void OnPotentialDrag(PointerEvent&) {}  ///< on press; may clear useDragThreshold
    virtual void OnBeginDrag(PointerEvent&) {}
    virtual void OnDrag(PointerEvent&) = 0;
    virtual void OnEndDrag(PointerEvent&) {}  ///< after the drop

 protected:
    ~DragHandler() = default;
};

class ScrollHandler {
 public:
    /// Mouse wheel steps over the element; positive scrolls down.
    virtual void OnScroll(float steps) = 0;

 protected:
    ~ScrollHandler() = default;
};

class DropHandler {
 public:
    /// A drag of `event.dragged` ended over this element.
    virtual void OnDrop(PointerEvent&) = 0;

 protected:
    ~DropHandler() = default;
};

/// Receives text input while the element has the focus.
class TextInputHandler {
 public:
    virtual void OnTextInput(const std::string& text) = 0;
    virtual void OnKey(Key key) = 0;

 protected:
    ~TextInputHandler() = default;
};

/// The element gains or loses the focus.
class SelectHandler {
 public:
    virtual void OnSelect() {}
    virtual void OnDeselect() {}

 protected:
    ~SelectHandler() = default;
};

}  // namespace platform
