/*
 * Holds the settings of a body and passes its work on to a Bullet body that `Simulation` creates
 * when a step or a setter first needs it. Changing mass, gravity or the kinematic flag discards
 * that body; the saved velocities carry the motion over to the next one. While none exists, the
 * getters answer from those saved values.
 */
#include "platform/physics/bodies/RigidBody.h"

#include "platform/physics/Bullet.h"
#include "platform/physics/Physics.h"
#include "platform/physics/bodies/BulletBody.h"
#include "platform/physics/bodies/Simulation.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

namespace platform {

RigidBody::RigidBody() = default;
RigidBody::~RigidBody() = default;

void RigidBody::Read(Fields& fields) {
    fields.Get("mass", _mass);
    fields.Get("drag", _drag);
    fields.Get("angularDrag", _angularDrag);
    fields.Get("kinematic", _kinematic);
    fields.Get("gravity", _gravity);
}

void RigidBody::OnEnable() {
    Physics& physics = GetWorld().Single<Physics>();
    _simulation = &physics.GetSimulation();
    _simulation->Add(*this);
    // Colliders on and below the object may now belong to this body instead of one further up.
    physics.AttachSubtree(*Object());
}

void RigidBody::OnDisable() {
    if (!_simulation) return;
    Physics& physics = GetWorld().Single<Physics>();
    physics.Refresh();  // colliders that were just reparented must not keep pointing at it
    _simulation->Remove(*this);
    _simulation = nullptr;
    // Must follow `Remove`, which saves the current velocities on its way; a body enabled again
    // starts at rest.
    _savedVelocity = _savedAngularVelocity = {0, 0, 0};
    physics.AttachSubtree(*Object());
}

void RigidBody::OnMoved() {
    // `Simulation` moves the object too, when it writes its results; those moves are no teleports.
    if (_simulation && !_simulation->IsWriting()) _teleported = true;
}

void RigidBody::SetMass(float mass) {
    _mass = mass;
    if (_simulation) _simulation->Invalidate(*this);
}

void RigidBody::SetKinematic(bool kinematic) {
    if (kinematic == _kinematic) return;
    _kinematic = kinematic;
    if (_simulation) _simulation->Invalidate(*this);
    // Cleared after `Invalidate`, which has just filled them, so a change of mode starts from
    // rest.
    _savedVelocity = _savedAngularVelocity = {0, 0, 0};
}

void RigidBody::SetGravity(bool gravity) {
    if (gravity == _gravity) return;
    _gravity = gravity;
    // Gravity is applied when the Bullet body is created, so a new one is needed.
    if (_simulation) _simulation->Invalidate(*this);
}

// Null for a kinematic or disabled body, which turns the setters below into no-ops.
btRigidBody* RigidBody::DynamicBody() {
    return _simulation && !_kinematic ? _simulation->EnsureCreated(*this) : nullptr;
}

Vector3 RigidBody::Velocity() const {
    if (_kinematic) return {0, 0, 0};
    return _bullet ? FromBullet(_bullet->body->getLinearVelocity()) : _savedVelocity;
}

Vector3 RigidBody::AngularVelocity() const {
    if (_kinematic) return {0, 0, 0};
    return _bullet ? FromBullet(_bullet->body->getAngularVelocity()) : _savedAngularVelocity;
}

bool RigidBody::IsSleeping() const { return _kinematic || (_bullet && !_bullet->body->isActive()); }

void RigidBody::SetVelocity(Vector3 velocity) {
    btRigidBody* body = DynamicBody();
    if (!body) return;
    body->setLinearVelocity(ToBullet(velocity));
    // Setting a velocity does not wake a sleeping Bullet body, and a sleeping one is not moved.
    body->activate();
}

void RigidBody::SetAngularVelocity(Vector3 spin) {
    btRigidBody* body = DynamicBody();
    if (!body) return;
    body->setAngularVelocity(ToBullet(spin));
    body->activate();
}

void RigidBody::AddImpulse(Vector3 impulse) {
    btRigidBody* body = DynamicBody();
    if (!body) return;
    body->applyCentralImpulse(ToBullet(impulse));
    body->activate();
}

void RigidBody::AddAngularImpulse(Vector3 impulse) {
    btRigidBody* body = DynamicBody();
    if (!body) return;
    body->applyTorqueImpulse(ToBullet(impulse));
    body->activate();
}

}  // namespace platform
