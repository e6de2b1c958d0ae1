#pragma once

#include "design/Namespace.h"
#include "platform/input/Input.h"
#include "platform/scene/SceneObject.h"

#include <optional>

namespace platform {
class Camera;
class Collider;
}  // namespace platform

namespace game {

/// Pans the map camera's rig, on which it sits. The first touch grabs the ground point under it; released,
/// the rig glides on. The rig stays at height 0 and inside the clamp rectangle.
class CameraDrag final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnLateFrame() override;

    /// Nothing moves before it.
    void Init() { _isInited = true; }
    void SetEnable(bool state);
    void Stop();
    /// Moves to the target, or as near as the bounds allow. Touches are ignored until it arrives.
    void Focus(Vector3 target);
    /// Whether there is a first touch, in that phase.
    bool CheckTouchPhase(TouchPhase phase) const;

    static constexpr float FocusSpeed = 100;  ///< units per second

    Handle<platform::Camera> Camera;
    Handle<platform::Collider> Collider;  ///< the drag surface
    Vector2 clampX{0, 0}, clampZ{0, 0};   ///< minimum and maximum

 private:
    const Touch* FirstTouch() const;
    std::optional<Vector3> SurfacePoint(Vector2 screenPoint) const;
    Vector3 Clamped(Vector3 position) const;
    void TargetPosFromClampPosC(Vector3 position) { Object()->SetPosition(Clamped(position)); }

    Vector3 _grabPoint{0, 0, 0};
    Vector3 _velocity{0, 0, 0};  // per frame
    Vector3 _focusTarget{0, 0, 0};
    bool _isInited = false;
    bool _isDragEnabled = true;
    bool _isDragging = false;
    bool _isFocusing = false;
};

}  // namespace game
