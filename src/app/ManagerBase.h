#pragma once

#include "design/Namespace.h"
#include "platform/scene/SceneObject.h"

namespace game {

class GameManager;

/// Base of the services that the root of the game owns: requests, sounds, dialogs, saves. Each is a component
/// beside the root in its scene and lives as long as the program. The root calls Init at the step of the
/// start-up from which on the service is needed, and again after a Dispose when another save is loaded.
class ManagerBase : public Component {
 public:
    /// Managers work before everything else in a frame that is no manager.
    static constexpr int FrameOrder = -500;

    virtual void Init(GameManager& manager) = 0;
    virtual void Dispose() = 0;
    /// In every frame, also before Init.
    virtual void OnUpdate() {}
    /// When the scene of the root is made.
    virtual void OnAwake() {}

    void OnFrame() override { OnUpdate(); }
    void OnCreate() override { OnAwake(); }
};

}  // namespace game
