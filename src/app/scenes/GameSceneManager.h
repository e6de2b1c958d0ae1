#pragma once

#include "app/ManagerBase.h"
#include "app/scenes/SceneModels.h"

#include <deque>
#include <optional>

namespace game {

struct RequestScene {
    std::string Id;  ///< a key of "scene_views"; empty: unload and load nothing
    SceneParams Param;
};

/// Switches scenes behind the loading screen, one queued request at a time.
class GameSceneManager final : public ManagerBase {
 public:
    void Init(GameManager& manager) override;
    void Dispose() override;
    void OnFrame() override;

    /// Queues a switch. An unknown id is logged when its turn comes, and the current scene stays.
    void SwitchLevel(std::string id, SceneParams param = {});
    /// Drops the requests that have not started and queues an unload. The loading screen stays up afterwards,
    /// so whoever handles OnUnloadScene must switch to a scene.
    void UnloadScene();
    Event<> OnUnloadScene;

    /// The model chosen last; null before the first switch and after an unload.
    GameSceneModelBase* CurrentScene() const { return _currentScene; }
    /// A switch is running or queued.
    bool IsSwitching() const { return _currentLoadRequest || !_sceneLoadings.empty(); }

 private:
    Routine InnerSwitchLevel();
    void OnSceneHidden(GameSceneModelBase& scene);
    void OnSceneShown(GameSceneModelBase& scene);

    GameManager* _manager = nullptr;
    std::map<std::string, std::unique_ptr<GameSceneModelBase>> _sceneModels;
    GameSceneModelBase* _currentScene = nullptr;
    std::deque<RequestScene> _sceneLoadings;
    std::optional<RequestScene> _currentLoadRequest;
    bool _isLoadingShow = false;  // from the start of the load until OnShown
    bool _isLoadingHide = false;  // until the previous scene's OnHidden
};

}  // namespace game
