#pragma once

#include "design/Namespace.h"
#include "platform/base/Subscriptions.h"
#include "platform/scene/SceneObject.h"

namespace game {

/// Base of the scene components that present the game and take its input: dialogs, panels, characters, scene
/// roots.
class ControllerBase : public Component {
 public:
    /// Releases models, stops routines and unsubscribes from events. Whoever initialised the controller calls
    /// this before the scene destroys it. Override it only to do more than this.
    virtual void Dispose() {
        _subscriptions.Clear();
        StopRoutines();
    }

    /// The component's scene object.
    SceneObject* CachedGo() const { return Object(); }
    /// The same object, where its transform is meant.
    SceneObject* CachedTransform() const { return Object(); }

 protected:
    /// For an owner that passes the call on: in the given order, each over its own reference. A search of the
    /// scene tree would also find pooled controllers, which have other owners.
    static void DisposeAll(std::initializer_list<Handle<ControllerBase>> parts) {
        for (const Handle<ControllerBase>& part : parts) part->Dispose();
    }

    Subscriptions _subscriptions;
};

}  // namespace game
