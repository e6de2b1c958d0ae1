#pragma once

#include "design/Namespace.h"
#include "platform/scene/SceneObject.h"

namespace game {

class GameManager;

/// Base of the root's services: requests, sound, dialogs, saves. Each is a component of the root scene and
/// lives as long as the process. The start-up calls Init at the step that first needs it; a reload of
/// progress calls Dispose and Init again on those that hold player state.
class ManagerBase : public Component {
 public:
    /// Managers update before ordinary components.
    static constexpr int FrameOrder = -500;

    virtual void Init(GameManager& manager) = 0;
    virtual void Dispose() = 0;
    /// In every frame, also before Init.
    virtual void OnUpdate() {}
    /// When the root scene is created.
    virtual void OnAwake() {}

    void OnFrame() override { OnUpdate(); }
    void OnCreate() override { OnAwake(); }
};

}  // namespace game
