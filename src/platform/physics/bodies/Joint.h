#pragma once

#include "platform/base/Vector.h"
#include "platform/physics/bodies/RigidBody.h"

#include <memory>

class btTypedConstraint;

namespace platform {

/// Ball joint with angle limits between its object's rigid body and another: a shoulder, a knee. Angles are
/// measured from the pose in which it was first connected.
class Joint final : public Component {
 public:
    Joint();
    ~Joint() override;
    void Read(Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    RigidBody* Connected() const { return _connected.Get(); }
    /// Null, or its own body, disconnects it.
    void SetConnected(RigidBody* body);
    /// Degrees about its local axes at rest; y must stay within 90.
    void SetLimits(Vector3 minAngles, Vector3 maxAngles);

 private:
    friend class Simulation;

    void CaptureRestPose();

    Handle<RigidBody> _connected;
    Vector3 _anchor{0, 0, 0};
    Vector3 _minAngles{-30, -30, -30};
    Vector3 _maxAngles{30, 30, 30};

    // The rest pose, in the space of the first connected body.
    Handle<RigidBody> _restPartner;
    Vector3 _restPoint{0, 0, 0};
    Quaternion _restRotation = NoRotation;

    Simulation* _simulation = nullptr;
    std::unique_ptr<btTypedConstraint> _constraint;
};

}  // namespace platform
