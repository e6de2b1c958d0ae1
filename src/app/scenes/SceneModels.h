#pragma once

#include "app/scenes/ISceneController.h"

#include <any>
#include <map>
#include <memory>
#include <string>

namespace game {

class GameSceneView;

using SceneParams = std::map<std::string, std::any, std::less<>>;

/// Loads, shows and unloads one entry of "scene_views". GameSceneManager owns one per entry and drives it
/// through Load, CheckCompleteLoading, Show and Hide. Its routines run on the game root.
class GameSceneModelBase : public Tracked {
 public:
    using Creation = std::unique_ptr<GameSceneModelBase>();

    virtual ~GameSceneModelBase() = default;
    void Init(GameManager& manager, const game::GameSceneView& view);
    /// Disposes the root controller without unloading the scene.
    void Dispose();

    void Load();
    /// Also updates Progress.
    bool CheckCompleteLoading();
    /// Initialises the root controller; OnShown follows after a delay that depends on the kind of scene.
    void Show();
    /// Disposes the root controller and unloads the scene; OnHidden follows.
    void Hide();

    /// The parameters last until OnShown or OnHidden.
    void SetParam(SceneParams param) { _param = std::move(param); }
    template <class T>
    T GetParam(std::string_view key) const {
        const auto it = _param.find(key);
        return it == _param.end() ? T() : std::any_cast<T>(it->second);
    }

    /// Null unless the scene is showing or shown.
    ISceneController* SceneController() const { return _controller.Get(); }
    const game::GameSceneView& GameSceneView() const { return *_view; }
    float Progress() const { return _progress; }

    Event<GameSceneModelBase&> OnShown;
    Event<GameSceneModelBase&> OnHidden;

 protected:
    /// The root controller of this model's kind on the object, or null.
    virtual SceneControllerBase* FindController(const SceneObject& object) const = 0;
    /// Ends with CallShow.
    virtual Routine DelayedShow() = 0;
    virtual void BeforeUnload() {}

    void CallShow();
    void CallHide();
    GameManager& Manager() const { return *_manager; }

    Handle<SceneControllerBase> _controller;

 private:
    void OnControllerInited();
    Routine UnloadScene();

    GameManager* _manager = nullptr;
    const game::GameSceneView* _view = nullptr;
    std::shared_ptr<Operation> _loader;
    SceneParams _param;
    float _progress = 0;
};

/// A location. The loading screen stays up for 2 seconds plus the integer parameter "delay".
class BattleSceneModel final : public GameSceneModelBase {
    SceneControllerBase* FindController(const SceneObject& object) const override;
    Routine DelayedShow() override;
    void BeforeUnload() override;
};

class GlobalMapSceneModel final : public GameSceneModelBase {
    SceneControllerBase* FindController(const SceneObject& object) const override;
    Routine DelayedShow() override;
    void BeforeUnload() override;
};

class SelectServerSceneModel final : public GameSceneModelBase {
    SceneControllerBase* FindController(const SceneObject& object) const override;
    Routine DelayedShow() override;
};

}  // namespace game
