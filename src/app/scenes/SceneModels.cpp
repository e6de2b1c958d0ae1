/*
 * Takes a scene through loading, start-up and unloading, and reports the ends through OnShown and
 * OnHidden. Show finds the root controller and waits for its OnInited, after which the subclass's
 * DelayedShow runs and ends in CallShow. Hide disposes the controller at once and leaves the
 * unloading to a routine that ends in CallHide. Subclasses supply the controller type, the delay
 * and the work before unloading.
 */
#include "app/scenes/SceneModels.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/save/PlayersManager.h"
#include "app/scenes/GameSceneViews.h"
#include "app/scenes/SelectServerController.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/World.h"
#include "platform/services/Device.h"

#include <stdexcept>

namespace game {
namespace {

constexpr int MaxDelay = 70;  // seconds; a longer "delay" counts as none

}  // namespace

// Only pointers are kept, so the manager and the view must outlive the model.
void GameSceneModelBase::Init(GameManager& manager, const game::GameSceneView& view) {
    _manager = &manager;
    _view = &view;
}

void GameSceneModelBase::Dispose() {
    // A controller that fails to dispose must not keep its scene from unloading.
    if (_controller) Guarded("disposing a scene", [&] { _controller->Dispose(); });
    _controller = nullptr;
}

void GameSceneModelBase::Load() {
    _progress = 0;
    _loader = _manager->GetWorld().Single<Scenes>().Load(_view->MainScene().Name);
}

// Needs a preceding Load, which creates _loader.
bool GameSceneModelBase::CheckCompleteLoading() {
    _progress = _loader->Progress();
    return _loader->IsDone();
}

void GameSceneModelBase::Show() {
    const SceneInfo& scene = _view->MainScene();
    const SceneObject* object = _manager->GetWorld().Find(scene.ControllerName);
    _controller = object ? FindController(*object) : nullptr;
    if (!_controller) {
        throw std::runtime_error("the scene \"" + scene.Name + "\" has no " + _view->Type() +
                                 " controller on \"" + scene.ControllerName + "\"");
    }
    // Subscribed first, because the controller may raise OnInited within Init.
    _controller->OnInited.Add<&GameSceneModelBase::OnControllerInited>(this);
    _controller->Init(*_manager);
}

void GameSceneModelBase::OnControllerInited() {
    _controller->OnInited.Remove<&GameSceneModelBase::OnControllerInited>(this);
    _manager->StartRoutine(DelayedShow());
}

void GameSceneModelBase::Hide() {
    Dispose();
    _manager->StartRoutine(UnloadScene());
}

// Runs after Dispose, so BeforeUnload finds no controller any more.
Routine GameSceneModelBase::UnloadScene() {
    BeforeUnload();
    auto& scenes = _manager->GetWorld().Single<Scenes>();
    std::shared_ptr<Operation> unload;
    try {
        unload = scenes.Unload(_view->MainScene().Name);
    } catch (const std::exception& error) {
        // The error is reported and the routine goes on without an operation to await, so OnHidden
        // still comes and a waiting scene switch can proceed.
        _manager->Services().device->errorReports->Report("global_map_unloa_scene ", error.what());
    }
    if (unload) co_await unload;
    co_await scenes.ReleaseUnused();
    CallHide();
}

void GameSceneModelBase::CallShow() {
    _progress = 1;
    _param.clear();
    OnShown.Raise(*this);
}

// Parameters are cleared before the event, so OnHidden handlers no longer see them.
void GameSceneModelBase::CallHide() {
    _param.clear();
    OnHidden.Raise(*this);
}

SceneControllerBase* BattleSceneModel::FindController(const SceneObject& object) const {
    return object.Find<BattleControllerBase>();
}

// A "delay" of 70 waits 72 seconds; 71, -1 or a missing one waits 2. The value must be stored as
// an int, or any_cast throws.
Routine BattleSceneModel::DelayedShow() {
    const int delay = GetParam<int>("delay");
    co_await Seconds{(delay < 0 || delay > MaxDelay ? 0 : delay) + 2.0};
    CallShow();
}

void BattleSceneModel::BeforeUnload() { Manager().PlayersManager->ImportantChangePlayer(); }

SceneControllerBase* GlobalMapSceneModel::FindController(const SceneObject& object) const {
    return object.Find<GlobalMapControllerBase>();
}

Routine GlobalMapSceneModel::DelayedShow() {
    co_await Seconds{0.1};
    // The cast holds because FindController returns only controllers of this type. The map is
    // shown 0.1 seconds after OnInited, and OnShown follows a second later.
    static_cast<GlobalMapControllerBase&>(*_controller).ShowMap();
    co_await Seconds{1};
    CallShow();
}

void GlobalMapSceneModel::BeforeUnload() { Manager().PlayersManager->ImportantChangePlayer(); }

SceneControllerBase* SelectServerSceneModel::FindController(const SceneObject& object) const {
    return object.Find<SelectServerController>();
}

Routine SelectServerSceneModel::DelayedShow() {
    co_await Seconds{2};
    CallShow();
}

}  // namespace game
