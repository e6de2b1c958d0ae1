/*
 * Mirrors colliders and rigid bodies into a Bullet world, steps it and writes the results back to
 * the scene objects. Colliders without a body become static objects, updated one by one as they
 * change. Bodies and joints are created lazily: a change just discards the Bullet object, and the
 * next `Step` makes a new one, bodies before the joints that link them. After the steps,
 * `WriteTransforms` places each moving object between the last two states. Moves from outside are
 * flagged on the body and read back before they could be overwritten.
 */
#include "platform/physics/bodies/Simulation.h"

#include "platform/physics/Bullet.h"
#include "platform/physics/Physics.h"
#include "platform/physics/bodies/BulletBody.h"
#include "platform/physics/bodies/Joint.h"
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

// Dynamic bodies collide with everything; static and kinematic ones only with dynamic bodies.
constexpr int StaticGroup = 1;
// Each group is a bit of its own, so that masks can combine them: a dynamic body meets 1 | 2 | 4 =
// 7.
constexpr int KinematicGroup = 2;
constexpr int DynamicGroup = 4;

/// A collider without a rigid body.
struct StaticCollider {
    std::unique_ptr<btCollisionShape> shape;
    // The world keeps its address. That works because an `unordered_map` leaves its elements in
    // place when it grows.
    btCollisionObject object;
    // The shape as last synced, to tell a mere move from a change of size.
    ConvexShape convex;
};

// The radius is tested first, so a box that is flat in y stays a box. Bullet's capsule height
// leaves out the caps: radius 0.1 and core.y 0.4 give a middle part of 0.8 and a total length of
// 1.
std::unique_ptr<btCollisionShape> MakeShape(const ConvexShape& convex) {
    if (convex.radius == 0) return std::make_unique<btBoxShape>(ToBullet(convex.core));
    if (convex.core.y == 0) return std::make_unique<btSphereShape>(convex.radius);
    return std::make_unique<btCapsuleShape>(convex.radius, 2 * convex.core.y);
}

// A Bullet transform has no scale; a mesh gets its scale through its shape instead.
btTransform TransformOf(const SceneObject& object) {
    return btTransform(ToBullet(object.Rotation()), ToBullet(object.Position()));
}
btTransform TransformOf(const ConvexShape& convex) {
    return btTransform(ToBullet(convex.axes), ToBullet(convex.center));
}

// Fraction 0 gives `from` and 1 gives `to`: between x = 2 and x = 4, a quarter gives 2.5.
btTransform Interpolate(const btTransform& from, const btTransform& to, float fraction) {
    return btTransform(from.getRotation().slerp(to.getRotation(), fraction).normalized(),
                       from.getOrigin().lerp(to.getOrigin(), fraction));
}

// The number of ancestors: 0 for a root, 2 for its grandchild.
int Depth(const SceneObject* object) {
    int depth = 0;
    for (; object->Parent(); object = object->Parent()) ++depth;
    return depth;
}

/// By default Bullet sets 4 MB aside for thousands of contacts. Beyond these it allocates one by one.
btDefaultCollisionConstructionInfo SmallPools() {
    btDefaultCollisionConstructionInfo info;
    info.m_defaultMaxPersistentManifoldPoolSize = 1024;
    info.m_defaultMaxCollisionAlgorithmPoolSize = 1024;
    return info;
}

}  // namespace

/// Applies the layer matrix and the compound rule to Bullet's broadphase.
struct CollisionFilter : btOverlapFilterCallback {
    explicit CollisionFilter(const Physics& space) : physics(space) {}
    bool needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const override {
        // A custom callback replaces Bullet's own group test, so both directions are checked here.
        if (!(a->m_collisionFilterGroup & b->m_collisionFilterMask)) return false;
        if (!(b->m_collisionFilterGroup & a->m_collisionFilterMask)) return false;
        const auto collider = [](const btBroadphaseProxy* it) {
            return static_cast<const Collider*>(
                static_cast<btCollisionObject*>(it->m_clientObject)->getUserPointer());
        };
        // Both pointers are set by now: a body without colliders has none, but its mask is 0 and
        // it was turned away above.
        return physics.CanCollide(*collider(a), *collider(b));
    }
    const Physics& physics;
};

struct Simulation::Parts {
    explicit Parts(const Physics& physics) : filter(physics) {
        world.getPairCache()->setOverlapFilterCallback(&filter);
        // Bullet then refreshes the bounds of active objects only in a step, not those of sleeping
        // bodies.
        world.setForceUpdateAllAabbs(false);
        world.setGravity({0, -9.81f, 0});
        world.getSolverInfo().m_solverMode |= SOLVER_USE_2_FRICTION_DIRECTIONS;  // or ragdolls creep
    }

    // Declared before `world` so that it is destroyed after it: the world's destructor still
    // visits the objects it holds.
    std::unordered_map<const Collider*, StaticCollider> statics;
    btDefaultCollisionConfiguration configuration{SmallPools()};
    btCollisionDispatcher dispatcher{&configuration};
    btDbvtBroadphase boxes;
    btSequentialImpulseConstraintSolver solver;
    // Takes the addresses of the four members above, which must therefore be declared first.
    btDiscreteDynamicsWorld world{&dispatcher, &boxes, &solver, &configuration};
    CollisionFilter filter;

    /// Wakes the bodies that may have rested on it.
    void WakeAround(const btCollisionObject& object) {
        btVector3 low, high, otherLow, otherHigh;
        object.getCollisionShape()->getAabb(object.getWorldTransform(), low, high);
        // Resting bodies may lie a small gap apart: with a top at y = 2, a body whose underside is
        // at 2.05 still counts.
        const btVector3 margin(0.1f, 0.1f, 0.1f);
        for (int i = 0; i < world.getNonStaticRigidBodies().size(); ++i) {
            btRigidBody* body = world.getNonStaticRigidBodies()[i];
            if (body->isActive()) continue;
            body->getAabb(otherLow, otherHigh);
            if (TestAabbAgainstAabb2(low - margin, high + margin, otherLow, otherHigh)) body->activate();
        }
    }
};

Simulation::Simulation(Physics& physics) : _physics(physics), _parts(std::make_unique<Parts>(physics)) {}
Simulation::~Simulation() = default;

// Colliders without a body.

void Simulation::SyncStatic(Collider& collider) {
    const auto* mesh = collider.IsMesh() ? static_cast<const MeshCollider*>(&collider) : nullptr;
    // A mesh that isn't there, or has no shape, takes a previously added object out again.
    if (mesh && (!mesh->_mesh || !mesh->_mesh->Shape())) return Remove(collider);
    const ConvexShape& convex = collider._shape;
    auto [it, isNew] = _parts->statics.try_emplace(&collider);
    StaticCollider& entry = it->second;
    // Meshes are always rebuilt, because their scale is part of the shape and `convex` does not
    // tell whether it changed. `Remove` erases the entry, so the second call finds it new and goes
    // no deeper. `entry` is dangling from then on.
    if (!isNew && (mesh || !entry.convex.HasSameSize(convex))) {
        Remove(collider);
        return SyncStatic(collider);
    }
    // Before the move, while the object still has its old place: what rested there may have to
    // fall.
    if (!isNew) _parts->WakeAround(entry.object);
    // Mesh vertices are in the object's space, while a convex shape brings its own centre and
    // axes.
    entry.object.setWorldTransform(mesh ? TransformOf(*collider.Object()) : TransformOf(convex));
    if (!isNew) {
        // Setting the transform leaves the broadphase with the old bounds.
        _parts->world.updateSingleAabb(&entry.object);
        return;
    }
    if (mesh) {
        // The scaled shape only points at the mesh's own one, which has to outlive this entry.
        entry.shape = std::make_unique<btScaledBvhTriangleMeshShape>(mesh->_mesh->Shape(),
                                                                     ToBullet(mesh->WorldScale()));
    } else {
        entry.shape = MakeShape(convex);
    }
    entry.convex = convex;
    entry.object.setCollisionShape(entry.shape.get());
    entry.object.setUserPointer(&collider);
    entry.object.setFriction(0.8f);
    _parts->world.addCollisionObject(&entry.object, StaticGroup, DynamicGroup);
}

void Simulation::Remove(Collider& collider) {
    const auto it = _parts->statics.find(&collider);
    if (it == _parts->statics.end()) return;
    if (it->second.shape) {
        // The wake-up needs the shape and place, and the world must let go of the object before
        // the entry is erased.
        _parts->WakeAround(it->second.object);
        _parts->world.removeCollisionObject(&it->second.object);
    }
    _parts->statics.erase(it);
}

// Bodies.

void Simulation::Add(RigidBody& body) { _bodies.push_back(&body); }

void Simulation::Remove(RigidBody& body) {
    Invalidate(body);
    std::erase(_bodies, &body);
}

// Discards the Bullet body but keeps its velocities for the next one, which will start from the
// object's transform.
void Simulation::Invalidate(RigidBody& body) {
    if (!body._bullet) return;
    btRigidBody& old = *body._bullet->body;
    // Constraints refer to both of their bodies, so they go first. `Step` makes them again.
    for (Joint* joint : _joints) {
        const btTypedConstraint* held = joint->_constraint.get();
        if (held && (&held->getRigidBodyA() == &old || &held->getRigidBodyB() == &old)) Invalidate(*joint);
    }
    body._savedVelocity = FromBullet(old.getLinearVelocity());
    body._savedAngularVelocity = FromBullet(old.getAngularVelocity());
    _parts->world.removeRigidBody(body._bullet->body.get());
    body._bullet = nullptr;
}

btRigidBody* Simulation::EnsureCreated(RigidBody& body) {
    // Settles which body each collider belongs to, which `Create` relies on.
    _physics.Refresh();
    if (!body._bullet) Create(body);
    return body._bullet->body.get();
}

void Simulation::Create(RigidBody& body) {
    std::vector<Collider*> colliders;
    for (Collider* collider : body.Object()->FindAllBelow<Collider>()) {
        // Colliders further down may belong to a nearer body, and triggers must not push anything.
        if (collider->_body == &body && !collider->IsTrigger()) colliders.push_back(collider);
    }
    body._bullet = std::make_unique<RigidBody::BulletBody>();
    RigidBody::BulletBody& parts = *body._bullet;

    // A single shape gives the body its centre and axes, which spares Bullet a compound shape.
    btTransform transform = TransformOf(*body.Object());
    if (colliders.size() == 1) transform = TransformOf(colliders[0]->_shape);
    if (colliders.size() > 1) {
        btVector3 middle(0, 0, 0);
        // The body's origin is the plain mean of the centres, whatever the sizes: centres at x = 0
        // and x = 4 give 2.
        for (const Collider* collider : colliders) middle += ToBullet(collider->_shape.center);
        transform.setOrigin(middle / static_cast<float>(colliders.size()));
    }
    // An upright object at y = 5 with its capsule's centre at 5.5 gets an offset of 0.5. When the
    // body is later at 3.5, the inverse puts the object at 3.
    parts.offset = TransformOf(*body.Object()).inverse() * transform;

    for (const Collider* collider : colliders) {
        const auto* mesh = collider->IsMesh() ? static_cast<const MeshCollider*>(collider) : nullptr;
        // Bullet's triangle meshes are for static objects, so a moving mesh becomes a convex hull.
        parts.shapes.push_back(mesh ? mesh->MakeConvexHull() : MakeShape(collider->_shape));
    }
    // Gives a body without colliders an inertia; its mask of 0 below keeps it from touching
    // anything.
    if (colliders.empty()) parts.shapes.push_back(std::make_unique<btSphereShape>(0.25f));
    btCollisionShape* shape = parts.shapes[0].get();
    if (colliders.size() > 1) {
        auto together = std::make_unique<btCompoundShape>();
        for (size_t i = 0; i < colliders.size(); ++i) {
            together->addChildShape(transform.inverse() * TransformOf(colliders[i]->_shape),
                                    parts.shapes[i].get());
        }
        shape = together.get();
        // A compound doesn't own its child shapes, so they are kept alive next to it.
        parts.shapes.push_back(std::move(together));
    }

    // Bullet takes mass 0 to mean a body that forces cannot move, so a dynamic one gets at least
    // 0.001.
    const float mass = body._kinematic ? 0 : std::max(body._mass, 1e-3f);
    btVector3 inertia(0, 0, 0);
    if (mass > 0) shape->calculateLocalInertia(mass, inertia);
    btRigidBody::btRigidBodyConstructionInfo info(mass, nullptr, shape, inertia);
    info.m_startWorldTransform = parts.previous = parts.shown = transform;
    info.m_linearDamping = body._drag;
    info.m_angularDamping = body._angularDrag;
    info.m_friction = 0.8f;
    info.m_linearSleepingThreshold = 0.2f;
    info.m_angularSleepingThreshold = 0.5f;
    parts.body = std::make_unique<btRigidBody>(info);
    if (body._kinematic) {
        // Set before the body is added, or the world would file it as static because of its zero
        // mass.
        parts.body->setCollisionFlags(btCollisionObject::CF_KINEMATIC_OBJECT);
        parts.body->setActivationState(DISABLE_DEACTIVATION);
    } else {
        parts.body->setLinearVelocity(ToBullet(body._savedVelocity));
        parts.body->setAngularVelocity(ToBullet(body._savedAngularVelocity));
        btVector3 low, high;
        shape->getAabb(btTransform::getIdentity(), low, high);
        const btVector3 half = (high - low) / 2;
        // Beyond this motion in one step Bullet sweeps a sphere, lest the body pass through thin
        // things. A box of 0.4 by 3 by 0.4 has a thinnest half of 0.2, so threshold and radius are
        // 0.1.
        const float thin = std::min({half.x(), half.y(), half.z()});
        parts.body->setCcdMotionThreshold(thin / 2);
        parts.body->setCcdSweptSphereRadius(thin / 2);
    }
    // The first collider answers for the whole body when the collision filter asks `Physics`.
    parts.body->setUserPointer(colliders.empty() ? nullptr : colliders[0]);
    const int group = body._kinematic ? KinematicGroup : DynamicGroup;
    const int meets = body._kinematic ? DynamicGroup : StaticGroup | KinematicGroup | DynamicGroup;
    _parts->world.addRigidBody(parts.body.get(), group, colliders.empty() ? 0 : meets);
    // Only now, because adding the body gives it the world's gravity.
    if (!body._gravity) parts.body->setGravity({0, 0, 0});
    body.Object()->WorldMatrix();  // reading it re-arms OnMoved
    body._teleported = false;
}

// Takes a move made from outside over into the Bullet body. A dynamic body keeps its velocity.
void Simulation::ReadTransform(RigidBody& body) {
    body._teleported = false;
    btRigidBody& moved = *body._bullet->body;
    const btTransform transform = TransformOf(*body.Object()) * body._bullet->offset;
    body.Object()->WorldMatrix();
    btTransform& known = body._bullet->shown;
    // Compared with the pose last written to the object, not with Bullet's, which may be ahead of
    // it. The absolute value is needed because q and -q are the same rotation.
    if (!body._kinematic && (known.getOrigin() - transform.getOrigin()).length2() < 1e-8f &&
        std::abs(known.getRotation().dot(transform.getRotation())) > 1 - 1e-6f) {
        return;  // a parent reported a move without changing the transform
    }
    // Both ends of the interpolation jump along, so the object doesn't glide to its new place.
    body._bullet->previous = known = transform;
    moved.setWorldTransform(transform);
    // For a kinematic body the old value stays: Bullet derives its velocity from the difference,
    // and with it the push it gives to others.
    if (!body._kinematic) moved.setInterpolationWorldTransform(transform);
    moved.activate();
}

void Simulation::Step(float delta) {
    // Static and kinematic objects don't collide with each other, so without a dynamic body there
    // is nothing to compute.
    if (std::ranges::none_of(_bodies, [](const RigidBody* it) { return !it->_kinematic; })) return;
    for (RigidBody* body : _bodies) {
        if (!body->_bullet) Create(*body);
        if (body->_teleported) ReadTransform(*body);
        // After `ReadTransform`, so that a teleport is already part of the starting point.
        body->_bullet->previous = body->_bullet->body->getWorldTransform();
    }
    // Needs the Bullet bodies of both sides, which exist after the loop above. A joint that cannot
    // be built yet is tried again at each step.
    for (Joint* joint : _joints) {
        if (!joint->_constraint) Create(*joint);
    }
    // Two substeps hold ragdoll joints together better than more solver iterations.
    _parts->world.stepSimulation(delta, 2, delta / 2);
}

/// Parents first: moving one takes its children along.
void Simulation::WriteTransforms(float fraction) {
    std::vector<std::pair<int, RigidBody*>> moving;
    for (RigidBody* body : _bodies) {
        if (body->_kinematic || !body->_bullet) continue;
        if (body->_teleported) ReadTransform(*body);  // in a frame without a step
        const RigidBody::BulletBody& parts = *body->_bullet;
        if (parts.body->isActive()) moving.emplace_back(Depth(body->Object()), body);
    }
    std::ranges::sort(moving, {}, &std::pair<int, RigidBody*>::first);
    // Keeps `OnMoved` from taking these writes, and the moves they cause further down, for
    // teleports.
    _writing = true;
    for (const auto& [depth, body] : moving) {
        RigidBody::BulletBody& parts = *body->_bullet;
        parts.shown = Interpolate(parts.previous, parts.body->getWorldTransform(), fraction);
        const btTransform transform = parts.shown * parts.offset.inverse();
        body->Object()->SetPosition(FromBullet(transform.getOrigin()));
        body->Object()->SetRotation(FromBullet(transform.getRotation()));
    }
    // Still under `_writing`, and after all writes, since a parent's move also touches its
    // children.
    for (const auto& [depth, body] : moving) body->Object()->WorldMatrix();
    _writing = false;
}

// Joints.

void Simulation::Add(Joint& joint) { _joints.push_back(&joint); }

void Simulation::Remove(Joint& joint) {
    Invalidate(joint);
    std::erase(_joints, &joint);
}

void Simulation::Invalidate(Joint& joint) {
    if (!joint._constraint) return;
    _parts->world.removeConstraint(joint._constraint.get());
    joint._constraint = nullptr;
}

void Simulation::Create(Joint& joint) {
    RigidBody* own = joint.Object()->Find<RigidBody>();
    RigidBody* partner = joint.Connected();
    if (!own || !partner || own == partner || !own->_bullet || !partner->_bullet) return;
    // Neither side could give way. An animated ragdoll therefore has no constraints until a body
    // is released.
    if (own->_kinematic && partner->_kinematic) return;

    // Where the joint sits on its own body now; `rest` is where the partner expects it at angle
    // zero.
    const btTransform held(ToBullet(own->Object()->Rotation()),
                           ToBullet(own->Object()->ToWorld(joint._anchor)));
    btTransform rest = held;
    // A limb bent by 40 degrees when its ragdoll is released thus starts at 40. With any other
    // partner the present pose counts as zero.
    if (joint._restPartner == partner) {
        rest.setRotation(ToBullet(partner->Object()->Rotation() * joint._restRotation));
        rest.setOrigin(ToBullet(partner->Object()->ToWorld(joint._restPoint)));
    }
    btRigidBody& first = *partner->_bullet->body;
    btRigidBody& second = *own->_bullet->body;
    // Both frames are relative to `shown`, the pose that matches the object transforms used above;
    // Bullet's current one may be ahead.
    auto constraint = std::make_unique<btGeneric6DofSpring2Constraint>(
        first, second, partner->_bullet->shown.inverse() * rest, own->_bullet->shown.inverse() * held);
    // Equal limits lock the three linear axes, which pins the two points together.
    constraint->setLinearLowerLimit({0, 0, 0});
    constraint->setLinearUpperLimit({0, 0, 0});
    // Bullet measures the angles from the second body to the first.
    constraint->setAngularLowerLimit(ToBullet(-joint._maxAngles / DegreesPerRadian));
    // Turning the sign also swaps the ends: -20 to 60 degrees becomes -60 to 20, or about -1.05 to
    // 0.35 radians.
    constraint->setAngularUpperLimit(ToBullet(-joint._minAngles / DegreesPerRadian));
    // Axes 3 to 5 are the angular ones. The motors' target speed stays 0, so they act as brakes.
    for (int axis = 3; axis < 6; ++axis) {  // joint friction, so that a ragdoll settles soon
        constraint->enableMotor(axis, true);
        constraint->setMaxMotorForce(axis, 0.5f);
    }
    // `true` stops the linked bodies from colliding, as neighbouring limbs overlap at the joint.
    _parts->world.addConstraint(constraint.get(), true);
    joint._constraint = std::move(constraint);
}

}  // namespace platform
