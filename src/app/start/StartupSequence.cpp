#include "app/start/StartupSequence.h"

#include "app/AdsManagerBase.h"
#include "app/DayNightTimeManager.h"
#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/ModalDialogsManager.h"
#include "app/PaymentsManager.h"
#include "app/SoundManager.h"
#include "app/dialogs/start/LicenseDialogController.h"
#include "app/dialogs/start/NotifyAndQuitDialog.h"
#include "app/dialogs/start/SystemRequirementsDialogController.h"
#include "app/loading/LoadManager.h"
#include "app/network/RequestManager.h"
#include "app/network/TsNow.h"
#include "design/References.h"
#include "platform/base/Log.h"
#include "platform/services/Localisation.h"
#include "platform/services/Preferences.h"

namespace game {
namespace {

constexpr double MaxAberration = 600000;  // seconds that the clock may run ahead of the last server time

}  // namespace

StartupSequence::StartupSequence(GameManager& manager)
    : _manager(manager), _storagePermission(*manager.Services().device), _configuration(manager) {
    _storagePermission.Granted.Add<&StartupSequence::Init>(this);
    _configuration.Completed.Add<&StartupSequence::RequestManagerSetTs>(this);
}

void StartupSequence::StartGame() { _storagePermission.StartDialog(); }

void StartupSequence::Init() {
    if (std::exchange(_inited, true)) return;  // the permission is checked again after every resume
    Log("init");
    FactoryManager::Init(_manager.Services().registerTypes);
    _manager._references = std::make_unique<References>(_manager.Services().registerSections);
    _manager._context->SetDesign(_manager._references.get());
    if (_manager.AdsManager) _manager.AdsManager->Init(_manager);
    _manager.SoundManager->Init(_manager);
    _manager.ModalDialogsManager->Init(_manager);

    SystemRequirementsDialogController& dialog =
        *_manager.ModalDialogsManager->SystemRequirementsDialogController;
    if (dialog.Validate() || _manager.Services().preferences->GetInt("system_requirements_dialog") > 0)
        return ShowLicenseDialog();
    dialog.OnConfirm.Add<&StartupSequence::OnRequirementsConfirm>(this);
    dialog.Show();
}

void StartupSequence::OnRequirementsConfirm(bool dontShowAgain) {
    if (dontShowAgain) _manager.Services().preferences->SetInt("system_requirements_dialog", 1);
    ShowLicenseDialog();
}

void StartupSequence::ShowLicenseDialog() {
    if (_manager.Services().preferences->GetInt("license") > 0) return RequestManagerInit();
    LicenseDialogController& dialog = *_manager.ModalDialogsManager->LicenseDialogController;
    dialog.OnConfirm.Add<&StartupSequence::OnLicenseConfirm>(this);
    dialog.Show();
}

void StartupSequence::OnLicenseConfirm() {
    _manager.Services().preferences->SetInt("license", 1);
    _manager.Services().preferences->SetInt("patch_note",
                                            GameManager::Version);  // to a new player everything is new
    _manager.Services().preferences->Flush();
    RequestManagerInit();
}

void StartupSequence::RequestManagerInit() {
    Log("CurrentLanguage: " + Localisation::Instance().Language());
    _manager.RequestManager->Init(_manager);
    if (_manager.PaymentsManager) _manager.PaymentsManager->Init(_manager);
    Log("step 1");
    _manager.LoadManager->SetStatus("loading_status_connecting");
    _configuration.SendStartUrl();
}

void StartupSequence::RequestManagerSetTs() {
    _manager.RequestManager->OnUpdateServerTs.Add<&StartupSequence::InitServerTs>(this);
    _manager.RequestManager->SetTsUrl(_configuration.PingUrls());
}

void StartupSequence::InitServerTs(double ts) {
    Log("step 5");
    _manager.RequestManager->OnUpdateServerTs.Remove<&StartupSequence::InitServerTs>(this);
    _manager.RequestManager->OnUpdateServerTs.Add<&StartupSequence::UpdateShiftTs>(this);
    _manager._tsNow = std::make_unique<TsNow>(ts, MaxAberration);
    _manager._context->SetTsNow(_manager._tsNow.get());
    _manager.DayNightTimeManager->Init(_manager);
    LoadReferences();
}

void StartupSequence::UpdateShiftTs(double ts) { _manager._tsNow->Sync(ts); }

void StartupSequence::LoadReferences() {
    _manager.LoadManager->SetStatus("loading_status_design");
    _manager._references->OnLoad.Add<&StartupSequence::OnLoadReferences>(this);
    _manager._references->OnLoadFailed.Add<&StartupSequence::OnLoadReferencesFailed>(this);
    _manager._references->Load(*_manager.RequestManager, _configuration.ReferenceUrls());
}

void StartupSequence::OnLoadReferences() {
    Log("step 6");
    _manager._references->OnLoad.Remove<&StartupSequence::OnLoadReferences>(this);
    _loadCompleted = true;
}

void StartupSequence::OnLoadReferencesFailed() {
    _manager.ModalDialogsManager->ConnectionNotFoundDialog->Show();
}

}  // namespace game
