#pragma once

#include "platform/base/Owned.h"
#include "platform/base/Vector.h"
#include "platform/scene/Component.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// Whether a search includes inactive objects.
enum class Inactive { Skip, Include };

/// A node of the scene graph: name, transform and components. The world owns it; others keep a
/// `Handle<SceneObject>`.
class SceneObject final : public Tracked {
 public:
    SceneObject(World* world, std::string name);
    ~SceneObject();

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    /// With the names of its parents, for messages: "Shop/Panel/Title".
    std::string Path() const;
    const std::string& Tag() const { return _tag; }
    void SetTag(std::string tag) { _tag = std::move(tag); }
    /// 0 to 31, see Layers.h. Used by culling masks and raycasts.
    int Layer() const { return _layer; }
    void SetLayer(int layer) { _layer = layer; }
    World& GetWorld() const { return *_world; }

    // Hierarchy. Children are ordered: in the UI later ones are drawn on top.
    SceneObject* Parent() const { return _parent; }
    /// Living children only. Copy the list to destroy or move them in a loop.
    const std::vector<SceneObject*>& Children() const { return _children; }
    int ChildIndex() const;
    void SetChildIndex(int index);
    void SetParent(SceneObject* parent, Keep keep = Keep::WorldTransform);
    bool IsBelow(const SceneObject* ancestor) const;

    /// The object's own flag; it is active in the hierarchy only if all its ancestors are too.
    bool IsActive() const { return _active; }
    bool IsActiveInHierarchy() const { return _activeInHierarchy; }
    void SetActive(bool active);

    // Transform. World-space setters write the local values.
    Vector3 LocalPosition() const { return _localPosition; }
    Quaternion LocalRotation() const { return _localRotation; }
    Vector3 LocalEuler() const;
    Vector3 LocalScale() const { return _localScale; }
    void SetLocalPosition(Vector3 position);
    void SetLocalRotation(Quaternion rotation);
    void SetLocalEuler(Vector3 degrees);
    void SetLocalScale(Vector3 scale);
    Vector3 Position() const;
    Quaternion Rotation() const;
    Vector3 Euler() const;
    void SetPosition(Vector3 position);
    void SetRotation(Quaternion rotation);
    void SetEuler(Vector3 degrees);
    const Matrix& WorldMatrix() const;
    Vector3 Forward() const { return Rotation() * Vector3(0, 0, 1); }
    Vector3 Right() const { return Rotation() * Vector3(1, 0, 0); }
    Vector3 Up() const { return Rotation() * Vector3(0, 1, 0); }
    Vector3 ToWorld(Vector3 localPoint) const;
    Vector3 ToLocal(Vector3 worldPoint) const;

    // Components. Lookups match base classes and interfaces, and include disabled components.
    template <class T>
    T* Add() {
        auto made = std::make_unique<T>();
        T* component = made.get();
        Attach(std::move(made), CallbacksOf<T>(), T::FrameOrder);
        Begin(*component);
        return component;
    }
    const std::vector<std::unique_ptr<Component>>& Components() const { return _components; }

    template <class T>
    T* Find() const {
        for (const auto& component : _components) {
            if (auto* found = dynamic_cast<T*>(component.get()); found && !component->IsGone()) return found;
        }
        return nullptr;
    }
    /// Depth-first search, starting with this object.
    template <class T>
    T* FindBelow(Inactive inactive = Inactive::Skip) const {
        if (inactive == Inactive::Skip && !_activeInHierarchy) return nullptr;
        if (T* found = Find<T>()) return found;
        for (const SceneObject* child : _children) {
            if (T* found = child->FindBelow<T>(inactive)) return found;
        }
        return nullptr;
    }
    template <class T>
    std::vector<T*> FindAllBelow(Inactive inactive = Inactive::Skip) const {
        std::vector<T*> found;
        Collect(found, inactive);
        return found;
    }
    /// On this object or the nearest parent that has one.
    template <class T>
    T* FindAbove() const {
        for (const SceneObject* object = this; object; object = object->_parent) {
            if (T* found = object->Find<T>()) return found;
        }
        return nullptr;
    }
    /// "Name" or "Child/Name" below this object, active or not.
    SceneObject* FindChild(std::string_view path) const;

    /// Marks the subtree and its components as gone and stops their routines at once. Memory is freed at the
    /// end of the frame, so running code can finish.
    void Destroy();

 private:
    friend class Component;
    friend SceneObject* InertObject();
    friend class Template;
    friend class World;

    template <class T>
    void Collect(std::vector<T*>& found, Inactive inactive) const {
        if (inactive == Inactive::Skip && !_activeInHierarchy) return;
        for (const auto& component : _components) {
            if (auto* it = dynamic_cast<T*>(component.get()); it && !component->IsGone()) found.push_back(it);
        }
        for (const SceneObject* child : _children) child->Collect(found, inactive);
    }

    void Attach(std::unique_ptr<Component> component, uint16_t callbacks, int frameOrder);
    static void Begin(Component& component);
    static void UpdateRunning(Component& component);
    void UpdateActive();
    void MarkDestroyed();
    void DisableComponents();
    void MarkPlaced();
    void MarkTreeChanged(Keep keep);
    void MarkMoved() const;
    std::vector<SceneObject*>& Siblings() const;
    void RemoveFromSiblings();

    World* _world;
    SceneObject* _parent = nullptr;
    std::vector<SceneObject*> _children;
    std::vector<std::unique_ptr<Component>> _components;
    std::string _name;
    std::string _tag;
    int _layer = 0;
    bool _active = true;
    bool _activeInHierarchy = true;
    uint16_t _callbacks = 0;  // of its components

    Vector3 _localPosition{0, 0, 0};
    Quaternion _localRotation = NoRotation;
    Vector3 _localScale{1, 1, 1};
    mutable Matrix _matrix{1};
    mutable bool _matrixStale = true;
};

/// A dangling handle to an object yields the null object.
template <>
struct Remains<SceneObject> {
    static SceneObject* Get() { return InertObject(); }
};

}  // namespace platform
