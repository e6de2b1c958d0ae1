#include "app/GameManager.h"

#include "app/AdsManagerBase.h"
#include "app/AnalyticsManager.h"
#include "app/DayNightTimeManager.h"
#include "app/GameSceneManager.h"
#include "app/GameServices.h"
#include "app/ModalDialogsManager.h"
#include "app/PaymentsManager.h"
#include "app/SoundManager.h"
#include "app/network/RequestManager.h"
#include "app/network/TsNow.h"
#include "app/start/RemoteConfiguration.h"
#include "app/start/StoragePermission.h"
#include "app/start/SystemRequirementHelper.h"
#include "design/References.h"
#include "platform/app/Input.h"
#include "platform/base/Log.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/services/Localisation.h"
#include "platform/services/Preferences.h"
#include "ui/GraphicsQuality.h"
#include "ui/dialogs/DialogController.h"
#include "ui/dialogs/DialogsController.h"
#include "ui/dialogs/start/CloseAppDialogController.h"
#include "ui/dialogs/start/LicenseDialogController.h"
#include "ui/dialogs/start/NotifyAndQuitDialog.h"
#include "ui/dialogs/start/SystemRequirementsDialogController.h"
#include "ui/loading/LoadManager.h"
#include "world/IEngine.h"

#include <stdexcept>

namespace game {
namespace {

constexpr double MaxAberration = 600000;  // seconds that the clock may run on without the server

GameManager* instance = nullptr;

/// An empty object when the document is missing or broken, which is in the log then.
NodePtr ReadTips() {
    const auto text = Resources::Text("Other/tips.json");
    NodePtr tips;
    if (text) Guarded("the reading of the tips", [&] { tips = ParseJson(*text).AsNode(); });
    return tips ? tips : JsonNode::Make();
}

}  // namespace

GameManager::GameManager() = default;

GameManager::~GameManager() {
    if (instance == this) instance = nullptr;
}

GameManager& GameManager::Instance() {
    if (!instance) throw std::logic_error("the game has no root yet");
    return *instance;
}

const std::string& GameManager::MainUrl() const { return _configuration->MainUrl(); }
const std::string& GameManager::BattleLoginUrl() const { return _configuration->BattleLoginUrl(); }

void GameManager::Read(Fields& fields) {
    fields.Get("logEnabled", _logEnabled);
    fields.Get("adsManager", AdsManager);
    fields.Need("soundManager", SoundManager);
    fields.Need("modalDialogsManager", ModalDialogsManager);
    fields.Need("requestManager", RequestManager);
    fields.Get("paymentsManager", PaymentsManager);
    fields.Need("dayNightTimeManager", DayNightTimeManager);
    fields.Get("gameSceneManager", GameSceneManager);
    fields.Need("loadManager", LoadManager);
    fields.Get("analyticsManager", AnalyticsManager);
}

void GameManager::OnCreate() {
    instance = this;
    _services = &GetWorld().Single<GameServices>();
    _context = std::make_unique<GameContext>();
    SelectSavedQuality();
    SetLogEnabled(_logEnabled);
    Localisation::Instance().SetLanguage("English");
    Log("step 0");
    _tipsRawData = ReadTips();
    _systemRequirementHelper = std::make_unique<game::SystemRequirementHelper>(*_services->device->system);
    _configuration = std::make_unique<RemoteConfiguration>(*this);
    _configuration->Completed.Add<&GameManager::RequestManagerSetTs>(this);
    _services->input->PausedChanged.Add<&GameManager::Pause>(this);
}

/// What the device remembers is written back at once, so that a quality that was chosen by the size of its
/// memory stays the same when that rule changes.
void GameManager::SelectSavedQuality() {
    QualityChanged.Selected.Add<&GameManager::QualityChangedOnSelected>(this);
    const int byMemory = GraphicsQuality::DefaultLevel(_services->device->system->MemoryMegabytes());
    const int level = _services->preferences->GetInt("quality", byMemory);
    if (const GraphicsQuality* quality = GraphicsQuality::Of(level)) QualityChanged.SetItem(quality);
}

void GameManager::QualityChangedOnSelected(const Selection<const GraphicsQuality*>&,
                                           const GraphicsQuality* const&,
                                           const GraphicsQuality* const& quality) {
    if (!quality) return;
    _services->preferences->SetInt("quality", quality->Level);
    _services->preferences->Flush();
}

/// All components of the scene exist now.
void GameManager::OnStart() {
    _storagePermission = std::make_unique<StoragePermission>(*_services->device);
    _storagePermission->Granted.Add<&GameManager::Init>(this);
    _storagePermission->StartDialog();
}

void GameManager::Pause(bool paused) {
    if (_storagePermission) _storagePermission->Pause(paused);
    if (paused) _services->preferences->Flush();
}

void GameManager::Init() {
    if (std::exchange(_inited, true)) return;  // the permission is looked at again after every pause
    Log("init");
    FactoryManager::Init(_services->registerTypes);
    _references = std::make_unique<game::References>(_services->registerSections);
    _context->SetDesign(_references.get());
    if (AdsManager) AdsManager->Init(*this);
    SoundManager->Init(*this);
    ModalDialogsManager->Init(*this);

    game::SystemRequirementsDialogController& dialog =
        *ModalDialogsManager->SystemRequirementsDialogController;
    if (dialog.Validate() || _services->preferences->GetInt("system_requirements_dialog") > 0)
        return ShowLicenseDialog();
    dialog.OnConfirm.Add<&GameManager::OnRequirementsConfirm>(this);
    dialog.Show();
}

void GameManager::OnRequirementsConfirm(bool hides) {
    if (hides) _services->preferences->SetInt("system_requirements_dialog", 1);
    ShowLicenseDialog();
}

void GameManager::ShowLicenseDialog() {
    if (_services->preferences->GetInt("license") > 0) return RequestManagerInit();
    game::LicenseDialogController& dialog = *ModalDialogsManager->LicenseDialogController;
    dialog.OnConfirm.Add<&GameManager::OnLicenseConfirm>(this);
    dialog.Show();
}

void GameManager::OnLicenseConfirm() {
    _services->preferences->SetInt("license", 1);
    _services->preferences->SetInt("patch_note", Version);  // to a new player everything is new
    _services->preferences->Flush();
    RequestManagerInit();
}

void GameManager::RequestManagerInit() {
    Log("CurrentLanguage: " + Localisation::Instance().Language());
    RequestManager->Init(*this);
    if (PaymentsManager) PaymentsManager->Init(*this);
    Log("step 1");
    _configuration->SendStartUrl();
}

void GameManager::RequestManagerSetTs() {
    RequestManager->OnUpdateServerTs.Add<&GameManager::InitServerTs>(this);
    RequestManager->SetTsUrl(_configuration->PingUrls());
}

void GameManager::InitServerTs(double ts) {
    Log("step 5");
    RequestManager->OnUpdateServerTs.Remove<&GameManager::InitServerTs>(this);
    RequestManager->OnUpdateServerTs.Add<&GameManager::UpdateShiftTs>(this);
    _tsNow = std::make_unique<game::TsNow>(ts, MaxAberration);
    _context->SetTsNow(_tsNow.get());
    DayNightTimeManager->Init(*this);
    LoadReferences();
}

void GameManager::UpdateShiftTs(double ts) { _tsNow->Sync(ts); }

void GameManager::LoadReferences() {
    _references->OnLoad.Add<&GameManager::OnLoadReferences>(this);
    _references->OnLoadFailed.Add<&GameManager::OnLoadReferencesFailed>(this);
    _references->Load(*RequestManager, _configuration->ReferenceUrls());
}

void GameManager::OnLoadReferences() {
    Log("step 6");
    _references->OnLoad.Remove<&GameManager::OnLoadReferences>(this);
    _loadCompleted = true;
}

void GameManager::OnLoadReferencesFailed() { ModalDialogsManager->ConnectionNotFoundDialog->Show(); }

/// Without the server nothing goes on: neither time nor the world nor the way back.
void GameManager::OnFrame() {
    if (!_loadCompleted || !RequestManager->HasNetwork()) return;
    const double before = _tsNow->Now();
    _tsNow->Update(Time().delta);
    if (Engine) Engine->Update(_tsNow->Now() - before);
    if (_services->input->Back()) GoBack();
}

void GameManager::GoBack() {
    const auto& overlays = ModelView.DialogsModel.CurrentOverlayDialogs;
    if (!overlays.empty()) return overlays.back()->NativeReturn();
    if (const DialogsController* dialogs = ModelView.DialogsModel.Dialogs();
        dialogs && dialogs->CurrentDialog())
        return dialogs->CurrentDialog()->NativeReturn();
    CloseAppDialogController& question = *ModalDialogsManager->CloseAppDialog;
    question.IsShow() ? question.NativeReturn() : question.Show();
}

}  // namespace game
