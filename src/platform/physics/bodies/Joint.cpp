/*
 * Keeps a joint's settings and the pose it counts angles from, and leaves the Bullet constraint to
 * `Simulation`. A change of partner or limits discards the constraint, and the next step builds it
 * anew.
 */
#include "platform/physics/bodies/Joint.h"

#include "platform/base/Math.h"
#include "platform/physics/Physics.h"
#include "platform/physics/bodies/Simulation.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

#include <BulletDynamics/ConstraintSolver/btTypedConstraint.h>

namespace platform {

Joint::Joint() = default;
Joint::~Joint() = default;

void Joint::Read(Fields& fields) {
    fields.Get("connected", _connected);
    fields.Get("anchor", _anchor);
    fields.Get("minAngles", _minAngles);
    fields.Get("maxAngles", _maxAngles);
}

void Joint::OnCreate() { CaptureRestPose(); }

void Joint::OnEnable() {
    _simulation = &GetWorld().Single<Physics>().GetSimulation();
    _simulation->Add(*this);
}

void Joint::OnDisable() {
    if (_simulation) _simulation->Remove(*this);
    _simulation = nullptr;
}

void Joint::SetConnected(RigidBody* body) {
    _connected = body;
    CaptureRestPose();
    if (_simulation) _simulation->Invalidate(*this);
}

void Joint::SetLimits(Vector3 minAngles, Vector3 maxAngles) {
    _minAngles = minAngles;
    _maxAngles = maxAngles;
    if (_simulation) _simulation->Invalidate(*this);
}

// Runs once for the first valid partner, so later reconnections don't shift the zero of the
// angles. With the partner at 90 degrees about y and this object at 120, the rest rotation is 30.
void Joint::CaptureRestPose() {
    RigidBody* partner = _connected.Get();
    if (_restPartner || !partner || partner->Object() == Object()) return;
    _restPartner = partner;
    _restPoint = partner->Object()->ToLocal(Object()->ToWorld(_anchor));
    _restRotation = Inverse(partner->Object()->Rotation()) * Object()->Rotation();
}

}  // namespace platform
