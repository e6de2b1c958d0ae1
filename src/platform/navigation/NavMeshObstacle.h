#pragma once

#include "platform/navigation/Footprint.h"
#include "platform/scene/Component.h"

namespace platform {

class Pathfinder;

/// Carves an upright box or cylinder out of the navmesh while it is enabled: a tree, a chest, a closed gate.
/// A hazard stays walkable, but a path may avoid it: a trap.
class NavMeshObstacle final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnMoved() override;

    // In local space.
    void SetBox(Vector3 center, Vector3 size);
    void SetCylinder(Vector3 center, float radius, float height);
    void SetHazard(bool hazard);

 private:
    friend class Pathfinder;

    enum class Shape { Box, Cylinder };

    Footprint ComputeFootprint() const;

    Shape _shape = Shape::Box;
    Vector3 _center{0, 0, 0};
    Vector3 _size{1, 1, 1};  // cylinder: diameter, height, diameter
    bool _hazard = false;

    Pathfinder* _pathfinder = nullptr;
    Footprint _footprint;  // as last applied by Pathfinder
    bool _changed = false;
};

}  // namespace platform
