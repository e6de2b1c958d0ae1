#pragma once

#include "design/Namespace.h"
#include "platform/base/Vector.h"
#include "platform/scene/Component.h"

#include <vector>

namespace game {

/// Turns its object about the vertical axis, at once or smoothly. Enabled only while it turns, since a base
/// has hundreds of them.
class BuilderRotationController final : public Component {
 public:
    void OnLateFrame() override;

    /// `speed` is in degrees per 1/60 second. A smooth turn takes the shorter arc.
    void SetRotation(float angle, bool instant, float speed = 5);
    SceneObject* Transform() const { return Object(); }

 private:
    float _nextAngle = 0, _currentAngle = 0, _rotationSpeed = 0;
};

/// The selection frame: four corner markers that pulse diagonally.
class BuilderSelectorController final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnFrame() override;

    /// From the frame's space to the world.
    Vector3 GetPosition(Vector3 position) const;
    Quaternion GetRotation(Quaternion rotation) const;

    Vector2 Size{0, 0};

 private:
    std::vector<Handle<SceneObject>> Corners;  // -x-z, +x-z, -x+z, +x+z
    std::vector<Handle<SceneObject>> CornersMeshes;
    float CornerMeshesAmplitude = 1;
    float CornerMeshesSpeed = 1;  // radians per second
    float _timer = 0;
    Vector2 _sizeOld{0, 0};
};

}  // namespace game
