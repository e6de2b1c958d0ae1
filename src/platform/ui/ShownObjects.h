#pragma once

#include "platform/base/Vector.h"
#include "platform/scene/SceneObject.h"

#include <string>
#include <vector>

namespace platform {

/// An element as a player sees it. Scripts and tests find elements by it and tap them like a finger.
struct ShownObject {
    Handle<SceneObject> object;
    std::string name;
    Rect rect;         ///< the part that shows, in pixels of the screen
    std::string text;  ///< its own, or what is written on a button
    bool isReachable;  ///< a finger on its centre lands on it, on something in it, or on what it is part of
};

/// What the interface shows now: canvas by canvas, the highest first, parents before their children.
std::vector<ShownObject> ShownObjects(World& world);

}  // namespace platform
