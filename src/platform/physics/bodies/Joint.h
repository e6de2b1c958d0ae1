#pragma once

#include "platform/base/Vector.h"
#include "platform/physics/bodies/RigidBody.h"

#include <memory>

class btTypedConstraint;

namespace platform {

/// Holds the body of its object to another one at one point and limits how far it turns there: a shoulder, a
/// knee. The angles count from the pose in which it first got its partner.
class Joint final : public Component {
 public:
    Joint();
    ~Joint() override;
    void Read(Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    RigidBody* Connected() const { return _connected.Get(); }
    /// None, or its own body: it holds nothing.
    void SetConnected(RigidBody* body);
    /// Degrees about the axes of its object at rest. Those about y stay within 90.
    void SetLimits(Vector3 minAngles, Vector3 maxAngles);

 private:
    friend class Simulation;

    void CaptureRestPose();

    Handle<RigidBody> _connected;
    Vector3 _anchor{0, 0, 0};
    Vector3 _minAngles{-30, -30, -30};
    Vector3 _maxAngles{30, 30, 30};

    // The rest pose, in the space of the first partner.
    Handle<RigidBody> _restPartner;
    Vector3 _restPoint{0, 0, 0};
    Quaternion _restRotation = NoRotation;

    Simulation* _simulation = nullptr;
    std::unique_ptr<btTypedConstraint> _constraint;
};

}  // namespace platform
