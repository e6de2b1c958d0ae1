#pragma once

#include "platform/base/Vector.h"
#include "platform/scene/SceneObject.h"

#include <string>
#include <vector>

namespace platform {

/// An element of the interface or a thing in the world as a player sees it. Scripts and tests find objects by
/// it and tap them like a finger.
struct VisibleObject {
    Handle<SceneObject> object;
    std::string name;
    Rect rect;         ///< the part that shows, in pixels of the screen
    std::string text;  ///< its own, or what is written on a button
    /// A finger on its centre lands on it, on something in it, or on what it is part of. A thing in the world
    /// is only out of reach behind the interface.
    bool isReachable;
};

/// What shows now: the interface canvas by canvas, the highest first, parents before their children; then the
/// world.
std::vector<VisibleObject> VisibleObjects(World& world);

}  // namespace platform
