#include "app/start/StartupSequence.h"

#include "actors/CharacterModel.h"
#include "app/DayNightTimeManager.h"
#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/ModalDialogsManager.h"
#include "app/SoundManager.h"
#include "app/accounts/AuthenticationManager.h"
#include "app/accounts/SocialServices.h"
#include "app/dialogs/start/ConnectionLostDialogController.h"
#include "app/dialogs/start/LicenseDialogController.h"
#include "app/dialogs/start/NotifyAndQuitDialog.h"
#include "app/dialogs/start/SystemRequirementsDialogController.h"
#include "app/loading/LoadManager.h"
#include "app/network/RequestManager.h"
#include "app/network/TsNow.h"
#include "app/pools/ObjectsCacheManager.h"
#include "app/purchases/PaymentsManager.h"
#include "app/purchases/TransactionManager.h"
#include "app/save/CryptoManager.h"
#include "app/save/LocationsManager.h"
#include "app/save/PlayersManager.h"
#include "app/scenes/GameSceneManager.h"
#include "app/services/AdsManagerBase.h"
#include "app/services/AnalyticsManager.h"
#include "app/services/NotificationsManager.h"
#include "app/start/IStartScenario.h"
#include "design/References.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "location/model/LocationViewDescription.h"
#include "platform/base/Log.h"
#include "platform/services/Device.h"
#include "platform/services/Localisation.h"
#include "platform/services/Preferences.h"
#include "rules/resources/ResourceCollection.h"
#include "world/Engine.h"
#include "world/player/Player.h"

namespace game {
namespace {

constexpr double MaxAberration = 600000;  // seconds that the clock may run ahead of the last server time
constexpr int FirstSceneDelay = 15;       // extra seconds of loading screen
constexpr double ServerTsPatience = 48;   // seconds; sixteen pings

}  // namespace

StartupSequence::StartupSequence(GameManager& manager, GameContext& context)
    : _manager(manager),
      _context(context),
      _storagePermission(*manager.Services().device),
      _configuration(manager),
      _scenario(manager.Services().startScenario) {
    _storagePermission.Granted.Add<&StartupSequence::Init>(this);
    _configuration.Completed.Add<&StartupSequence::RequestManagerSetTs>(this);
}

StartupSequence::~StartupSequence() = default;

void StartupSequence::SetUrl() {
    const Player& player = *_manager.Player();
    if (player.Uid().empty()) return;
    const std::string account = player.Uid() + "/" + player.Auth();
    _urlServer = _configuration.MainUrl() + account;
    _urlLoginServer = _configuration.BattleUrl() + account;
}

void StartupSequence::StartGame() { _storagePermission.StartDialog(); }

void StartupSequence::Init() {
    if (std::exchange(_inited, true)) return;  // the permission is checked again after every resume
    Log("init");
    FactoryManager::Init(_manager.Services().registerTypes);
    _references = MakeOwned<References>(_manager.Services().registerSections);
    _context.SetDesign(_references.get());
    _context.SetAnalytics(_manager.AnalyticsManager.Get());
    _context.SetAdverts(_manager.AdsManager.Get());
    _notifications =
        std::make_unique<AndroidNotificationsManager>(*_manager.Services().device->notifications);
    _notifications->Init();
    _notifications->AddNotification(std::make_unique<MapWalkNotification>());
    _manager.AdsManager->Init(_manager);
    _manager.SoundManager->Init(_manager);
    _manager.ModalDialogsManager->Init(_manager);
    _manager.ModalDialogsManager->ConnectionLostDialog->Reconnect.Add<&StartupSequence::OnReconnect>(this);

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
    // The settings may show the agreement again.
    _manager.ModalDialogsManager->LicenseDialogController->OnConfirm
        .Remove<&StartupSequence::OnLicenseConfirm>(this);
    _manager.Services().preferences->SetInt("license", 1);
    _manager.Services().preferences->SetInt("patch_note",
                                            GameManager::Version);  // to a new player everything is new
    _manager.Services().preferences->Flush();
    RequestManagerInit();
}

void StartupSequence::RequestManagerInit() {
    Log("CurrentLanguage: " + Localisation::Instance().Language());
    _manager.RequestManager->Init(_manager);
    _manager.PaymentsManager->Init(_manager);
    Log("step 1");
    _manager.LoadManager->SetStatus("loading_status_connecting");
    _configuration.SendStartUrl();
}

void StartupSequence::RequestManagerSetTs() {
    _manager.RequestManager->OnUpdateServerTs.Add<&StartupSequence::InitServerTs>(this);
    _manager.RequestManager->SetTsUrl(_configuration.PingUrls());
    _serverTsNotice = _manager.StartRoutine(AwaitServerTs());
}

/// No ping has brought the time. Perhaps the configuration was broken, so the start goes on from a new one.
/// The notice stays until the time has come; without a network the ConnectionLostDialog speaks.
Routine StartupSequence::AwaitServerTs() {
    co_await Seconds{ServerTsPatience};
    if (_manager.RequestManager->HasNetwork()) _manager.ModalDialogsManager->ConnectionNotFoundDialog->Show();
    _manager.RequestManager->OnUpdateServerTs.Remove<&StartupSequence::InitServerTs>(this);
    _configuration.SendStartUrl();
}

void StartupSequence::InitServerTs(double ts) {
    Log("step 5");
    _serverTsNotice.Stop();
    _manager.ModalDialogsManager->ConnectionNotFoundDialog->Close();
    _manager.RequestManager->OnUpdateServerTs.Remove<&StartupSequence::InitServerTs>(this);
    _manager.RequestManager->OnUpdateServerTs.Add<&StartupSequence::UpdateShiftTs>(this);
    _tsNow = MakeOwned<TsNow>(ts, MaxAberration);
    _context.SetTsNow(_tsNow.get());
    _manager.DayNightTimeManager->Init(_manager);
    LoadReferences();
}

void StartupSequence::UpdateShiftTs(double ts) { _manager.SyncClock(ts); }

void StartupSequence::LoadReferences() {
    _manager.LoadManager->SetStatus("loading_status_design");
    _references->OnLoad.Add<&StartupSequence::OnLoadReferences>(this);
    _references->OnLoadFailed.Add<&StartupSequence::OnLoadReferencesFailed>(this);
    _references->Load(*_manager.RequestManager, _configuration.ReferenceUrls());
}

void StartupSequence::OnLoadReferences() {
    Log("step 6");
    _manager.ModalDialogsManager->ConnectionNotFoundDialog->Close();
    _references->OnLoad.Remove<&StartupSequence::OnLoadReferences>(this);
    _manager.LoadManager->SetStatus("loading_status_save");
    _manager.GameSceneManager->Init(_manager);
    _manager.CryptoManager->Init(_manager);
    const auto build = [this](const NodePtr& save) { return BuildModels(save); };
    Create(_scenario ? build(_scenario->Save(_manager.References().GetNode("player")))
                     : _manager.CryptoManager->LoadNewest(build));
}

void StartupSequence::OnLoadReferencesFailed() {
    _manager.ModalDialogsManager->ConnectionNotFoundDialog->Show();
}

/// The server's clock may have been set back since: trips and workbenches would stand still for as long. Much
/// farther ahead of it, the game's clock would stop.
void StartupSequence::ContinueClock(double savedAt) {
    const double ahead = savedAt - _tsNow->Now();
    if (ahead > 0 && ahead < MaxAberration) _tsNow->Sync(savedAt);
}

bool StartupSequence::BuildModels(const NodePtr& save) {
    _manager.Engine = MakeOwned<Engine>();
    const bool built = Guarded("loading the save", [&] {
        const NodePtr player = RawNodeExtension::TryGetNode(save, "player");
        ContinueClock(RawNodeExtension::GetDouble(player, "last_save_ts", 0));
        _manager.PlayersManager->Init(_manager, player);
        _manager.LocationsManager->Init(_manager, RawNodeExtension::TryGetNode(save, "locations"));
        if (_scenario) _scenario->Prepare(_manager);
    });
    if (!built) {
        _manager.LocationsManager->Dispose();
        _context.SetPlayer(nullptr);
    }
    return built;
}

/// Without models, the start-up ends before anything is saved over the files.
void StartupSequence::Create(bool isBuilt) {
    if (!isBuilt) {
        _loadCompleted = false;  // after a restore there is no longer a player to tick
        return _manager.ModalDialogsManager->BrokenSaveDialog->Show();
    }
    _manager.Player()->Save();  // a restored save becomes newer than every slot
    _manager.SetUrl();
    _manager.CryptoManager->SetSaveManagers();
    _manager.CacheManager->Init(_manager);
    _manager.LoadManager->Init(_manager);
    _manager.AuthenticationManager->Init(_manager);
    _manager.SocialServices = MakeOwned<SocialServices>();
    _manager.TransactionManager->Init(_manager);
    _manager.TransactionManager->OnInitCompleate.Add<&StartupSequence::TransactionManagerOnOnInitCompleate>(
        this);
    _manager.AuthenticationManager->OnGetAuthData.Add(this, [this](auto&, auto&) { OnGetAuthData(); });
    _manager.AuthenticationManager->GetAuthData();
}

void StartupSequence::OnGetAuthData() {
    Log("step 7");
    _manager.Player()->ImportantSave();
    // The last run may have redeemed a purchase and ended before its goods reached the server's copy.
    _manager.PlayersManager->SetIsNeedGuaranteed(true);
    _manager.AnalyticsManager->Init(_manager);
    _manager.TransactionManager->LoadTransaction();
}

void StartupSequence::TransactionManagerOnOnInitCompleate() {
    Log("step 8");
    _manager.TransactionManager->OnInitCompleate
        .Remove<&StartupSequence::TransactionManagerOnOnInitCompleate>(this);
    _manager.SocialServices->Init(_manager);
    InitStartScene();
    _loadCompleted = true;
}

void StartupSequence::InitStartScene() {
    DropReconnect();  // a restart that is still pending would end what is played from now on
    Player& player = *_manager.Player();
    const GlobalMapMovement& movement = player.GlobalMapMovement();
    LocationsManager& locations = *_manager.LocationsManager;
    const IStartScenario* scenario = std::exchange(_scenario, nullptr);
    bool toLocation = true;
    if (player.Character().Stats()["health"].Amount() <= 0) {
        if (movement.InsideHomeLocation()) locations.SetAsCurrent(nullptr);
        player.ReviveCharacter();
    } else if (movement.InsideHomeLocation()) {
        // Leaving home ends a raid, so a restart would be a way out of it.
        if (!player.FirstSession() && !player.IsDefendingHome()) locations.SetAsCurrent(nullptr);
    } else {
        if (movement.IsInsideLocation()) locations.SetAsCurrent(nullptr);
        toLocation = scenario && scenario->StartsInLocation();
    }

    std::string scene = "global_map";
    if (toLocation) {
        const auto location =
            locations.GetLocation(movement.GlobalMapLocationDescription().Id(), movement.CurrentLevel());
        scene = _manager.References().LocationsView()[location->Description().Id()].Scene();
    }
    _manager.GameSceneManager->SwitchLevel(scene, {{"delay", FirstSceneDelay}});
}

/// The player asked to reconnect: syncs with the server as a start does, then restarts the scene.
void StartupSequence::OnReconnect() {
    // Until step 8 has started the social services, the chain is still on its way to the first scene. A
    // restore and a scene switch lead to a new scene by themselves.
    if (_isUnloading || !_manager.SocialServices->PlatfromService() ||
        _manager.CryptoManager->IsRestoring() || _manager.GameSceneManager->IsSwitching())
        return;
    _manager.StopLocation();
    _manager.LoadManager->Show();
    _manager.LoadManager->SetStatus("loading_status_connecting");
    DropReconnect();
    _reconnect = _manager.StartRoutine(Reconnect());
}

Routine StartupSequence::Reconnect() {
    while (!_manager.RequestManager->HasNetwork()) co_await EndOfFrame{};
    _manager.TransactionManager->OnUseComplete.Add<&StartupSequence::OnResynced>(this);
    OnGetAuthData();
}

void StartupSequence::OnResynced() {
    if (!_isUnloading) InitStartScene();
}

void StartupSequence::DropReconnect() {
    _reconnect.Stop();
    _manager.TransactionManager->OnUseComplete.Remove<&StartupSequence::OnResynced>(this);
}

void StartupSequence::ReloadProgress(NodePtr save) {
    if (std::exchange(_isUnloading, true)) return;
    _reloadData = std::move(save);
    _manager.GameSceneManager->OnUnloadScene.Add<&StartupSequence::GameSceneManagerOnOnUnloadScene>(this);
    _manager.GameSceneManager->UnloadScene();
}

void StartupSequence::GameSceneManagerOnOnUnloadScene() {
    _manager.GameSceneManager->OnUnloadScene.Remove<&StartupSequence::GameSceneManagerOnOnUnloadScene>(this);
    ReloadManagers();
    // Create does not reach these two, and without them nothing could be bought or watched after a restore.
    _manager.AdsManager->Init(_manager);
    _manager.PaymentsManager->Init(_manager);
    _manager.CryptoManager->Init(_manager);
    _isUnloading = false;
    Create(BuildModels(std::exchange(_reloadData, nullptr)) || BuildLocalSave());
}

/// A restored save may come from a newer version of the game.
bool StartupSequence::BuildLocalSave() {
    if (!_manager.CryptoManager->LoadNewest([this](const NodePtr& save) { return BuildModels(save); }))
        return false;
    _manager.ModalDialogsManager->Tell("ui_broken_save_dialog_title", "ui_restore_refused_text");
    return true;
}

void StartupSequence::ReloadManagers() {
    _manager.StopRoutines();
    _manager.AnalyticsManager->Dispose();
    _manager.AuthenticationManager->Dispose();
    _manager.SocialServices->Dispose();
    _manager.TransactionManager->OnInitCompleate
        .Remove<&StartupSequence::TransactionManagerOnOnInitCompleate>(this);
    DropReconnect();
    _manager.TransactionManager->Dispose();
    _manager.CacheManager->Dispose();
    _manager.LoadManager->Dispose();
    _manager.CryptoManager->Dispose();
    _manager.PlayersManager->Dispose();
    _manager.PaymentsManager->Dispose();
    _manager.LocationsManager->Dispose();
    _manager.AdsManager->Dispose();
    // They name the old account, which a save without a uid must not be uploaded to.
    _urlServer.clear();
    _urlLoginServer.clear();
}

}  // namespace game
