/*
 * Runs scene switches from a queue, one at a time. OnFrame moves a request into
 * _currentLoadRequest and starts a routine that hides the previous scene, then loads and shows the
 * next. The routine waits on two flags, which the scene events clear. The request stays set until
 * the switch ends, and that holds back the next one.
 */
#include "app/scenes/GameSceneManager.h"

#include "app/GameManager.h"
#include "app/loading/LoadManager.h"
#include "app/network/RequestManager.h"
#include "app/save/CryptoManager.h"
#include "app/scenes/GameSceneViews.h"
#include "design/References.h"
#include "platform/base/Log.h"

namespace game {

void GameSceneManager::Init(GameManager& manager) {
    _manager = &manager;
    for (const auto& [id, view] : manager.References().SceneViews()) {
        auto model = FactoryManager::Factory().Build<GameSceneModelBase>(view->Type());
        model->Init(manager, *view);
        _sceneModels[id] = std::move(model);
    }
}

// Routines stop first because a running switch holds plain pointers to the models destroyed here.
void GameSceneManager::Dispose() {
    StopRoutines();
    for (const auto& [id, model] : _sceneModels) model->Dispose();
    _currentScene = nullptr;
    _sceneModels.clear();
}

void GameSceneManager::SwitchLevel(std::string id, SceneParams param) {
    _sceneLoadings.push_back({std::move(id), std::move(param)});
}

// The single default request has an empty id, which means unload. A switch already running is no
// longer in the queue and finishes first.
void GameSceneManager::UnloadScene() { _sceneLoadings.assign(1, {}); }

void GameSceneManager::OnFrame() {
    if (_currentLoadRequest || _sceneLoadings.empty()) return;
    RequestScene request = std::move(_sceneLoadings.front());
    _sceneLoadings.pop_front();
    if (!request.Id.empty() && !_sceneModels.contains(request.Id))
        return LogError("scene_views has no scene \"" + request.Id + "\"");
    _currentLoadRequest = std::move(request);
    StartRoutine(InnerSwitchLevel());
}

Routine GameSceneManager::InnerSwitchLevel() {
    LoadManager& loading = *_manager->LoadManager;
    loading.Show();
    loading.SetStatus("loading_status_scene");
    while (_isLoadingShow || _isLoadingHide) co_await EndOfFrame{};
    _isLoadingHide = true;
    co_await Seconds{2};

    loading.Show();
    GameSceneModelBase* previous = _currentScene;
    const std::string id = _currentLoadRequest->Id;
    Log("_currentLoadRequest.Id = " + id);
    if (!id.empty()) {
        _currentScene = _sceneModels.at(id).get();
        _currentScene->SetParam(_currentLoadRequest->Param);
    }
    if (previous) {
        // Subscribed before Hide, so that the event which ends the wait below cannot be missed.
        previous->OnHidden.Add<&GameSceneManager::OnSceneHidden>(this);
        previous->Hide();
    } else {
        // No scene will raise OnHidden, so the flag must be cleared here or the wait below would
        // never end.
        _isLoadingHide = false;
    }
    while (_isLoadingHide || !_manager->RequestManager->HasNetwork()) co_await EndOfFrame{};

    if (id.empty()) {
        Log("CurrentScene = null;");
        _currentScene = nullptr;
        // Cleared before the event, so IsSwitching no longer counts this unload when handlers run.
        _currentLoadRequest.reset();
        OnUnloadScene.Raise();
        co_return;
    }
    _currentScene->Load();
    _isLoadingShow = true;
    while (!_currentScene->CheckCompleteLoading()) {
        loading.SetProgress(_currentScene->Progress());
        co_await EndOfFrame{};
    }
    _currentScene->OnShown.Add<&GameSceneManager::OnSceneShown>(this);
    _currentScene->Show();
}

// Unsubscribes itself, as each switch subscribes anew; otherwise handlers would pile up on a
// reused model.
void GameSceneManager::OnSceneHidden(GameSceneModelBase& scene) {
    scene.OnHidden.Remove<&GameSceneManager::OnSceneHidden>(this);
    _isLoadingHide = false;
}

void GameSceneManager::OnSceneShown(GameSceneModelBase& scene) {
    scene.OnShown.Remove<&GameSceneManager::OnSceneShown>(this);
    _isLoadingShow = false;
    if (!_manager->CryptoManager->IsRestoring()) _manager->LoadManager->Hide();
    // Lets OnFrame start the next queued request.
    _currentLoadRequest.reset();
}

}  // namespace game
