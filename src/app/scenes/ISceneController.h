#pragma once

#include "platform/base/Event.h"
#include "ui/ControllerBase.h"

#include <vector>

namespace platform {
class SkinnedMeshRenderer;
}

namespace game {

class CharacterGenerationController;
class CharacterModelView;
class GameManager;
class IUiController;

/// What dialogs and HUD panels that serve several scenes need of the scene they are in.
class ISceneController {
 public:
    virtual ~ISceneController() = default;
    virtual IUiController* UiController() const = 0;
    virtual CharacterGenerationController* CharacterGeneration() const = 0;
    virtual std::vector<SkinnedMeshRenderer*> GetEquipRenderers() const = 0;
    virtual game::CharacterModelView* CharacterModelView() const = 0;
    virtual void SetEnableFog(bool enable) = 0;
};

/// The root component of a scene, as its scene model drives it: Init after the load, Dispose before the
/// unload.
class SceneControllerBase : public ControllerBase, public ISceneController {
 public:
    virtual void Init(GameManager& manager) = 0;
    /// Raise it at the end of Init; the loading screen stays up until then.
    Event<> OnInited;
};

/// Base of BattleController, which lies in a higher layer than the root that calls it.
class BattleControllerBase : public SceneControllerBase {
 public:
    /// Takes the scene's systems out of the engine; called after a long pause.
    virtual void DetachBattleSystems() = 0;
};

/// Base of GlobalMapController, for the same reason.
class GlobalMapControllerBase : public SceneControllerBase {
 public:
    virtual void ShowMap() = 0;
};

}  // namespace game
