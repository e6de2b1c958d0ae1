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

/// Turns the touches of each frame into events of the elements under them, in Stage::Pointers, and knows
/// which element is selected: `world.Single<Pointers>()`. PointerEvents.h has the events and who gets them.
class Pointers {
 public:
    explicit Pointers(World& world);
    ~Pointers();

    /// Whoever owns the input says where the touches come from.
    void ReadFrom(Input& input) { _input = &input; }
    /// None in a world without input.
    Input* GetInput() const { return _input; }

    /// Whether the finger is over the interface now, also in the frame in which it lets go.
    bool IsOver(int finger) const;
    bool IsAnyOver() const;
    /// Where the mouse is, or the finger that came first, in pixels of the screen.
    Vector2 Position() const;

    /// The topmost element that takes hits at a point of the screen; none when the world lies open there.
    SceneObject* HitTest(Vector2 screenPoint) const;

    /// The element that gets what the player types, or none.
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
    std::vector<std::unique_ptr<Pointer>>
        _pointers;  // one for each touch; handlers may cause others to be made
    Handle<SceneObject> _selected;
};

}  // namespace platform
