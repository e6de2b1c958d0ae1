#pragma once

#include "platform/base/Vector.h"
#include "platform/scene/SceneObject.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// A UI element or a 3D object that is on the screen, for scripts and tests. A 3D object is visible where a
/// renderer or a collider on or below it lies in a camera's frustum; occlusion is not tested.
struct VisibleObject {
    Handle<SceneObject> object;
    Rect rect;  ///< the visible part, in screen pixels
    bool isUi;

    /// Its own label, or the labels on a button.
    std::string Text() const;
    /// Where a touch lands on it, on a child or on a parent; the centre if possible. A 3D object is reachable
    /// wherever the UI does not cover it.
    std::optional<Vector2> FindTouchPoint() const;
};

/// Implemented by a component whose UI element shows changing data, such as the item in a cell. A path finds
/// the element as "@alias".
class Aliased {
 public:
    virtual ~Aliased() = default;
    virtual std::string_view Alias() const = 0;
};

/// The UI canvas by canvas, the topmost first, parents before children; then 3D objects in hierarchy order.
std::vector<VisibleObject> VisibleObjects(World& world);

/// The first match of "Name", of "Parent/Name" (any descendant of Parent), or the n-th, from 0, of "Name[n]".
/// Every segment of a path may have an index.
std::optional<VisibleObject> FindVisible(World& world, std::string_view path);

}  // namespace platform
