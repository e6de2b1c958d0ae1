#pragma once

#include "app/start/RemoteConfiguration.h"
#include "app/start/StoragePermission.h"

namespace game {

class GameManager;

/// The start-up chain. Each step is started by the callback of the one before, and the log numbers them:
/// storage permission, system requirements, user agreement, remote configuration (steps 1 to 4), server time
/// (5), design data (6). Owned by GameManager.
class StartupSequence : public Tracked {
 public:
    explicit StartupSequence(GameManager& manager);

    void StartGame();
    /// The application goes to the background or comes back, perhaps from the system's permission settings.
    void Pause(bool paused) { _storagePermission.Pause(paused); }

    /// Stays true for the life of the process.
    bool IsLoadCompleted() const { return _loadCompleted; }
    const RemoteConfiguration& Configuration() const { return _configuration; }

 private:
    // In the order in which they run.
    void Init();
    void OnRequirementsConfirm(bool dontShowAgain);
    void ShowLicenseDialog();
    void OnLicenseConfirm();
    void RequestManagerInit();
    void RequestManagerSetTs();
    void InitServerTs(double ts);
    void UpdateShiftTs(double ts);
    void LoadReferences();
    void OnLoadReferences();
    void OnLoadReferencesFailed();

    GameManager& _manager;
    StoragePermission _storagePermission;
    RemoteConfiguration _configuration;
    bool _inited = false;
    bool _loadCompleted = false;
};

}  // namespace game
