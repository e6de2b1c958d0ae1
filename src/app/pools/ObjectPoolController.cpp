/*
 * Recycles scene objects through a first-in, first-out queue: Take removes from the front, Release
 * appends to the back, and a new object is made from the template when no idle one is left.
 * Objects lists idle and taken items alike, while _queue holds idle ones. One of the Init methods
 * must run before Add can create objects by count.
 */
#include "app/pools/ObjectPoolController.h"

#include "platform/scene/Fields.h"
#include "platform/scene/Template.h"

#include <stdexcept>

namespace game {

void ObjectPoolController::Read(Fields& fields) {
    fields.Need("key", Key);
    fields.Get("template", Template);
    fields.Get("isLocalPool", IsLocalPool);
    fields.Get("offset", Offset);
    fields.Get("parent", ParentTransform);
    fields.Get("objects", Objects);
}

void ObjectPoolController::Init(SceneObject& parent) {
    // A parent read from the scene file takes precedence over the one passed in.
    if (!ParentTransform) ParentTransform = &parent;
    for (const Handle<PoolItemController>& item : Objects) {
        item->SetKey(Key);
        Add(*item);
    }
    _isInitialized = true;
}

void ObjectPoolController::Init(std::string key, SceneObject& parent, std::string templatePath, int count) {
    Key = std::move(key);
    ParentTransform = &parent;
    Template = std::move(templatePath);
    // Must be set before the next call, which does nothing on an uninitialised pool.
    _isInitialized = true;
    Add(count);
}

void ObjectPoolController::Add(PoolItemController& item) {
    item.SetState(true);
    item._isIdle = true;
    _queue.emplace_back(&item);
}

void ObjectPoolController::Add(int count) {
    for (int i = 0; _isInitialized && i < count; ++i) {
        if (PoolItemController* item = Instantiate()) Add(*item);
    }
}

PoolItemController* ObjectPoolController::Instantiate() {
    if (Template.empty() || !ParentTransform) return nullptr;
    SceneObject* object =
        platform::Template::Make(ParentTransform->GetWorld(), Template, ParentTransform.Get());
    if (!object) return nullptr;
    auto* item = object->Find<PoolItemController>();
    if (!item) {
        // Removes the new object before throwing, so that a bad template leaves nothing behind in
        // the scene.
        object->Destroy();
        throw std::runtime_error("the pool template \"" + Template + "\" has no PoolItemController");
    }
    item->SetKey(Key);
    // The item is not queued here: Take hands it straight out, while Add(int) queues it itself.
    Objects.emplace_back(item);
    return item;
}

/// Skips objects that were destroyed while idle, such as those of a local pool whose parent is gone.
PoolItemController* ObjectPoolController::Dequeue() {
    PoolItemController* item = nullptr;
    // The pop also runs after the round that finds an item, so a returned item has left the queue.
    for (; !item && !_queue.empty(); _queue.pop_front()) item = _queue.front().Get();
    return item;
}

PoolItemController* ObjectPoolController::Take() {
    PoolItemController* item = Dequeue();
    if (!item) item = Instantiate();
    if (!item) return nullptr;
    item->SetState(false);
    item->_isIdle = false;
    return item;
}

void ObjectPoolController::Release(PoolItemController& item) {
    // A second release of the same item stops here; queued twice, it could be handed to two users
    // at once.
    if (std::exchange(item._isIdle, true)) return;
    item.Prepare();
    if (IsLocalPool) {
        item.Object()->SetLocalPosition(Offset);
    } else {
        item.Object()->SetParent(ParentTransform.Get(), Keep::LocalTransform);
    }
    _queue.emplace_back(&item);
}

void ObjectPoolController::Remove(int count) {
    // The count is tested before Dequeue; the other way round, one more item would leave the queue
    // without being disposed.
    for (PoolItemController* item; count > 0 && (item = Dequeue()); --count) {
        std::erase(Objects, item);
        item->Dispose();
    }
}

}  // namespace game
