#pragma once

#include "design/Namespace.h"
#include "platform/base/math/Polygon.h"
#include "platform/scene/Component.h"

namespace game {

/// The border of the global map, a polygon in the x-z plane: `"polygon": [[x, z], …]`.
class MapBorder final : public Component {
 public:
    void Read(Fields& fields) override;

    /// Moves a point outside the border onto it, along z towards the map's middle. Unchanged when it is
    /// inside or when no edge lies that way.
    Vector3 GetPoint(Vector3 rowPoint) const;

    platform::Polygon Polygon;
    std::vector<Handle<SceneObject>> PointsList;  ///< for templates; no code reads it
};

}  // namespace game
