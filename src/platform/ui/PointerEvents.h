#pragma once

#include "platform/base/Life.h"
#include "platform/base/Vector.h"
#include "platform/scene/SceneObject.h"

#include <string>

namespace platform {

class Camera;
enum class Key;

/// What a finger does, as the elements below it hear it. The same record serves from press to release.
struct PointerEvent {
    int id = 0;              ///< of the touch; Input::Mouse for the mouse
    Vector2 position{0, 0};  ///< screen pixels from the lower left corner
    Vector2 movement{0, 0};  ///< since the last frame
    Vector2 pressPosition{0, 0};
    double time = 0;  ///< seconds, unscaled; tells a double tap from two taps
    bool isDragging = false;
    /// An element that switches this off when it hears OnPotentialDrag gets its drag with the first movement.
    bool useDragThreshold = true;

    Handle<SceneObject> over;     ///< the topmost element under the finger now
    Handle<SceneObject> pressed;  ///< the element that took the press
    Handle<SceneObject> dragged;  ///< the element that gets the drag
    Handle<Camera> camera;        ///< through which the pressed canvas is seen; none for one over the screen
};

// An element hears of pointers by deriving from one or more of these beside Component. An event that an
// element does not handle goes to its nearest parent that does.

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
    /// Pressed and let go on this element, without a drag in between.
    virtual void OnPointerClick(PointerEvent&) = 0;

 protected:
    ~ClickHandler() = default;
};

/// Hears of a finger that comes over the element or anything below it, also of one that was pressed
/// elsewhere.
class HoverHandler {
 public:
    virtual void OnPointerEnter(PointerEvent&) {}
    virtual void OnPointerExit(PointerEvent&) {}

 protected:
    ~HoverHandler() = default;
};

class DragHandler {
 public:
    virtual void OnPotentialDrag(PointerEvent&) {}  ///< pressed: the place to switch the threshold off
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
    /// Something was dragged from `event.dragged` and let go over this element.
    virtual void OnDrop(PointerEvent&) = 0;

 protected:
    ~DropHandler() = default;
};

/// Gets what the player types while the element is selected.
class TextInputHandler {
 public:
    virtual void OnTextInput(const std::string& text) = 0;
    virtual void OnKey(Key key) = 0;

 protected:
    ~TextInputHandler() = default;
};

/// Hears when the element becomes the one that the interface has selected, and when another one does.
class SelectHandler {
 public:
    virtual void OnSelect() {}
    virtual void OnDeselect() {}

 protected:
    ~SelectHandler() = default;
};

}  // namespace platform
