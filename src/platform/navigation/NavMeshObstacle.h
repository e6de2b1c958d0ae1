#pragma once

#include "platform/navigation/Footprint.h"
#include "platform/scene/Component.h"

namespace platform {

class Pathfinder;

/// Keeps walkers off the ground under it while it is running: a tree, a chest, a closed gate. It stands
/// upright; paths go around it with room for the walker.
class NavMeshObstacle final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnMoved() override;

    // In the space of its object.
    void SetBox(Vector3 center, Vector3 size);
    void SetCylinder(Vector3 center, float radius, float height);

 private:
    friend class Pathfinder;

    enum class Shape { Box, Cylinder };

    Footprint ComputeFootprint() const;

    Shape _shape = Shape::Box;
    Vector3 _center{0, 0, 0};
    Vector3 _size{1, 1, 1};  // of a cylinder: its width, its height, its width

    Pathfinder* _pathfinder = nullptr;
    Footprint _footprint;  // that Paths works with
    bool _changed = false;
};

}  // namespace platform
