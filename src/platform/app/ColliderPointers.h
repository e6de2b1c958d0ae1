#pragma once

#include "platform/base/Life.h"
#include "platform/base/Vector.h"

#include <map>

namespace platform {

class SceneObject;
class World;
struct Touch;

/// Implemented by a component on a 3D collider, or on one of its parents, to receive touches.
class ColliderPressHandler {
 public:
    virtual void OnColliderDown(const Touch& touch) = 0;
    /// Always follows a down, wherever the finger is by then. The touch's phase is Ended or Cancelled.
    virtual void OnColliderUp(const Touch& touch) = 0;

 protected:
    ~ColliderPressHandler() = default;
};

/// Raycasts each new touch that misses the UI into the scene and dispatches it to a ColliderPressHandler, in
/// Stage::Pointers: `world.Single<ColliderPointers>()`.
class ColliderPointers {
 public:
    explicit ColliderPointers(World& world);

 private:
    void Step();
    SceneObject* Pick(Vector2 screenPoint) const;

    World& _world;
    std::map<int, Handle<SceneObject>> _pressed;  // by finger
};

}  // namespace platform
