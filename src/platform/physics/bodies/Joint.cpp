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
    fields.Get("lowest", _lowest);
    fields.Get("highest", _highest);
}

void Joint::OnCreate() { TakeRest(); }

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
    TakeRest();
    if (_simulation) _simulation->Drop(*this);
}

void Joint::SetLimits(Vector3 lowest, Vector3 highest) {
    _lowest = lowest;
    _highest = highest;
    if (_simulation) _simulation->Drop(*this);
}

void Joint::TakeRest() {
    RigidBody* partner = _connected.Get();
    if (_restPartner || !partner || partner->Object() == Object()) return;
    _restPartner = partner;
    _restPoint = partner->Object()->ToLocal(Object()->ToWorld(_anchor));
    _restTurn = Inverse(partner->Object()->Rotation()) * Object()->Rotation();
}

}  // namespace platform
