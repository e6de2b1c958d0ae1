/*
 * Keeps reusable scene objects in pools, grouped by cache type and then by string key. A request
 * goes from the manager to the item registered for the type and on to the pool of the key, and the
 * object is stamped with the type on the way. When the object is disposed, that stamp and its key
 * lead it back to the same pool. An item has to be registered, and its pools filled or added,
 * before anything can be taken from it.
 */
#include "app/pools/ObjectsCacheManager.h"

#include "app/GameManager.h"
#include "platform/base/Log.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

#include <stdexcept>

namespace game {
namespace {

std::string NameOf(CacheType type) { return type == CacheType::GUI ? "GUI" : "Object"; }

}  // namespace

void PoolItemController::Dispose() {
    // An object that was never initialised, or is disposed a second time, stops here and is not
    // released again.
    if (!_manager) return;
    _manager->CacheManager->Release(*this);  // Prepare may still use the root
    _manager = nullptr;
}

GameManager& PoolItemController::Manager() const {
    if (!_manager) throw std::logic_error("the pooled object \"" + _key + "\" is not initialised");
    return *_manager;
}

ObjectsCacheItem& ObjectsCacheItem::CreateCacheItem(SceneObject& parent, const std::string& name) {
    return *parent.GetWorld().Make(name + " ObjectsCacheItem", &parent)->Add<ObjectsCacheItem>();
}

void ObjectsCacheItem::Read(Fields& fields) {
    fields.Get("cache", Cache);
    fields.Get("folders", _folders);
}

void ObjectsCacheItem::FillScreenPool() {
    // Init runs on the copy in the map, so Cache stays as it was read. Folders come second: a key
    // found in both keeps the pool from Cache, since AddToPool then only adds 0 objects to it.
    for (const ObjectPoolController& pool : Cache) (_poolControllers[pool.Key] = pool).Init(*Object());
    for (const std::string& folder : _folders) {
        for (const auto& file :
             std::filesystem::directory_iterator(Resources::Root() / "templates" / folder)) {
            // "equipment/Sword.json" gives the key "Sword" and the template path
            // "equipment/Sword". Subfolders are passed over.
            const std::string key = file.path().stem().string();
            if (file.is_regular_file()) AddToPool(key, folder + "/" + key, 0);
        }
    }
}

void ObjectsCacheItem::Dispose() {
    for (auto& [key, pool] : _poolControllers) {
        // The scene runs on for a frame or two: an object that ended in them would find no pool to return to.
        for (const Handle<PoolItemController>& item : pool.Objects) {
            if (item && item->IsInited()) item->Object()->SetActive(false);
        }
        pool.Clear();
    }
    _poolControllers.clear();
}

ObjectPoolController* ObjectsCacheItem::FindPool(std::string_view key) {
    const auto it = _poolControllers.find(key);
    return it == _poolControllers.end() ? nullptr : &it->second;
}

void ObjectsCacheItem::AddToPool(const std::string& key, const std::string& path, int count) {
    if (ObjectPoolController* pool = FindPool(key)) return pool->Add(count);
    // The path counts only here; a pool that exists keeps the template it has.
    _poolControllers[key].Init(key, *Object(), path, count);
}

void ObjectsCacheItem::RemoveFromPool(std::string_view key, int count) {
    if (ObjectPoolController* pool = FindPool(key)) pool->Remove(count);
}

PoolItemController* ObjectsCacheItem::Take(std::string_view key) {
    ObjectPoolController* pool = FindPool(key);
    return pool ? pool->Take() : nullptr;
}

bool ObjectsCacheItem::Release(PoolItemController& item) {
    ObjectPoolController* pool = FindPool(item.Key());
    if (pool) pool->Release(item);
    return pool != nullptr;
}

void ObjectsCacheManager::Init(GameManager&) {
    ObjectsCacheItem& item = ObjectsCacheItem::CreateCacheItem(*Object(), NameOf(CacheType::GUI));
    // Kept because this manager made the object and has to destroy it. The objects of items
    // registered from outside are left to their scene.
    _guiObject = item.Object();
    Add(CacheType::GUI, item);
}

void ObjectsCacheManager::Dispose() {
    // The map is emptied first, so an object released during the loop finds no item to return to.
    for (const auto& [type, item] : std::exchange(_items, {})) item->Dispose();
    if (_guiObject) _guiObject->Destroy();
}

ObjectsCacheItem* ObjectsCacheManager::FindItem(CacheType type) const {
    const auto it = _items.find(type);
    return it == _items.end() ? nullptr : it->second.Get();
}

void ObjectsCacheManager::Add(CacheType type, ObjectsCacheItem& item) {
    if (FindItem(type)) throw std::logic_error("the cache type " + NameOf(type) + " already has an item");
    _items[type] = &item;
}

void ObjectsCacheManager::Remove(CacheType type) {
    if (ObjectsCacheItem* item = FindItem(type)) item->Dispose();
    _items.erase(type);
}

PoolItemController* ObjectsCacheManager::TakeItem(CacheType cache, std::string_view key) {
    ObjectsCacheItem* pools = FindItem(cache);
    PoolItemController* item = pools ? pools->Take(key) : nullptr;
    if (item) {
        // Release looks the pools up by this type. Unstamped, a new object would be searched for
        // under GUI, the default.
        item->SetType(cache);
    } else {
        LogError("Pool " + NameOf(cache) + " has nothing for the key \"" + std::string(key) + "\"");
    }
    return item;
}

void ObjectsCacheManager::Release(PoolItemController& item) {
    if (ObjectsCacheItem* pools = FindItem(item.Type()); pools && pools->Release(item)) return;
    LogError("Pool " + NameOf(item.Type()) + " not found");
    item.Object()->Destroy();
}

}  // namespace game
