#pragma once

#include "design/Namespace.h"
#include "platform/services/Device.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

/// Obtains the storage permission, without which the game does not start: it requests it, opens the system
/// settings, or quits. Owned by StartupSequence.
class StoragePermission : public Tracked {
 public:
    explicit StoragePermission(Device& device);

    /// Checks the permission and shows an alert if it is missing.
    void StartDialog();
    /// The game goes to the background or comes back.
    void Pause(bool paused);

    /// Raised by every check that finds the permission granted.
    Event<> Granted;

 private:
    void ShowGetPermissionDialog();
    void ShowChangeAndroidSettingsDialog();
    void Show(const std::string& state, std::string_view confirmTerm);
    void OnAlertCallback(bool positive);
    void OnAndroidPermissionCallback(const std::vector<bool>& results);

    Device& _device;
    std::optional<Alerts::Alert> _pendingAlert;  // until it is answered
    std::string _dialogState;                    // id of the last alert
};

}  // namespace game
