#pragma once

#include "app/pools/PoolItemController.h"

#include <deque>
#include <vector>

namespace game {

/// One named FIFO pool. It grows by one object when Take finds it empty and never shrinks by itself. Owned by
/// an ObjectsCacheItem.
class ObjectPoolController {
 public:
    void Read(Fields& fields);
    /// For a pool that was read from a scene file.
    void Init(SceneObject& parent);
    void Init(std::string key, SceneObject& parent, std::string templatePath, int count);

    void Add(PoolItemController& item);
    /// Instantiates that many idle objects. Does nothing before Init.
    void Add(int count);
    /// The longest-idle object, else a new one; null when the pool is empty and has no template.
    PoolItemController* Take();
    void Release(PoolItemController& item);
    /// Forgets the idle objects; they stay in the scene and in Objects.
    void Clear() { _queue.clear(); }
    /// Disposes up to `count` idle objects and drops them from Objects.
    void Remove(int count);

    std::string Key;
    std::string Template;      ///< path below content/templates; may be empty
    bool IsLocalPool = false;  ///< returned objects keep their parent and move to Offset
    Vector3 Offset{0, 0, 0};
    Handle<SceneObject> ParentTransform;
    std::vector<Handle<PoolItemController>> Objects;  ///< idle and taken

 private:
    PoolItemController* Instantiate();
    PoolItemController* Dequeue();

    std::deque<Handle<PoolItemController>> _queue;
    bool _isInitialized = false;
};

}  // namespace game
