#pragma once

#include "app/start/RemoteConfiguration.h"
#include "app/start/StoragePermission.h"
#include "platform/base/Owned.h"
#include "platform/json/Json.h"

#include <memory>
#include <string>

namespace game {

class GameContext;
class GameManager;
class IStartScenario;
class NotificationsManager;
class References;
class TsNow;

/// The start-up chain. Each step is started by the callback of the one before, and the log numbers them:
/// storage permission, system requirements, user agreement, remote configuration (steps 1 to 4), server time
/// (5), design data (6), save and models, account (7), purchases (8), first scene. A reload of progress and a
/// reconnect run its tail again. Owned by GameManager.
class StartupSequence : public Tracked {
 public:
    /// It fills the context with what each step creates.
    StartupSequence(GameManager& manager, GameContext& context);
    ~StartupSequence();

    void StartGame();
    /// The application goes to the background or comes back, perhaps from the system's permission settings.
    void Pause(bool paused) { _storagePermission.Pause(paused); }

    /// Chooses the first scene from the player's state, reviving a dead player, and requests it.
    void InitStartScene();
    void ReloadProgress(NodePtr save);

    bool IsReloading() const { return _isUnloading; }
    /// Stays true through every reload of progress, unless no save can be built.
    bool IsLoadCompleted() const { return _loadCompleted; }
    const RemoteConfiguration& Configuration() const { return _configuration; }
    /// From the first server time on.
    TsNow& Clock() const { return *_tsNow; }
    NotificationsManager& Notifications() const { return *_notifications; }

    // The player's addresses, see GameManager.
    const std::string& UrlServer() const { return _urlServer; }
    const std::string& UrlLoginServer() const { return _urlLoginServer; }
    void SetUrl();

 private:
    // In the order in which they run.
    void Init();
    void OnRequirementsConfirm(bool dontShowAgain);
    void ShowLicenseDialog();
    void OnLicenseConfirm();
    void RequestManagerInit();
    void RequestManagerSetTs();
    Routine AwaitServerTs();
    void InitServerTs(double ts);
    void UpdateShiftTs(double ts);
    void LoadReferences();
    void OnLoadReferences();
    void OnLoadReferencesFailed();
    void ContinueClock(double savedAt);
    bool BuildModels(const NodePtr& save);
    bool BuildLocalSave();
    void Create(bool isBuilt);
    void OnGetAuthData();
    void TransactionManagerOnOnInitCompleate();

    void OnReconnect();
    Routine Reconnect();
    void OnResynced();
    void DropReconnect();
    void GameSceneManagerOnOnUnloadScene();
    void ReloadManagers();

    GameManager& _manager;
    GameContext& _context;
    Owned<TsNow> _tsNow;
    Owned<References> _references;
    std::unique_ptr<NotificationsManager> _notifications;
    std::string _urlServer, _urlLoginServer;
    StoragePermission _storagePermission;
    RemoteConfiguration _configuration;
    const IStartScenario* _scenario;  // until the first scene is requested
    RoutineHandle _serverTsNotice;
    RoutineHandle _reconnect;
    NodePtr _reloadData;
    bool _isUnloading = false;
    bool _inited = false;
    bool _loadCompleted = false;
};

}  // namespace game
