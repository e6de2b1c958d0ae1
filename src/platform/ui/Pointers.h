#pragma once

#include "platform/base/Life.h"
#include "platform/base/Vector.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/PointerEvents.h"

#include <memory>
#include <vector>

namespace platform {

class Graphic;
class Input;
struct Touch;
class World;

/// The UI event system: hit-tests each frame's touches in Stage::Pointers, dispatches the events of
/// PointerEvents.h and tracks the focus. `world.Single<Pointers>()`.
class Pointers {
 public:
    explicit Pointers(World& world);
    ~Pointers();

    /// Called by the owner of the input.
    void ReadFrom(Input& input) { _input = &input; }
    /// Null in a world without input.
    Input* GetInput() const { return _input; }

    /// Whether the finger is over the UI, including the frame of its release.
    bool IsOver(int finger) const;
    bool IsAnyOver() const;
    /// Of the mouse or the first finger, in screen pixels.
    Vector2 Position() const;

    /// The topmost hit-testable element at a screen point, or null.
    SceneObject* HitTest(Vector2 screenPoint) const;

    /// The element with the keyboard focus, or null.
    SceneObject* Selected() const { return _selected.Get(); }
    void Select(SceneObject* object);

 private:
    struct Pointer;

    void Step();
    void Update(Pointer& pointer, const Touch& touch);
    void Press(Pointer& pointer);
    void Drag(Pointer& pointer);
    void Release(Pointer& pointer, bool cancelled);
    void Hover(Pointer& pointer, const SceneObject* over);
    void DispatchTextInput();

    World& _world;
    Input* _input = nullptr;
    std::vector<std::unique_ptr<Pointer>> _pointers;  // one per touch; addresses stay stable during dispatch
    Handle<SceneObject> _selected;
};

}  // namespace platform
