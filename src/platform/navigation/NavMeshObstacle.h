#pragma once

#include "platform/navigation/Footprint.h"
#include "platform/scene/Component.h"

namespace platform {

class Pathfinder;

/// Carves an upright box or cylinder out of the navmesh while it is enabled, such as a tree or a chest, or
/// marks it there as another area, such as a trap.
class NavMeshObstacle final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnMoved() override;

    // In local space.
    void SetBox(Vector3 center, Vector3 size);
    void SetCylinder(Vector3 center, float radius, float height);
    void SetArea(NavArea area);
    NavArea Area() const { return _area; }

 private:
    friend class Pathfinder;

    enum class Shape { Box, Cylinder };

    Footprint ComputeFootprint() const;

    Shape _shape = Shape::Box;
    Vector3 _center{0, 0, 0};
    Vector3 _size{1, 1, 1};  // cylinder: diameter, height, diameter
    NavArea _area = NavArea::Blocked;

    Pathfinder* _pathfinder = nullptr;
    Footprint _footprint;  // as last applied by Pathfinder
    bool _changed = false;
};

}  // namespace platform
