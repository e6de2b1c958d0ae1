#pragma once

#include "design/Namespace.h"
#include "platform/scene/SceneObject.h"

namespace game {

/// Base of the scene components that show the game and take its input: dialogs, panels, figures, the scenes
/// themselves.
class ControllerBase : public Component {
 public:
    /// Ends its use: it lets go of models and of what it added to them. Whoever set it up calls this before
    /// the scene destroys the component.
    virtual void Dispose() = 0;

    // Asked anew each time, so nobody has to keep them up to date.
    /// The object that carries the component, with its name, flags and children …
    SceneObject* CachedGo() const { return Object(); }
    /// … and with its placement.
    SceneObject* CachedTransform() const { return Object(); }
};

}  // namespace game
