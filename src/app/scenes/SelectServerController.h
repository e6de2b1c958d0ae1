#pragma once

#include "app/scenes/ISceneController.h"

namespace game {

/// Root of the server-selection scene. It has no character and no UI controller, and is ready at once.
class SelectServerController : public SceneControllerBase {
 public:
    void Init(GameManager&) override { CallInited(); }
    void CallInited() { OnInited.Raise(); }

    IUiController* UiController() const override { return nullptr; }
    CharacterGenerationController* CharacterGeneration() const override { return nullptr; }
    std::vector<SkinnedMeshRenderer*> GetEquipRenderers() const override { return {}; }
    game::CharacterModelView* CharacterModelView() const override { return nullptr; }
    void SetEnableFog(bool) override {}
};

}  // namespace game
