#pragma once

#include "design/Namespace.h"
#include "platform/scene/SceneObject.h"

namespace game {

/// Base of the scene components that present the game and take its input: dialogs, panels, characters, scene
/// roots.
class ControllerBase : public Component {
 public:
    /// Releases models and unsubscribes from their events. Whoever initialised the controller calls this
    /// before the scene destroys it.
    virtual void Dispose() = 0;

    /// The component's scene object.
    SceneObject* CachedGo() const { return Object(); }
    /// The same object, where its transform is meant.
    SceneObject* CachedTransform() const { return Object(); }
};

}  // namespace game
