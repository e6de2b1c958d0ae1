/*
 * Maintains the scene tree, the activity of objects and components, and cached world matrices.
 * Changes of activity go down the tree through UpdateActive and reach components through
 * UpdateRunning, which compares the wanted state with the recorded one so that OnEnable and
 * OnDisable alternate. Transform setters only mark matrices as stale, and WorldMatrix rebuilds
 * them on demand. Callbacks run game code that may change the tree, so destruction first marks a
 * whole subtree, then notifies it, and leaves the freeing to the world.
 */
#include "platform/scene/SceneObject.h"

#include "platform/base/Math.h"
#include "platform/scene/World.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include <glm/matrix.hpp>

namespace platform {
namespace {

// The lengths of the matrix columns. They are never negative, so a mirrored scale of (-2, 1, 1)
// comes out as (2, 1, 1); SetParent restores the sign from the local scale.
Vector3 ScaleOf(const Matrix& matrix) {
    return {Length(Vector3(matrix[0])), Length(Vector3(matrix[1])), Length(Vector3(matrix[2]))};
}

}  // namespace

SceneObject::SceneObject(World* world, std::string name) : _world(world), _name(std::move(name)) {}

SceneObject::~SceneObject() = default;

SceneObject* InertObject() {
    static World world;
    // Never entered in the world's root list, where RemoveFromSiblings would look for it. Being
    // marked as gone keeps it from that: SetParent, SetChildIndex and Destroy return early.
    static SceneObject inert(&world, "");
    inert.MarkGone();
    inert._activeInHierarchy = false;
    return &inert;
}

std::string SceneObject::Path() const { return _parent ? _parent->Path() + "/" + _name : _name; }

std::vector<SceneObject*>& SceneObject::Siblings() const {
    return _parent ? _parent->_children : _world->_roots;
}

void SceneObject::RemoveFromSiblings() {
    std::vector<SceneObject*>& siblings = Siblings();
    // The object must still be in the list, since erase needs a valid position.
    siblings.erase(std::ranges::find(siblings, this));
}

int SceneObject::ChildIndex() const {
    return static_cast<int>(std::ranges::find(Siblings(), this) - Siblings().begin());
}

void SceneObject::SetChildIndex(int index) {
    if (IsGone()) return;
    if (index == ChildIndex()) return;
    RemoveFromSiblings();
    std::vector<SceneObject*>& siblings = Siblings();
    // The index counts after the removal: moving A to 1 in A, B, C leaves B, C and then gives B,
    // A, C. An index that is too large means the end.
    siblings.insert(siblings.begin() + std::clamp<int>(index, 0, static_cast<int>(siblings.size())), this);
    MarkTreeChanged(Keep::LocalTransform);
}

bool SceneObject::IsBelow(const SceneObject* ancestor) const {
    // Starts with the object itself, so SetParent also refuses to make an object its own parent.
    for (const SceneObject* object = this; object; object = object->_parent) {
        if (object == ancestor) return true;
    }
    return false;
}

void SceneObject::SetParent(SceneObject* parent, Keep keep) {
    if (IsGone() || parent == _parent || (parent && parent->IsGone())) return;
    if (parent && parent->IsBelow(this))
        throw std::logic_error("\"" + _name + "\" cannot be parented to its own descendant");
    // World values must be read before the relinking, after which they would follow from the new
    // parent. Reading the matrix also refreshes it, so that MarkMoved below does not stop at a
    // stale one and skip the callbacks.
    const Vector3 position = Position();
    const Quaternion rotation = Rotation();
    const Vector3 scale = ScaleOf(WorldMatrix());
    RemoveFromSiblings();
    _parent = parent;
    Siblings().push_back(this);
    if (keep == Keep::WorldTransform) {
        _localPosition = parent ? parent->ToLocal(position) : position;
        _localRotation = parent ? Inverse(parent->Rotation()) * rotation : rotation;
        const Vector3 outer = parent ? ScaleOf(parent->WorldMatrix()) : Vector3(1);
        for (const int axis : {0, 1, 2}) {  // keep the local scale on a degenerate axis
            // A local scale of -2 without a parent has a world scale of 2. Under a parent of scale
            // 4 it becomes 2 / 4 = 0.5, and copysign makes that -0.5.
            if (outer[axis] > 1e-6f)
                _localScale[axis] = std::copysign(scale[axis] / outer[axis], _localScale[axis]);
        }
    }
    MarkMoved();
    MarkTreeChanged(keep);
    // Comes last because it can run OnEnable and OnDisable, which should find the object in its
    // new place.
    UpdateActive();
}

void SceneObject::SetActive(bool active) {
    if (active == _active || IsGone()) return;
    _active = active;
    UpdateActive();
}

void SceneObject::UpdateActive() {
    // The parent's flag already accounts for all of its ancestors.
    const bool active = _active && (!_parent || _parent->_activeInHierarchy);
    // If the result is the same, nothing changes for the descendants either.
    if (active == _activeInHierarchy) return;
    _activeInHierarchy = active;
    // Callbacks may add and remove components and children; what is removed lives to the end of the frame.
    std::vector<Component*> present;
    for (const auto& component : _components) present.push_back(component.get());
    for (Component* component : present) {
        if (!active) component->StopRoutines();
        UpdateRunning(*component);
        // A callback has switched the object back or destroyed it. That nested call has already
        // dealt with the components and children, so going on would apply an outdated state.
        if (_activeInHierarchy != active || IsGone()) return;
    }
    // Iterates over a copy, as callbacks may move children. One that has moved still gets the
    // right result, because it asks its current parent.
    for (SceneObject* child : std::vector(_children)) {
        if (!child->IsGone()) child->UpdateActive();
    }
}

void SceneObject::UpdateRunning(Component& component) {
    // It may be enabled before OnCreate has run; OnEnable waits for that.
    const bool running = component._created && component._enabled && component._object->_activeInHierarchy &&
                         !component.IsGone();
    if (running == component._running) return;
    // Recorded before the callback, so that a nested change compares with the new state and does
    // not repeat the call.
    component._running = running;
    if (running) {
        component.Call(&Component::OnEnable, "OnEnable");
    } else {
        component.Call(&Component::OnDisable, "OnDisable");
    }
}

void SceneObject::Attach(std::unique_ptr<Component> component, uint16_t callbacks, int frameOrder) {
    component->_object = this;
    component->_callbacks = callbacks;
    component->_frameOrder = frameOrder;
    // The union of the components' bits lets MarkMoved and its like skip the loop when no
    // component listens.
    _callbacks |= callbacks;
    if (IsGone()) {  // added by code still running in a destroyed object
        component->MarkGone();
        // The component is not added to the list, but its memory stays valid for Add, which still
        // passes it to Begin and returns it.
        FreeLater(component.release(), [](void* it) { delete static_cast<Component*>(it); });
        return;
    }
    _world->Register(*component);
    _components.push_back(std::move(component));
}

void SceneObject::Begin(Component& component) {
    if (component.IsGone()) return;
    component._created = true;
    // Runs even if the object is inactive. OnEnable then waits until UpdateActive finds it active.
    component.Call(&Component::OnCreate, "OnCreate");
    UpdateRunning(component);
}

SceneObject* SceneObject::FindChild(std::string_view path) const {
    const size_t slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    for (SceneObject* child : _children) {
        if (child->_name != name) continue;
        if (slash == path.npos) return child;
        // A miss goes on to the next sibling of the same name: with two children "A", of which
        // only the second has a "B", "A/B" is still found.
        if (SceneObject* found = child->FindChild(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

void SceneObject::Destroy() {
    if (IsGone()) return;
    MarkDestroyed();
    // Still linked to its parent at this point, so OnDisable can use Path and world positions.
    DisableComponents();
    RemoveFromSiblings();
    _world->DeferFree(this);
}

void SceneObject::MarkDestroyed() {
    MarkGone();
    _activeInHierarchy = false;
    // The components' running flags stay as they are, which is how DisableComponents later knows
    // which ones need OnDisable.
    for (const auto& component : _components) component->MarkGone();
    for (SceneObject* child : _children) child->MarkDestroyed();
}

/// Runs game code, so the whole subtree must already be marked as gone and can no longer change.
void SceneObject::DisableComponents() {
    for (const auto& component : _components) {
        component->StopRoutines();
        UpdateRunning(*component);
    }
    for (SceneObject* child : _children) child->DisableComponents();
}

// Transforms. A dirty matrix implies dirty descendants, so propagation stops at the first dirty one.

void SceneObject::MarkPlaced() {
    // OnMoved reaches the whole subtree, but not again until a matrix has been read. OnPlaced
    // reaches only this object, on each call of a local setter.
    MarkMoved();
    if (!(_callbacks & CallPlaced)) return;
    // Goes by index, since a callback may add components and reallocate the list.
    for (size_t i = 0; i < _components.size(); ++i) {
        if (_components[i]->_callbacks & CallPlaced) _components[i]->OnPlaced();
    }
}

void SceneObject::MarkTreeChanged(Keep keep) {
    if (!(_callbacks & CallTreeChanged)) return;
    for (size_t i = 0; i < _components.size(); ++i) {
        if (_components[i]->_callbacks & CallTreeChanged) _components[i]->OnTreeChanged(keep);
    }
}

void SceneObject::MarkMoved() const {
    if (_matrixStale) return;
    _matrixStale = true;
    if (_callbacks & CallMoved) {
        // Holds iterators, so OnMoved must not add or remove components of this object.
        for (const auto& component : _components) {
            if (component->_callbacks & CallMoved) component->OnMoved();
        }
    }
    for (const SceneObject* child : _children) child->MarkMoved();
}

const Matrix& SceneObject::WorldMatrix() const {
    if (_matrixStale) {
        _matrix = TransformMatrix(_localPosition, _localRotation, _localScale);
        // Brings the ancestors up to date first, so that no fresh matrix is left below a stale
        // one.
        if (_parent) _matrix = _parent->WorldMatrix() * _matrix;
        _matrixStale = false;
    }
    return _matrix;
}

void SceneObject::SetLocalPosition(Vector3 position) {
    _localPosition = position;
    MarkPlaced();
}

void SceneObject::SetLocalRotation(Quaternion rotation) {
    _localRotation = rotation;
    MarkPlaced();
}

void SceneObject::SetLocalScale(Vector3 scale) {
    _localScale = scale;
    MarkPlaced();
}

Vector3 SceneObject::LocalEuler() const { return ToEuler(_localRotation); }
void SceneObject::SetLocalEuler(Vector3 degrees) { SetLocalRotation(FromEuler(degrees)); }
Vector3 SceneObject::Position() const { return _parent ? Vector3(WorldMatrix()[3]) : _localPosition; }
Quaternion SceneObject::Rotation() const {
    // Composed from the rotations alone, as the matrix also contains scale.
    return _parent ? _parent->Rotation() * _localRotation : _localRotation;
}
Vector3 SceneObject::Euler() const { return ToEuler(Rotation()); }
void SceneObject::SetPosition(Vector3 position) {
    SetLocalPosition(_parent ? _parent->ToLocal(position) : position);
}
void SceneObject::SetEuler(Vector3 degrees) { SetRotation(FromEuler(degrees)); }

void SceneObject::SetRotation(Quaternion rotation) {
    // Solves parent * local = rotation for the local part.
    SetLocalRotation(_parent ? Inverse(_parent->Rotation()) * rotation : rotation);
}

Vector3 SceneObject::ToWorld(Vector3 localPoint) const { return WorldMatrix() * Vector4(localPoint, 1); }
Vector3 SceneObject::ToLocal(Vector3 worldPoint) const {
    // A singular matrix gives infinite or NaN components, and a single one makes the sum below
    // non-finite too.
    const Vector3 local = glm::inverse(WorldMatrix()) * Vector4(worldPoint, 1);
    // A zero scale has no inverse: return the origin.
    return std::isfinite(local.x + local.y + local.z) ? local : Vector3(0);
}

}  // namespace platform
