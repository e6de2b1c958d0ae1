/*
 * Runs a loop around the storage permission: a check either raises Granted or shows one of two
 * alerts, and the answer to the alert leads to the system request, to the settings or out of the
 * game. Coming back from the request or from the settings starts the check again. Two fields steer
 * this: _pendingAlert blocks a new check while an alert is open, and _dialogState tells which of
 * the two ways back counts.
 */
#include "app/start/StoragePermission.h"

#include "platform/base/Log.h"
#include "platform/services/Localisation.h"

#include <cstdlib>

#include <execinfo.h>

namespace game {
namespace {

const std::string WritePermission = "android.permission.WRITE_EXTERNAL_STORAGE";
const std::string ReadPermission = "android.permission.READ_EXTERNAL_STORAGE";

const std::string AskState = "write_permission_1";
const std::string SettingsState = "write_permission_2";

/// One line per frame, innermost first.
std::string CallStack() {
    void* calls[32];
    const int count = backtrace(calls, 32);
    // backtrace_symbols returns one malloc'ed block, so a single free releases all the names. It
    // may return null, and the loop then adds nothing.
    const std::unique_ptr<char*, void (*)(void*)> names(backtrace_symbols(calls, count), std::free);
    std::string stack;
    for (int i = 0; names && i < count; ++i) stack += std::string("\n    ") + names.get()[i];
    return stack;
}

}  // namespace

StoragePermission::StoragePermission(Device& device) : _device(device) {
    _device.alerts->Answered.Add<&StoragePermission::OnAlertCallback>(this);
    _device.permissions->Answered.Add<&StoragePermission::OnAndroidPermissionCallback>(this);
}

void StoragePermission::StartDialog() {
    Log("StartDialog");
    if (_device.permissions->Check(WritePermission) == Permissions::Status::Granted) {
        _pendingAlert.reset();
        Granted.Raise();
    } else if (_device.permissions->ShouldExplain(WritePermission)) {
        ShowGetPermissionDialog();
    } else {
        ShowChangeAndroidSettingsDialog();
    }
}

void StoragePermission::ShowGetPermissionDialog() {
    Log("ShowGetPermissionDialog");
    Show(AskState, "permission_dialog_ok_button_label");
}

void StoragePermission::ShowChangeAndroidSettingsDialog() {
    Log("ShowChangeAndroidSettingsDialog  stack = " + CallStack());
    Show(SettingsState, "permission_dialog_settings_button_label");
}

void StoragePermission::Show(const std::string& state, std::string_view confirmTerm) {
    const Localisation& texts = Localisation::Instance();
    _dialogState = state;
    // Set before the alert is shown, because OnAlertCallback ignores an answer while no alert is
    // pending.
    _pendingAlert = {state, texts.Translate("permission_dialog_title"),
                     texts.Translate("permission_dialog_message"), texts.Translate(confirmTerm),
                     texts.Translate("permission_dialog_exit_button_label")};
    _device.alerts->Show(*_pendingAlert);
}

void StoragePermission::OnAlertCallback(bool positive) {
    if (!_pendingAlert) return;
    // _pendingAlert stays set on this path, so a later Pause(false) does not open the dialog
    // again.
    if (!positive) return _device.system->Quit();
    // Both ways back require that no alert is pending, so this comes before the request and the
    // settings.
    _pendingAlert.reset();
    if (_dialogState == AskState) {
        _device.permissions->Request({WritePermission, ReadPermission});
    } else {
        _device.permissions->OpenSettings();
    }
}

// The results themselves are not used: StartDialog asks for the status again, and a refusal leads
// to the next alert.
void StoragePermission::OnAndroidPermissionCallback(const std::vector<bool>&) {
    if (!_pendingAlert && _dialogState == AskState) StartDialog();
}

void StoragePermission::Pause(bool paused) {
    if (!paused && !_pendingAlert && _dialogState == SettingsState) StartDialog();
}

}  // namespace game
