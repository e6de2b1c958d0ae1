#pragma once

#include "design/Namespace.h"
#include "platform/services/Device.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

/// Gets the player's leave to keep files on the device, without which the game does not start: it asks, sends
/// to the settings of the device, or quits. The root owns it and tells it when the player comes back from
/// those settings.
class StoragePermission : public Tracked {
 public:
    explicit StoragePermission(Device& device);

    /// Looks whether the game may, and asks the player if not.
    void StartDialog();
    /// The game goes to the background or comes back.
    void Pause(bool paused);

    /// At every look that finds the permission.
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
