/*
 * Runs the root of the game. Creation builds the context and what surrounds it, the start hands
 * over to the startup sequence, and each frame after loading moves the server clock and then the
 * engine. Much of the code decides which time counts as play: while the player is away the clock
 * moves but the engine does not, and a long pause restarts the scene. Addresses and reloads pass
 * straight through to the startup sequence, so they need OnCreate to have run.
 */
#include "app/GameManager.h"

#include "actors/CharacterModel.h"
#include "app/DayNightTimeManager.h"
#include "app/ErrorReporter.h"
#include "app/GameServices.h"
#include "app/ModalDialogsManager.h"
#include "app/SoundManager.h"
#include "app/accounts/AuthenticationManager.h"
#include "app/accounts/SocialServices.h"
#include "app/dialogs/DialogController.h"
#include "app/dialogs/DialogsController.h"
#include "app/dialogs/notices/ActionInProgressDialog.h"
#include "app/dialogs/start/CloseAppDialogController.h"
#include "app/dialogs/start/ConnectionLostDialogController.h"
#include "app/dialogs/start/LoadProgressDialogController.h"
#include "app/dialogs/start/NotifyAndQuitDialog.h"
#include "app/dialogs/start/RestoreProgressDialog.h"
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
#include "app/start/StartupSequence.h"
#include "app/start/SystemRequirementHelper.h"
#include "design/References.h"
#include "platform/base/Log.h"
#include "platform/input/Input.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/services/Localisation.h"
#include "platform/services/Preferences.h"
#include "rules/resources/ConsumableResource.h"
#include "rules/resources/ResourceCollection.h"
#include "ui/GraphicsQuality.h"
#include "world/IEngine.h"
#include "world/player/Player.h"

#include <algorithm>
#include <stdexcept>

namespace game {
namespace {

// Not owned: set in OnCreate and cleared by the destructor of the root that it points to.
GameManager* instance = nullptr;

/// An empty object, with a line in the log, when the document is missing or broken.
NodePtr ReadTips() {
    const auto text = Resources::Text("Other/tips.json");
    NodePtr tips;
    if (text) Guarded("parsing the tips", [&] { tips = ParseJson(*text).AsNode(); });
    return tips ? tips : JsonNode::Make();
}

}  // namespace

GameManager::GameManager() = default;

GameManager::~GameManager() {
    // A newer root may have taken the place already, and its entry must stay.
    if (instance == this) instance = nullptr;
}

GameManager& GameManager::Instance() {
    if (!instance) throw std::logic_error("the game has no root yet");
    return *instance;
}

const std::string& GameManager::MainUrl() const { return _startup->Configuration().MainUrl(); }
const std::string& GameManager::BattleLoginUrl() const { return _startup->Configuration().BattleLoginUrl(); }

// A cast of null stays null, so callers can use the result as the test for a loaded save.
Player* GameManager::Player() const { return dynamic_cast<game::Player*>(_context->Player()); }

const std::string& GameManager::UrlServer() const { return _startup->UrlServer(); }
const std::string& GameManager::UrlLoginServer() const { return _startup->UrlLoginServer(); }
void GameManager::SetUrl() { _startup->SetUrl(); }

void GameManager::ReloadProgress(NodePtr save) { _startup->ReloadProgress(std::move(save)); }

void GameManager::OnApplicationQuit() {
    // Waits for the write, as no later frame could finish it. Errors logged meanwhile still go out
    // with the flush that follows.
    CryptoManager->SaveAndWait();
    _errorReporter->Flush();
}

void GameManager::Read(Fields& fields) {
    fields.Get("logEnabled", LogEnabled);
    fields.Get("pauseTime", PauseTime);
    fields.Need("adsManager", AdsManager);
    fields.Need("soundManager", SoundManager);
    fields.Need("modalDialogsManager", ModalDialogsManager);
    fields.Need("requestManager", RequestManager);
    fields.Need("paymentsManager", PaymentsManager);
    fields.Need("dayNightTimeManager", DayNightTimeManager);
    fields.Need("gameSceneManager", GameSceneManager);
    fields.Need("cryptoManager", CryptoManager);
    fields.Need("playersManager", PlayersManager);
    fields.Need("locationsManager", LocationsManager);
    fields.Need("cacheManager", CacheManager);
    fields.Need("loadManager", LoadManager);
    fields.Need("analyticsManager", AnalyticsManager);
    fields.Need("authenticationManager", AuthenticationManager);
    fields.Need("transactionManager", TransactionManager);
}

// The order matters. The services come first, since the reporter, the quality and the language are
// taken from them. The reporter follows at once, so that it hears errors logged by the later
// steps, such as broken tips. The context must exist before the startup sequence, which gets a
// reference to it.
void GameManager::OnCreate() {
    instance = this;
    _services = &GetWorld().Single<GameServices>();
    _errorReporter = std::make_unique<ErrorReporter>(*_services->device->errorReports);
    _context = MakeOwned<GameContext>();
    SelectSavedQuality();
    if (!LogEnabled) SetLogEnabled(false);
    Localisation::Instance().SetLanguage(_services->startLanguage);
    Log("step 0");
    _tipsRawData = ReadTips();
    _systemRequirementHelper = std::make_unique<game::SystemRequirementHelper>(*_services->device->system);
    _startup = std::make_unique<StartupSequence>(*this, *_context);
    // Subscribed last, because Pause calls into `_startup`.
    _services->input->PausedChanged.Add<&GameManager::Pause>(this);
}

/// The level is written back at once, so a default chosen by memory size survives a change of that rule.
void GameManager::SelectSavedQuality() {
    // Subscribed before SetItem, so that the first selection already passes through the handler
    // that stores it.
    QualityChanged.Selected.Add<&GameManager::QualityChangedOnSelected>(this);
    const int byMemory = GraphicsQuality::DefaultLevel(_services->device->system->MemoryMegabytes());
    const int level = _services->preferences->GetInt("quality", byMemory);
    // A stored number that belongs to no quality leaves the selection empty and the preference as
    // it was.
    if (const GraphicsQuality* quality = GraphicsQuality::Of(level)) QualityChanged.SetItem(quality);
}

void GameManager::QualityChangedOnSelected(const Selection<const GraphicsQuality*>&,
                                           const GraphicsQuality* const&,
                                           const GraphicsQuality* const& quality) {
    // Clearing the selection keeps the last stored level.
    if (!quality) return;
    _services->preferences->SetInt("quality", quality->Level);
    _services->preferences->Flush();
}

/// Not in OnCreate: the managers and dialogs of the scene must exist first.
void GameManager::OnStart() { _startup->StartGame(); }

// Called when a pause begins and when it ends. The startup sequence hears of both even without a
// save, as it may be waiting for the player to return; the rest needs a player. With a PauseTime
// of 60, a return after 45 seconds simply goes on, and one after 61 restarts the scene.
void GameManager::Pause(bool paused) {
    _startup->Pause(paused);
    // The system may end a paused app without further notice, so pending preferences are written
    // now.
    if (paused) _services->preferences->Flush();
    if (!Player()) return;

    // Device time, because the server clock is moved by frames, and those may not run during a
    // pause. A negative difference means that the device clock was set back; the true length is
    // then unknown and is treated as long.
    const double now = RequestManager->GetLocalTs();
    if (paused) {
        _pauseStartTs = now;
    } else if (const double elapsed = now - _pauseStartTs; elapsed < 0 || elapsed > PauseTime) {
        RestartAfterLongPause();
    }
    _startup->Notifications().OnPauseChanged(paused);
}

/// The time away must not count as time in the location: needs stop, and the scene is reloaded.
void GameManager::RestartAfterLongPause() {
    // While a load or reload is under way, a second restart would run into it.
    if (!_startup->IsLoadCompleted() || _startup->IsReloading()) return;
    // Stopped first, so that the old scene does nothing more until the new one takes its place.
    StopLocation();
    _startup->InitStartScene();
}

// Needs a loaded save, as the player is used without a test. A scene need not exist, and only one
// with a battle controller has systems to detach.
void GameManager::StopLocation() {
    for (const char* id : {"hunger", "thirst", "defecate", "cleanliness"})
        Player()->Character().Stats().Get<ConsumableResource>(id).SetIsRunning(false);
    if (const GameSceneModelBase* scene = GameSceneManager->CurrentScene()) {
        if (auto* battle = dynamic_cast<BattleControllerBase*>(scene->SceneController()))
            battle->DetachBattleSystems();
    }
}

/// A server time far ahead of the clock ends a night asleep or a long outage.
void GameManager::SyncClock(double ts) {
    // Decided before Sync moves the clock, since afterwards the gap would be gone. With a
    // PauseTime of 60, a server time 90 seconds ahead counts as an absence, one 5 seconds ahead
    // does not.
    const bool wasAway = IsPlayerAway() || ts - TsNow().Now() > PauseTime;
    _startup->Clock().Sync(ts);
    // Without this the needs would grow by the whole jump.
    if (wasAway && Player()) Player()->Character().SkipNeeds();
}

/// While the player cannot act, the location stands still and their needs do not grow. The server's clock
/// goes on, and with it trips, workbenches and raids.
bool GameManager::IsPlayerAway() const {
    const game::ModalDialogsManager& dialogs = *ModalDialogsManager;
    // They open by themselves, and behind them the player can neither fight nor flee.
    const ModalDialogController* blocking[] = {
        dialogs.ConnectionLostDialog.Get(), dialogs.ConnectionNotFoundDialog.Get(),
        dialogs.ActionInProgressDialog.Get(), dialogs.LoadProgressDialog.Get(),
        dialogs.RestoreProgressDialog.Get()};
    // One reason is enough. The dialogs are called through their pointers, so all five must be
    // assigned in the scene.
    return std::ranges::any_of(blocking, &ModalDialogController::IsShow) || !_services->input->IsFocused() ||
           !RequestManager->HasNetwork() || CryptoManager->IsRestoring();
}

/// Offline, the clock, the engine and the back key all stand still.
void GameManager::OnFrame() {
    // Comes before the early return, so that errors logged while loading or offline are forwarded
    // too.
    _errorReporter->Flush();
    if (!_startup->IsLoadCompleted() || !RequestManager->HasNetwork()) return;
    // The engine gets the distance that the clock really moved, not the raw frame time, so the two
    // stay in step.
    const double before = TsNow().Now();
    _startup->Clock().Update(Time().delta);
    if (IsPlayerAway()) {
        // Relies on a completed load having brought a player. It runs in each frame of the
        // absence, so no time piles up for the needs.
        Player()->Character().SkipNeeds();
    } else if (Engine) {
        Engine->Update(TsNow().Now() - before);
    }
    // Outside the branches above, so that a dialog that blocks play still receives the key.
    if (_services->input->Back()) GoBack();
}

// Gives the key to exactly one receiver: the last overlay dialog, else the current dialog of the
// scene, else the question whether to close the app.
void GameManager::GoBack() {
    auto& overlays = ModelView.DialogsModel.CurrentOverlayDialogs;
    // Must precede the test for an empty list, or a dead handle at the end would be taken for the
    // receiver.
    std::erase_if(overlays, [](const auto& dialog) { return !dialog; });  // destroyed while open
    if (!overlays.empty()) return overlays.back()->NativeReturn();
    if (const DialogsController* dialogs = ModelView.DialogsModel.Dialogs();
        dialogs && dialogs->CurrentDialog())
        return dialogs->CurrentDialog()->NativeReturn();
    CloseAppDialogController& question = *ModalDialogsManager->CloseAppDialog;
    question.IsShow() ? question.NativeReturn() : question.Show();
}

}  // namespace game
