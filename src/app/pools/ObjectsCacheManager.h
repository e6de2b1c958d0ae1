#pragma once

#include "app/ManagerBase.h"
#include "app/pools/ObjectPoolController.h"

#include <map>
#include <string_view>

namespace game {

/// The named pools of one scene. The scene's root controller calls FillScreenPool and registers it as
/// CacheType::Object.
///
///     "ObjectsCacheItem": { "cache": [{ "key": "arrow", "template": "battle/Arrow" }] }
///
/// "folders": ["equipment"] adds a pool for each template of a folder, with the file's name as its key.
class ObjectsCacheItem final : public ControllerBase {
 public:
    static ObjectsCacheItem& CreateCacheItem(SceneObject& parent, const std::string& name);

    void Read(Fields& fields) override;
    void FillScreenPool();
    void Dispose() override;

    /// Grows the pool of that key, creating it from the template at `path` if there is none.
    void AddToPool(const std::string& key, const std::string& path, int count);
    void RemoveFromPool(std::string_view key, int count);
    /// Null for an unknown key and for an exhausted pool without a template.
    PoolItemController* Take(std::string_view key);
    /// False when there is no pool with the item's key.
    bool Release(PoolItemController& item);

 private:
    ObjectPoolController* FindPool(std::string_view key);

    std::vector<ObjectPoolController> Cache;
    std::vector<std::string> _folders;
    std::map<std::string, ObjectPoolController, std::less<>> _poolControllers;
};

/// Hands out pooled objects by cache type and pool key: `manager.CacheManager->Take<Arrow>(Object, "arrow")`.
class ObjectsCacheManager final : public ManagerBase {
 public:
    void Init(GameManager& manager) override;
    void Dispose() override;

    /// Throws when the type already has an item.
    void Add(CacheType type, ObjectsCacheItem& item);
    void Remove(CacheType type);

    /// Logs an error and returns null when there is nothing to take.
    template <class T>
    T* Take(CacheType cache, std::string_view key) {
        return dynamic_cast<T*>(TakeItem(cache, key));
    }
    /// An object whose pool is gone is destroyed, with an error in the log.
    void Release(PoolItemController& item);

 private:
    ObjectsCacheItem* FindItem(CacheType type) const;
    PoolItemController* TakeItem(CacheType cache, std::string_view key);

    std::map<CacheType, Handle<ObjectsCacheItem>> _items;
    Handle<SceneObject> _guiObject;
};

}  // namespace game
