#include "platform/physics/Physics.h"

#include "platform/base/Event.h"
#include "platform/physics/Bullet.h"
#include "platform/physics/CharacterMover.h"
#include "platform/physics/RigidBody.h"
#include "platform/physics/Simulation.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <algorithm>

#include <BulletCollision/BroadphaseCollision/btDbvt.h>

namespace platform {
namespace {

template <class Visit>
struct Visitor : btDbvt::ICollide {
    explicit Visitor(Visit call) : visit(std::move(call)) {}
    void Process(const btDbvtNode* node) override { visit(*static_cast<Collider*>(node->data)); }
    Visit visit;
};

btDbvtVolume VolumeOf(const Box& box) {
    const Vector3 spare(1e-3f);  // a flat box is missed by rounding
    return btDbvtVolume::FromMM(ToBullet(box.low - spare), ToBullet(box.high + spare));
}

/// Tells the components of one collider's object about the other one.
void Tell(Collider& collider, Collider& other, void (Component::*callback)(Collider&), const char* name) {
    std::vector<Component*> components;  // they may add and remove components
    for (const auto& component : collider.Object()->Components()) components.push_back(component.get());
    for (Component* component : components) {
        if (component->IsRunning()) Guarded(name, [&] { (component->*callback)(other); });
    }
}

/// The topmost object at or above this one that walks or falls; else the object itself.
const SceneObject* FigureOf(const SceneObject* object) {
    const SceneObject* figure = object;
    for (const SceneObject* it = object; it; it = it->Parent()) {
        if (it->Find<RigidBody>() || it->Find<CharacterMover>()) figure = it;
    }
    return figure;
}

}  // namespace

struct Physics::Tree {
    btDbvt boxes;
    btAlignedObjectArray<const btDbvtNode*> stack;

    template <class Visit>
    void ForEach(const Box& box, Visit visit) {
        Visitor<Visit> visitor(std::move(visit));
        boxes.collideTVNoStackAlloc(boxes.m_root, VolumeOf(box), stack, visitor);
    }

    template <class Visit>
    void ForEach(const Ray& ray, float distance, Visit visit) {
        Visitor<Visit> visitor(std::move(visit));
        btVector3 inverse;
        unsigned int signs[3];
        for (int i = 0; i < 3; ++i) {
            inverse[i] = ray.direction[i] == 0 ? BT_LARGE_FLOAT : 1 / ray.direction[i];
            signs[i] = inverse[i] < 0;
        }
        const btVector3 none(0, 0, 0);
        boxes.rayTestInternal(boxes.m_root, ToBullet(ray.origin), none, inverse, signs, distance, none, none,
                              stack, visitor);
    }
};

Physics::Physics(World& world) : _tree(std::make_unique<Tree>()) {
    _touch.fill(AllLayers);
    world.AddStep(Stage::FixedStep, [this] { Step(); });
}

Physics::~Physics() = default;

void Physics::SetLayersTouch(int a, int b, bool touch) {
    const auto set = [touch](LayerMask& mask, int layer) {
        mask = touch ? mask | 1u << layer : mask & ~(1u << layer);
    };
    set(_touch.at(a), b);
    set(_touch.at(b), a);
}

// Colliders come, go and move.

void Physics::Add(Collider& collider) {
    collider._physics = this;
    collider._number = ++_lastNumber;
    Hang(collider);
}

void Physics::Remove(Collider& collider) {
    for (Collider* other : std::exchange(collider._touching, {})) std::erase(other->_touching, &collider);
    if (collider._leaf) _tree->boxes.remove(collider._leaf);
    if (collider._body) _simulation->Drop(*collider._body);
    if (_simulation) _simulation->Remove(collider);
    if (collider._moved) std::erase(_moved, &collider);
    if (collider._contactsStale) std::erase(_contactsStale, &collider);
    collider._leaf = nullptr;
    collider._moved = collider._contactsStale = false;
    collider._physics = nullptr;
    collider._body = nullptr;
}

void Physics::Hang(Collider& collider) {
    if (collider._body) _simulation->Drop(*collider._body);
    collider._body = nullptr;
    for (const SceneObject* it = collider.Object(); it && !collider._body; it = it->Parent()) {
        RigidBody* body = it->Find<RigidBody>();
        if (body && body->IsRunning()) collider._body = body;
    }
    if (collider._body) _simulation->Drop(*collider._body);
    if (_simulation) _simulation->Remove(collider);
    collider._figure = FigureOf(collider.Object());
    if (!collider._moved) NoteMoved(collider);
}

void Physics::HangBelow(const SceneObject& object) {
    for (Collider* collider : object.FindAllBelow<Collider>()) {
        if (collider->_physics) Hang(*collider);
    }
}

Simulation& Physics::GetSimulation() {
    if (!_simulation) {
        _simulation = std::make_unique<Simulation>(*this);
        Refresh();
        const Vector3 everywhere(1e18f);
        for (Collider* collider : Near({-everywhere, everywhere})) _simulation->Place(*collider);
    }
    return *_simulation;
}

void Physics::NoteMoved(Collider& collider) {
    collider._moved = true;
    _moved.push_back(&collider);
}

void Physics::NoteForm(Collider& collider) {
    if (collider._body) _simulation->Drop(*collider._body);
    if (!collider._moved) NoteMoved(collider);
}

void Physics::Refresh() {
    for (Collider* collider : _moved) {
        collider->_moved = false;
        collider->TakeForm();
        if (_simulation && !collider->_body && !collider->IsTrigger()) _simulation->Place(*collider);
        btDbvtVolume volume = VolumeOf(collider->_form.Bounds());
        if (collider->_leaf) {
            _tree->boxes.update(collider->_leaf, volume);
        } else {
            collider->_leaf = _tree->boxes.insert(volume, collider);
        }
        if (collider->_contactsStale) continue;
        collider->_contactsStale = true;
        _contactsStale.push_back(collider);
    }
    _moved.clear();
}

// Questions.

bool Physics::Hit(const Ray& ray, float distance, RayHit& hit, LayerMask layers, Triggers triggers) {
    Refresh();
    Collider* nearest = nullptr;
    Vector3 normal;
    _tree->ForEach(ray, distance, [&](Collider& collider) {
        if (!(layers >> collider.Object()->Layer() & 1)) return;
        if (collider.IsTrigger() && triggers == Triggers::Skip) return;
        float at = 0;
        if (collider.HitForm(ray, distance, at, normal) && (!nearest || at < distance)) {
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

std::vector<RayHit> Physics::HitAll(const Ray& ray, float distance, LayerMask layers, Triggers triggers) {
    Refresh();
    std::vector<RayHit> hits;
    _tree->ForEach(ray, distance, [&](Collider& collider) {
        if (!(layers >> collider.Object()->Layer() & 1)) return;
        if (collider.IsTrigger() && triggers == Triggers::Skip) return;
        float at = 0;
        Vector3 normal;
        if (collider.HitForm(ray, distance, at, normal)) hits.push_back({&collider, ray.At(at), normal, at});
    });
    std::ranges::sort(hits, [](const RayHit& a, const RayHit& b) {
        return a.distance != b.distance ? a.distance < b.distance : a.collider->_number < b.collider->_number;
    });
    return hits;
}

std::vector<Collider*> Physics::Near(const Box& box, LayerMask layers, Triggers triggers) {
    Refresh();
    std::vector<Collider*> found;
    _tree->ForEach(box, [&](Collider& collider) {
        if (!(layers >> collider.Object()->Layer() & 1)) return;
        if (collider.IsTrigger() && triggers == Triggers::Skip) return;
        found.push_back(&collider);
    });
    std::ranges::sort(found, {}, &Collider::_number);
    return found;
}

// Triggers.

bool Physics::CanMeet(const Collider& a, const Collider& b) const {
    return a._figure != b._figure && DoLayersTouch(a.Object()->Layer(), b.Object()->Layer());
}

void Physics::Step() {
    Refresh();
    if (_simulation) _simulation->Step(World::FixedDelta);
    Refresh();
    UpdateContacts();
}

/// Only what moved or was switched on can have changed its contacts.
void Physics::UpdateContacts() {
    struct Change {
        Collider* collider;
        Collider* other;
    };
    std::vector<Change> entered;
    std::vector<Change> left;
    for (Collider* collider : std::exchange(_contactsStale, {})) {
        collider->_contactsStale = false;
        const std::vector<Collider*> before = collider->_touching;
        for (Collider* other : before) {
            if (collider->Touches(*other)) continue;
            std::erase(collider->_touching, other);
            std::erase(other->_touching, collider);
            left.push_back({collider, other});
        }
        for (Collider* other : Near(collider->_form.Bounds(), AllLayers, Triggers::Include)) {
            if (!collider->IsTrigger() && !other->IsTrigger()) continue;
            if (!CanMeet(*collider, *other) || std::ranges::count(before, other)) continue;
            if (!collider->Touches(*other)) continue;
            collider->_touching.push_back(other);
            other->_touching.push_back(collider);
            entered.push_back({collider, other});
        }
    }
    // A handler may switch or destroy the colliders of the calls that are still to come.
    const auto tell = [](const Change& it, void (Component::*callback)(Collider&), const char* name) {
        if (it.collider->IsRunning() && it.other->IsRunning()) Tell(*it.collider, *it.other, callback, name);
        if (it.collider->IsRunning() && it.other->IsRunning()) Tell(*it.other, *it.collider, callback, name);
    };
    for (const Change& it : left) tell(it, &Component::OnTriggerExit, "OnTriggerExit");
    for (const Change& it : entered) tell(it, &Component::OnTriggerEnter, "OnTriggerEnter");
}

}  // namespace platform
