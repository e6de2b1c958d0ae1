/*
 * Keeps the colliders of a world in two bounding-volume trees, answers ray and box queries from
 * them, and finds trigger contacts. Changes are lazy: MarkMoved queues a collider, and Refresh
 * brings its shape, body and tree entry up to date before a query or step reads them. Refresh also
 * queues it for UpdateContacts, which compares old contacts with current overlaps and then runs
 * the callbacks. The rigid body simulation is made on first demand, and colliders without a body
 * go into it as static ones.
 */
#include "platform/physics/Physics.h"

#include "platform/base/Event.h"
#include "platform/physics/Bullet.h"
#include "platform/physics/CharacterMover.h"
#include "platform/physics/bodies/RigidBody.h"
#include "platform/physics/bodies/Simulation.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <algorithm>

#include <BulletCollision/BroadphaseCollision/btDbvt.h>

namespace platform {
namespace {

btDbvtVolume VolumeOf(const Box& box) {
    const Vector3 margin(1e-3f);  // or rounding would miss a flat box
    return btDbvtVolume::FromMM(ToBullet(box.min - margin), ToBullet(box.max + margin));
}

/// Calls a trigger callback on the components of the collider's object.
void Notify(Collider& collider, Collider& other, void (Component::*callback)(Collider&), const char* name) {
    std::vector<Component*> components;  // they may add and remove components
    for (const auto& component : collider.Object()->Components()) components.push_back(component.get());
    for (Component* component : components) {
        if (component->IsRunning()) Guarded(name, [&] { (component->*callback)(other); });
    }
}

/// The topmost ancestor with a RigidBody or CharacterMover; otherwise the object itself.
const SceneObject* CompoundRootOf(const SceneObject* object) {
    // Bodies and movers count here even when they aren't running, unlike in Attach. With a body on
    // an arm and another on its hand, both get the arm as root.
    const SceneObject* root = object;
    for (const SceneObject* it = object; it; it = it->Parent()) {
        if (it->Find<RigidBody>() || it->Find<CharacterMover>()) root = it;
    }
    return root;
}

// A hash of the chain of parents: an object A below B gives A * 31 + B. Refresh compares it with
// the value Attach stored to notice that the collider or an ancestor got a new parent.
size_t AncestryOf(const SceneObject* object) {
    size_t ancestry = 0;
    for (; object; object = object->Parent()) ancestry = ancestry * 31 + reinterpret_cast<size_t>(object);
    return ancestry;
}

}  // namespace

/// Broadphase: Bullet dynamic AABB trees. Triggers have their own, since most raycasts skip them.
struct Physics::Tree {
    btDbvt nonTriggers;
    btDbvt triggers;
    // Scratch stack of the ray traversal, kept to reuse its memory. Because it is shared, `visit`
    // must not start another ray traversal of this tree.
    std::vector<std::pair<float, const btDbvtNode*>> open;

    // A collider's trigger flag must not change while it has a leaf, or update and remove would go
    // to the wrong tree.
    btDbvt& For(const Collider& collider) { return collider.IsTrigger() ? triggers : nonTriggers; }

    template <class Visit>
    void ForEach(const Box& box, Triggers which, const Visit& visit) {
        struct Visitor : btDbvt::ICollide {
            explicit Visitor(const Visit& call) : call(call) {}
            void Process(const btDbvtNode* node) override { call(*static_cast<Collider*>(node->data)); }
            const Visit& call;
        } visitor(visit);
        const btDbvtVolume volume = VolumeOf(box);
        nonTriggers.collideTV(nonTriggers.m_root, volume, visitor);
        if (which == Triggers::Include) triggers.collideTV(triggers.m_root, volume, visitor);
    }

    /// Front-to-back traversal; `visit` may shorten `distance`.
    template <class Visit>
    void ForEach(const Ray& ray, float& distance, Triggers which, const Visit& visit) {
        const Vector3 inverse = 1.0f / ray.direction;
        const auto consider = [&](const btDbvtNode* node) {
            float enter = 0;
            float leave = distance;
            // Cuts the ray down to the part inside the box, axis by axis. From the origin along
            // +x, a box from 1.5 to 2.5 gives enter 1.5 and leave 2.5; with `distance` at 1, leave
            // is 1 and the node is dropped.
            for (int i = 0; i < 3; ++i) {
                const float low = (node->volume.Mins()[i] - ray.origin[i]) * inverse[i];
                const float high = (node->volume.Maxs()[i] - ray.origin[i]) * inverse[i];
                // A ray in a slab's plane gives NaN; this argument order ignores it.
                enter = std::max(enter, std::min(low, high));
                leave = std::min(leave, std::max(low, high));
            }
            if (enter <= leave) open.emplace_back(enter, node);
        };
        open.clear();
        if (nonTriggers.m_root) consider(nonTriggers.m_root);
        if (triggers.m_root && which == Triggers::Include) consider(triggers.m_root);
        while (!open.empty()) {
            const auto [enter, node] = open.back();
            open.pop_back();
            // A hit found since this node was pushed may have shortened `distance`. Others on the
            // stack can still be nearer, as boxes overlap, so the loop goes on.
            if (enter > distance) continue;
            if (node->isleaf()) {
                visit(*static_cast<Collider*>(node->data));
                continue;
            }
            const size_t first = open.size();
            consider(node->childs[0]);
            consider(node->childs[1]);
            // Puts the nearer child on top, so that an early hit can prune the farther one:
            // entries at 1.5 and 3.5 are stored as 3.5, 1.5.
            if (open.size() == first + 2 && open[first].first < open[first + 1].first) {
                std::swap(open[first], open[first + 1]);
            }
        }
    }
};

Physics::Physics(World& world) : _tree(std::make_unique<Tree>()) {
    _collisionMatrix.fill(AllLayers);
    world.AddStep(Stage::FixedStep, [this] { Step(); });
    world.AddStep(Stage::Interpolation, [this, &world] {
        if (_simulation) _simulation->WriteTransforms(world.FixedStepFraction());
    });
}

Physics::~Physics() = default;

// Sets both halves of the matrix, because DoLayersCollide reads just row a. Parting 0 and 7 clears
// bit 7 of row 0 and bit 0 of row 7.
void Physics::SetLayersCollide(int a, int b, bool touch) {
    const auto set = [touch](LayerMask& mask, int layer) {
        mask = touch ? mask | 1u << layer : mask & ~(1u << layer);
    };
    set(_collisionMatrix.at(a), b);
    set(_collisionMatrix.at(b), a);
}

// Collider bookkeeping.

void Physics::Add(Collider& collider) {
    collider._physics = this;
    collider._number = ++_lastNumber;
    Attach(collider);
    MarkMoved(collider);
}

// Partners forget the collider without a callback, so no exit is reported. The leaf goes while the
// trigger flag still names its tree, and both queues must drop the pointer before the collider can
// die.
void Physics::Remove(Collider& collider) {
    for (Collider* other : std::exchange(collider._touching, {})) std::erase(other->_touching, &collider);
    if (collider._leaf) _tree->For(collider).remove(collider._leaf);
    Detach(collider);
    if (collider._moved) std::erase(_moved, &collider);
    if (collider._contactsStale) std::erase(_contactsStale, &collider);
    collider._leaf = nullptr;
    collider._moved = collider._contactsStale = false;
    collider._physics = nullptr;
}

// Detach comes first: it invalidates the old body while _body still names it, then clears _body,
// which must be null for the loop to look for the nearest running body. The second InvalidateBody
// is for the new one.
void Physics::Attach(Collider& collider) {
    Detach(collider);
    for (const SceneObject* it = collider.Object(); it && !collider._body; it = it->Parent()) {
        RigidBody* body = it->Find<RigidBody>();
        if (body && body->IsRunning()) collider._body = body;
    }
    InvalidateBody(collider);
    collider._compoundRoot = CompoundRootOf(collider.Object());
    collider._ancestry = AncestryOf(collider.Object());
}

void Physics::Detach(Collider& collider) {
    InvalidateBody(collider);
    collider._body = nullptr;
    if (_simulation) _simulation->Remove(collider);
}

void Physics::AttachSubtree(const SceneObject& object) {
    for (Collider* collider : object.FindAllBelow<Collider>()) {
        if (!collider->_physics) continue;
        Attach(*collider);
        MarkMoved(*collider);
    }
}

/// The Bullet body is built from its colliders' shapes, so it must be recreated.
void Physics::InvalidateBody(Collider& collider) {
    // Needs a simulation to exist as soon as a collider has a body. Triggers are left out, so
    // changing one rebuilds nothing.
    if (collider._body && !collider.IsTrigger()) _simulation->Invalidate(*collider._body);
}

void Physics::MarkMoved(Collider& collider) {
    if (collider._moved) return;
    collider._moved = true;
    _moved.push_back(&collider);
}

// Colliders added before the simulation existed were not synced to it, so those in the tree are
// handed over now. _simulation is set before Refresh, which itself syncs those still queued.
Simulation& Physics::GetSimulation() {
    if (!_simulation) {
        _simulation = std::make_unique<Simulation>(*this);
        Refresh();
        const Vector3 everywhere(1e18f);
        for (Collider* collider : OverlapBox({-everywhere, everywhere})) _simulation->SyncStatic(*collider);
    }
    return *_simulation;
}

// Nothing called in the loop may mark a collider as moved, since that would grow the list being
// walked. Attach comes before the static sync, which depends on whether there is a body.
void Physics::Refresh() {
    for (Collider* collider : _moved) {
        if (collider->_ancestry != AncestryOf(collider->Object())) Attach(*collider);
        const ConvexShape before = collider->_shape;
        collider->UpdateShape();
        collider->_moved = false;
        if (!before.HasSameSize(collider->_shape)) InvalidateBody(*collider);
        if (_simulation && !collider->_body && !collider->IsTrigger()) _simulation->SyncStatic(*collider);
        btDbvtVolume volume = VolumeOf(collider->_shape.Bounds());
        if (collider->_leaf) {
            _tree->For(*collider).update(collider->_leaf, volume);
        } else {
            collider->_leaf = _tree->For(*collider).insert(volume, collider);
        }
        if (collider->_contactsStale) continue;
        collider->_contactsStale = true;
        _contactsStale.push_back(collider);
    }
    _moved.clear();
}

// Queries.

bool Physics::Raycast(const Ray& ray, float distance, RaycastHit& hit, LayerMask layers, Triggers triggers) {
    Refresh();
    Collider* nearest = nullptr;
    Vector3 normal;
    // Each accepted hit shortens `distance`, which the traversal reads too: after a hit at 1.5, a
    // box entered at 3.5 is skipped unopened. Later hits must be strictly nearer. On a miss, `hit`
    // stays untouched.
    _tree->ForEach(ray, distance, triggers, [&](Collider& collider) {
        if (!(layers >> collider.Object()->Layer() & 1)) return;
        float at = 0;
        if (collider.RaycastShape(ray, distance, at, normal) && (!nearest || at < distance)) {
            nearest = &collider;
            distance = at;
            hit.normal = normal;
        }
    });
    if (!nearest) return false;
    hit.collider = nearest;
    hit.distance = distance;
    hit.point = ray.At(distance);
    return true;
}

std::vector<RaycastHit> Physics::RaycastAll(const Ray& ray, float distance, LayerMask layers,
                                            Triggers triggers) {
    Refresh();
    std::vector<RaycastHit> hits;
    _tree->ForEach(ray, distance, triggers, [&](Collider& collider) {
        if (!(layers >> collider.Object()->Layer() & 1)) return;
        float at = 0;
        Vector3 normal;
        if (collider.RaycastShape(ray, distance, at, normal))
            hits.push_back({&collider, ray.At(at), normal, at});
    });
    // Equal distances fall back to the number, so the order doesn't depend on the shape of the
    // tree.
    std::ranges::sort(hits, [](const RaycastHit& a, const RaycastHit& b) {
        return a.distance != b.distance ? a.distance < b.distance : a.collider->_number < b.collider->_number;
    });
    return hits;
}

std::vector<Collider*> Physics::OverlapBox(const Box& box, LayerMask layers, Triggers triggers) {
    Refresh();
    std::vector<Collider*> found;
    _tree->ForEach(box, triggers, [&](Collider& collider) {
        if (layers >> collider.Object()->Layer() & 1) found.push_back(&collider);
    });
    std::ranges::sort(found, {}, &Collider::_number);
    return found;
}

// Triggers.

bool Physics::CanCollide(const Collider& a, const Collider& b) const {
    // Also false for a collider and itself, which UpdateContacts relies on when a trigger finds
    // itself in its own bounds.
    return a._compoundRoot != b._compoundRoot && DoLayersCollide(a.Object()->Layer(), b.Object()->Layer());
}

void Physics::Step() {
    Refresh();
    if (_simulation) _simulation->Step(World::FixedDelta);
    UpdateContacts();
}

/// Only colliders that moved or were enabled can have new contacts.
void Physics::UpdateContacts() {
    struct Change {
        Collider* collider;
        Collider* other;
    };
    std::vector<Change> entered;
    std::vector<Change> left;
    // The list is swapped out first, because OverlapBox calls Refresh, which may queue colliders
    // for the next step.
    for (Collider* collider : std::exchange(_contactsStale, {})) {
        collider->_contactsStale = false;
        const std::vector<Collider*> before = collider->_touching;
        for (Collider* other : before) {
            if (collider->Touches(*other)) continue;
            std::erase(collider->_touching, other);
            std::erase(other->_touching, collider);
            left.push_back({collider, other});
        }
        // Bounds narrow the search and Touches decides. A contact goes into both lists at once, so
        // when both colliders are stale the second finds it in `before` and the enter is reported
        // once.
        for (Collider* other : OverlapBox(collider->_shape.Bounds(), AllLayers, Triggers::Include)) {
            if (!collider->IsTrigger() && !other->IsTrigger()) continue;
            if (!CanCollide(*collider, *other) || std::ranges::count(before, other)) continue;
            if (!collider->Touches(*other)) continue;
            collider->_touching.push_back(other);
            other->_touching.push_back(collider);
            entered.push_back({collider, other});
        }
    }
    // A handler may disable or destroy the colliders of later callbacks.
    const auto notify = [](const Change& it, void (Component::*callback)(Collider&), const char* name) {
        if (it.collider->IsRunning() && it.other->IsRunning())
            Notify(*it.collider, *it.other, callback, name);
        if (it.collider->IsRunning() && it.other->IsRunning())
            Notify(*it.other, *it.collider, callback, name);
    };
    // Callbacks wait until the contact lists are settled, so handlers can't disturb the search;
    // exits come before enters.
    for (const Change& it : left) notify(it, &Component::OnTriggerExit, "OnTriggerExit");
    for (const Change& it : entered) notify(it, &Component::OnTriggerEnter, "OnTriggerEnter");
}

}  // namespace platform
