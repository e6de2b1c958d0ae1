#include "platform/physics/bodies/Simulation.h"

#include "platform/physics/Bullet.h"
#include "platform/physics/Physics.h"
#include "platform/physics/bodies/Joint.h"
#include "platform/physics/bodies/RigidBodyParts.h"
#include "platform/physics/colliders/CollisionMesh.h"
#include "platform/physics/colliders/MeshCollider.h"
#include "platform/scene/SceneObject.h"

#include <algorithm>
#include <unordered_map>

#include <BulletCollision/CollisionShapes/btScaledBvhTriangleMeshShape.h>
#include <btBulletDynamicsCommon.h>
#include <glm/gtc/quaternion.hpp>

namespace platform {
namespace {

// What falls meets everything; the others meet only what falls.
constexpr int FixedGroup = 1;
constexpr int DrivenGroup = 2;
constexpr int FallingGroup = 4;

/// A collider that stands still, or is moved by its object alone.
struct Fixed {
    std::unique_ptr<btCollisionShape> shape;
    btCollisionObject object;
    Solid form;
};

std::unique_ptr<btCollisionShape> MakeShape(const Solid& form) {
    if (form.radius == 0) return std::make_unique<btBoxShape>(ToBullet(form.core));
    if (form.core.y == 0) return std::make_unique<btSphereShape>(form.radius);
    return std::make_unique<btCapsuleShape>(form.radius, 2 * form.core.y);
}

btTransform PlaceOf(const SceneObject& object) {
    return btTransform(ToBullet(object.Rotation()), ToBullet(object.Position()));
}
btTransform PlaceOf(const Solid& form) { return btTransform(ToBullet(form.axes), ToBullet(form.center)); }

int Depth(const SceneObject* object) {
    int depth = 0;
    for (; object->Parent(); object = object->Parent()) ++depth;
    return depth;
}

}  // namespace

/// Layers and figures decide for bodies as they do for everything else.
struct MeetFilter : btOverlapFilterCallback {
    explicit MeetFilter(const Physics& space) : physics(space) {}
    bool needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const override {
        if (!(a->m_collisionFilterGroup & b->m_collisionFilterMask)) return false;
        if (!(b->m_collisionFilterGroup & a->m_collisionFilterMask)) return false;
        const auto collider = [](const btBroadphaseProxy* it) {
            return static_cast<const Collider*>(
                static_cast<btCollisionObject*>(it->m_clientObject)->getUserPointer());
        };
        return physics.CanMeet(*collider(a), *collider(b));
    }
    const Physics& physics;
};

struct Simulation::Parts {
    explicit Parts(const Physics& physics) : filter(physics) {
        world.getPairCache()->setOverlapFilterCallback(&filter);
        world.setForceUpdateAllAabbs(false);
        world.setGravity({0, -9.81f, 0});
        world.getSolverInfo().m_solverMode |= SOLVER_USE_2_FRICTION_DIRECTIONS;  // else limbs creep for long
    }

    std::unordered_map<const Collider*, Fixed> fixed;
    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher{&configuration};
    btDbvtBroadphase boxes;
    btSequentialImpulseConstraintSolver solver;
    btDiscreteDynamicsWorld world{&dispatcher, &boxes, &solver, &configuration};
    MeetFilter filter;

    /// What lay on or beside it may fall now.
    void WakeAround(const btCollisionObject& object) {
        btVector3 low, high, otherLow, otherHigh;
        object.getCollisionShape()->getAabb(object.getWorldTransform(), low, high);
        const btVector3 spare(0.1f, 0.1f, 0.1f);
        for (int i = 0; i < world.getNonStaticRigidBodies().size(); ++i) {
            btRigidBody* body = world.getNonStaticRigidBodies()[i];
            if (body->isActive()) continue;
            body->getAabb(otherLow, otherHigh);
            if (TestAabbAgainstAabb2(low - spare, high + spare, otherLow, otherHigh)) body->activate();
        }
    }
};

Simulation::Simulation(Physics& physics) : _physics(physics), _parts(std::make_unique<Parts>(physics)) {}
Simulation::~Simulation() = default;

// Colliders without a body.

void Simulation::Place(Collider& collider) {
    const auto* mesh = collider.IsMesh() ? static_cast<const MeshCollider*>(&collider) : nullptr;
    if (mesh && (!mesh->_mesh || !mesh->_mesh->Shape())) return Remove(collider);
    const Solid& form = collider._form;
    auto [it, isNew] = _parts->fixed.try_emplace(&collider);
    Fixed& fixed = it->second;
    if (!isNew && (mesh || !fixed.form.HasSizeOf(form))) {
        Remove(collider);
        return Place(collider);
    }
    if (!isNew) _parts->WakeAround(fixed.object);
    fixed.object.setWorldTransform(mesh ? PlaceOf(*collider.Object()) : PlaceOf(form));
    if (!isNew) {
        _parts->world.updateSingleAabb(&fixed.object);
        return;
    }
    if (mesh) {
        fixed.shape = std::make_unique<btScaledBvhTriangleMeshShape>(mesh->_mesh->Shape(),
                                                                     ToBullet(mesh->WorldScale()));
    } else {
        fixed.shape = MakeShape(form);
    }
    fixed.form = form;
    fixed.object.setCollisionShape(fixed.shape.get());
    fixed.object.setUserPointer(&collider);
    fixed.object.setFriction(0.8f);
    _parts->world.addCollisionObject(&fixed.object, FixedGroup, FallingGroup);
}

void Simulation::Remove(Collider& collider) {
    const auto it = _parts->fixed.find(&collider);
    if (it == _parts->fixed.end()) return;
    if (it->second.shape) {
        _parts->WakeAround(it->second.object);
        _parts->world.removeCollisionObject(&it->second.object);
    }
    _parts->fixed.erase(it);
}

// Bodies.

void Simulation::Add(RigidBody& body) { _bodies.push_back(&body); }

void Simulation::Remove(RigidBody& body) {
    Drop(body);
    std::erase(_bodies, &body);
}

void Simulation::Drop(RigidBody& body) {
    if (!body._parts) return;
    btRigidBody& old = *body._parts->body;
    for (Joint* joint : _joints) {
        const btTypedConstraint* held = joint->_constraint.get();
        if (held && (&held->getRigidBodyA() == &old || &held->getRigidBodyB() == &old)) Drop(*joint);
    }
    body._keptVelocity = FromBullet(old.getLinearVelocity());
    body._keptSpin = FromBullet(old.getAngularVelocity());
    _parts->world.removeRigidBody(body._parts->body.get());
    body._parts = nullptr;
}

btRigidBody* Simulation::Ready(RigidBody& body) {
    _physics.Refresh();
    if (!body._parts) Make(body);
    return body._parts->body.get();
}

void Simulation::Make(RigidBody& body) {
    std::vector<Collider*> colliders;
    for (Collider* collider : body.Object()->FindAllBelow<Collider>()) {
        if (collider->_body == &body && !collider->IsTrigger()) colliders.push_back(collider);
    }
    body._parts = std::make_unique<RigidBody::Parts>();
    RigidBody::Parts& parts = *body._parts;

    // One form alone lends the body its own middle and axes, which suits the library best.
    btTransform place = PlaceOf(*body.Object());
    if (colliders.size() == 1) place = PlaceOf(colliders[0]->_form);
    if (colliders.size() > 1) {
        btVector3 middle(0, 0, 0);
        for (const Collider* collider : colliders) middle += ToBullet(collider->_form.center);
        place.setOrigin(middle / static_cast<float>(colliders.size()));
    }
    parts.offset = PlaceOf(*body.Object()).inverse() * place;

    for (const Collider* collider : colliders) {
        const auto* mesh = collider->IsMesh() ? static_cast<const MeshCollider*>(collider) : nullptr;
        parts.shapes.push_back(mesh ? mesh->MakeHull() : MakeShape(collider->_form));
    }
    if (colliders.empty()) parts.shapes.push_back(std::make_unique<btSphereShape>(0.25f));
    btCollisionShape* shape = parts.shapes[0].get();
    if (colliders.size() > 1) {
        auto together = std::make_unique<btCompoundShape>();
        for (size_t i = 0; i < colliders.size(); ++i) {
            together->addChildShape(place.inverse() * PlaceOf(colliders[i]->_form), parts.shapes[i].get());
        }
        shape = together.get();
        parts.shapes.push_back(std::move(together));
    }

    const float mass = body._kinematic ? 0 : std::max(body._mass, 1e-3f);
    btVector3 inertia(0, 0, 0);
    if (mass > 0) shape->calculateLocalInertia(mass, inertia);
    btRigidBody::btRigidBodyConstructionInfo info(mass, nullptr, shape, inertia);
    info.m_startWorldTransform = place;
    info.m_linearDamping = body._drag;
    info.m_angularDamping = body._spinDrag;
    info.m_friction = 0.8f;
    info.m_linearSleepingThreshold = 0.2f;
    info.m_angularSleepingThreshold = 0.5f;
    parts.body = std::make_unique<btRigidBody>(info);
    if (body._kinematic) {
        parts.body->setCollisionFlags(btCollisionObject::CF_KINEMATIC_OBJECT);
        parts.body->setActivationState(DISABLE_DEACTIVATION);
    } else {
        parts.body->setLinearVelocity(ToBullet(body._keptVelocity));
        parts.body->setAngularVelocity(ToBullet(body._keptSpin));
        btVector3 low, high;
        shape->getAabb(btTransform::getIdentity(), low, high);
        const btVector3 half = (high - low) / 2;
        const float thin = std::min({half.x(), half.y(), half.z()});
        parts.body->setCcdMotionThreshold(thin / 2);
        parts.body->setCcdSweptSphereRadius(thin / 2);
    }
    parts.body->setUserPointer(colliders.empty() ? nullptr : colliders[0]);
    const int group = body._kinematic ? DrivenGroup : FallingGroup;
    const int meets = body._kinematic ? FallingGroup : FixedGroup | DrivenGroup | FallingGroup;
    _parts->world.addRigidBody(parts.body.get(), group, colliders.empty() ? 0 : meets);
    if (!body._gravity) parts.body->setGravity({0, 0, 0});
    body.Object()->WorldMatrix();  // only who has read it hears of the next move
    body._placed = false;
}

void Simulation::ReadPlace(RigidBody& body) {
    body._placed = false;
    btRigidBody& moved = *body._parts->body;
    const btTransform place = PlaceOf(*body.Object()) * body._parts->offset;
    body.Object()->WorldMatrix();
    const btTransform& known = moved.getWorldTransform();
    if (!body._kinematic && (known.getOrigin() - place.getOrigin()).length2() < 1e-8f &&
        std::abs(known.getRotation().dot(place.getRotation())) > 1 - 1e-6f) {
        return;  // the same place again, said by a parent that did not really move
    }
    moved.setWorldTransform(place);
    if (!body._kinematic) moved.setInterpolationWorldTransform(place);
    moved.activate();
}

void Simulation::Step(float delta) {
    if (std::ranges::none_of(_bodies, [](const RigidBody* it) { return !it->_kinematic; })) return;
    for (RigidBody* body : _bodies) {
        if (!body->_parts) Make(*body);
        if (body->_placed) ReadPlace(*body);
    }
    for (Joint* joint : _joints) {
        if (!joint->_constraint) Make(*joint);
    }
    // Two short steps keep the joints of a figure together better than one with many more rounds.
    _parts->world.stepSimulation(delta, 2, delta / 2);
    WritePlaces();
}

/// Parents first: moving one takes its children along.
void Simulation::WritePlaces() {
    std::vector<std::pair<int, RigidBody*>> moving;
    for (RigidBody* body : _bodies) {
        if (!body->_kinematic && body->_parts->body->isActive())
            moving.emplace_back(Depth(body->Object()), body);
    }
    std::ranges::sort(moving, {}, &std::pair<int, RigidBody*>::first);
    _writing = true;
    for (const auto& [depth, body] : moving) {
        const btTransform place = body->_parts->body->getWorldTransform() * body->_parts->offset.inverse();
        body->Object()->SetPosition(FromBullet(place.getOrigin()));
        body->Object()->SetRotation(FromBullet(place.getRotation()));
    }
    for (const auto& [depth, body] : moving) body->Object()->WorldMatrix();
    _writing = false;
}

// Joints.

void Simulation::Add(Joint& joint) { _joints.push_back(&joint); }

void Simulation::Remove(Joint& joint) {
    Drop(joint);
    std::erase(_joints, &joint);
}

void Simulation::Drop(Joint& joint) {
    if (!joint._constraint) return;
    _parts->world.removeConstraint(joint._constraint.get());
    joint._constraint = nullptr;
}

void Simulation::Make(Joint& joint) {
    RigidBody* own = joint.Object()->Find<RigidBody>();
    RigidBody* partner = joint.Connected();
    if (!own || !partner || own == partner || !own->_parts || !partner->_parts) return;
    if (own->_kinematic && partner->_kinematic) return;

    const btTransform held(ToBullet(own->Object()->Rotation()),
                           ToBullet(own->Object()->ToWorld(joint._anchor)));
    btTransform rest = held;
    if (joint._restPartner == partner) {
        rest.setRotation(ToBullet(partner->Object()->Rotation() * joint._restTurn));
        rest.setOrigin(ToBullet(partner->Object()->ToWorld(joint._restPoint)));
    }
    btRigidBody& first = *partner->_parts->body;
    btRigidBody& second = *own->_parts->body;
    auto constraint = std::make_unique<btGeneric6DofSpring2Constraint>(
        first, second, first.getWorldTransform().inverse() * rest,
        second.getWorldTransform().inverse() * held);
    constraint->setLinearLowerLimit({0, 0, 0});
    constraint->setLinearUpperLimit({0, 0, 0});
    // The library counts the angles from the second body to the first.
    constraint->setAngularLowerLimit(ToBullet(-joint._highest / DegreesPerRadian));
    constraint->setAngularUpperLimit(ToBullet(-joint._lowest / DegreesPerRadian));
    for (int axis = 3; axis < 6; ++axis) {  // a little stiff, so that a fallen figure calms down soon
        constraint->enableMotor(axis, true);
        constraint->setMaxMotorForce(axis, 0.5f);
    }
    _parts->world.addConstraint(constraint.get(), true);
    joint._constraint = std::move(constraint);
}

}  // namespace platform
