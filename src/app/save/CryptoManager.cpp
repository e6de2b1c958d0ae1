/*
 * Writes the game's progress to a ring of save files, uploads the saves that matter to the server,
 * and loads or restores them. OnFrame asks the save managers for changes and starts SaveData,
 * which lets a SaveJob write the next slot, commits it and passes the text to SendSave.
 * SaveAndWait does the same without the upload and blocks until the job is done. They share one
 * _job, so code that starts a save or resets the ring must first see the running one finished.
 * Nothing is saved before SetSaveManagers or after Dispose.
 */
#include "app/save/CryptoManager.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/ModalDialogsManager.h"
#include "app/accounts/AuthenticationManager.h"
#include "app/loading/LoadManager.h"
#include "app/network/Reply.h"
#include "app/network/RequestManager.h"
#include "app/save/LocationsManager.h"
#include "app/save/PlayersManager.h"
#include "app/save/SaveJob.h"
#include "app/scenes/GameSceneManager.h"
#include "design/RawNodeExtension.h"
#include "design/References.h"
#include "platform/base/Log.h"
#include "platform/resources/Resources.h"
#include "platform/services/Device.h"
#include "ui/TextHelper.h"

#include <algorithm>
#include <cmath>
#include <ctime>
#include <thread>

namespace game {
namespace {

constexpr double PlainSaveInterval = 3;      // server seconds
constexpr double LatestDate = 253402300799;  // in the year 9999; a damaged save may hold any time

std::string LocalTime(double ts) {
    // Limited before the cast, because converting a double that time_t cannot hold is undefined.
    const auto time = static_cast<std::time_t>(std::clamp(ts, 0.0, LatestDate));
    std::tm local{};
    char text[64];
    std::strftime(text, sizeof text, TextHelper::Translate("date_and_time").c_str(),
                  localtime_r(&time, &local));
    return text;
}

}  // namespace

void CryptoManager::Init(GameManager& manager) {
    _manager = &manager;
    _ring.emplace(manager.Services().dataFolder,
                  [this](std::string_view name, const std::string& message) { OnFault(name, message); });
}

// The keys become the top-level sections of the save; StartJob and FindSimilarAccount rely on
// "player". From here on OnFrame and SaveAndWait work.
void CryptoManager::SetSaveManagers() {
    _saveManagers = {{"player", _manager->PlayersManager.Get()},
                     {"locations", _manager->LocationsManager.Get()}};
    _saveInited = true;
}

void CryptoManager::Dispose() {
    _saveInited = false;
    // The files of the old game must be complete before another one reads or writes the ring.
    FinishJobInFlight();
    // No upload of the old game may follow, or it could overwrite the restored one.
    _manager->RequestManager->ClearSaveRequest();
    // A late reply would otherwise reach Callback or OnLoadProgress and change the state of the
    // next game.
    _requests.Renew();
    _isSaving = _guaranteedSave = _isRestoring = false;
    _saveParam.clear();
}

/// A failed index write loses progress, so it is an error; the ring has recovered from the other faults.
void CryptoManager::OnFault(std::string_view name, const std::string& message) {
    _manager->Services().device->errorReports->Report(name, message);
    name == "save_current_file" ? LogError(message) : LogWarning(message);
}

// Offers the saves to `build` from the newest to the oldest until it accepts one. If the newest is
// damaged and the second is accepted, the ring continues from index 1 and the player is told the
// time of that older save. An empty ring gives the empty save of the design data; false means that
// saves exist but none could be used.
bool CryptoManager::LoadNewest(const std::function<bool(const NodePtr&)>& build) {
    const std::vector<SaveRing::Save> saves = _ring->Read();
    if (saves.empty()) return build(_manager->References().EmptySave());
    // Taken from the newest save even if it proves unusable, so that the next save is dated after
    // it.
    _newestSaveTs = saves.front().time;
    for (size_t i = 0; i < saves.size(); ++i) {
        if (!saves[i].document || !build(saves[i].document)) continue;
        _ring->Continue(saves, i);
        if (i > 0) {
            _manager->ModalDialogsManager->Tell("ui_older_save_title", "ui_older_save_text",
                                                LocalTime(saves[i].time));
        }
        return true;
    }
    return false;
}

NodePtr CryptoManager::GetData(const References& references) const {
    if (NodePtr save = _ring->ReadNewest()) return save;
    return references.EmptySave();
}

// Finds the first saved account of which exactly one half matches. For the uid "u" and auth "a", a
// save with "u" and "b" is returned, while one with "u" and "a" or with "v" and "b" is passed
// over. Both parts are empty when there is none.
std::pair<std::string, std::string> CryptoManager::FindSimilarAccount(const std::string& uid,
                                                                      const std::string& auth) const {
    for (const SaveRing::Save& save : _ring->Read()) {
        try {
            const NodePtr player = RawNodeExtension::GetNode(save.document, "player");
            std::pair account(RawNodeExtension::GetString(player, "uid", ""),
                              RawNodeExtension::GetString(player, "auth", ""));
            const bool isComplete = !account.first.empty() && !account.second.empty();
            if (isComplete && (account.first == uid) != (account.second == auth)) return account;
        } catch (const std::exception&) {
            continue;  // this one is damaged elsewhere, too
        }
    }
    return {};
}

std::string CryptoManager::GetCurrentSave() const {
    return SaveRing::DecodeText(GetDataFromFile(_ring->HeadSlot()));
}

std::string CryptoManager::GetDataFromFile(const std::filesystem::path& path) {
    return ReadFile(path).value_or("");
}

void CryptoManager::DeleteAll() {
    // A job still running could write its slot after the reset and bring back a deleted save.
    FinishJobInFlight();
    _ring->Reset();
}

void CryptoManager::OnFrame() {
    if (!_saveInited) return;
    // Purchases drop a queued upload.
    if (_guaranteedSave && _isSaving && !_manager->RequestManager->HasSaveRequest()) SendSave(_saveParam);
    // One save at a time; the managers are asked again when this one is over.
    if (!_saveRoutine.IsDone()) return;
    bool needSave = false, important = false, guaranteed = false;
    for (const auto& [key, manager] : _saveManagers) {
        needSave = needSave || manager->IsNeedSave();
        important = important || manager->IsNeedImportantSave();
        guaranteed = guaranteed || manager->IsNeedGuaranteed();
    }
    const bool isIntervalOver = _manager->TsNow().Now() > _tsLastSave + PlainSaveInterval;
    if (_isFailing && !isIntervalOver) return;  // a full disk is not retried in every frame
    // Important and guaranteed changes are saved at once. A plain change after a save at 100 waits
    // until the clock is past 103.
    if (important || guaranteed || (needSave && isIntervalOver)) SaveProgress(guaranteed, important);
}

void CryptoManager::SaveProgress(bool needGuaranteed, bool needImportantSave) {
    if (needGuaranteed) BeginGuaranteed();
    _saveRoutine = StartRoutine(SaveData(needImportantSave));
}

/// An upload that is under way holds an older save: its reply confirms nothing.
void CryptoManager::BeginGuaranteed() {
    _guaranteedSave = true;
    // Lets SaveData upload the new save although an older upload is unanswered. Raising the number
    // makes Callback ignore that answer: if upload 4 is under way, the number becomes 5 and the
    // reply for 4 no longer matches.
    _isSaving = false;
    ++_lastUpload;
}

// Collects the document from the managers and starts a job that writes it to the next slot. With
// `mayBeOvertaken` the job may give up because of a newer change, and then ends with neither an
// error nor a result.
void CryptoManager::StartJob(bool mayBeOvertaken) {
    // Set before the outcome is known, so a failed save also waits for the interval.
    _tsLastSave = _manager->TsNow().Now();
    const NodePtr document = JsonNode::Make();
    for (const auto& [key, manager] : _saveManagers) document->Set(key, manager->Save());
    // A start finds the newest save by its time, which the clock may still be behind.
    const NodePtr player = RawNodeExtension::GetNode(document, "player");
    // If the newest save is dated 1000 and the player's time is 990, the new one gets the next
    // double above 1000; at 1005 it gets 1005.
    _newestSaveTs = std::max(std::nextafter(_newestSaveTs, HUGE_VAL),
                             RawNodeExtension::GetDouble(player, "last_save_ts", 0));
    player->Set("last_save_ts", _newestSaveTs);
    _job = MakeJob<SaveJob>(document, _ring->NextSlot(), mayBeOvertaken ? &LastChangeTs : nullptr);
    _job->Start();
}

/// The ring moves on only when the finished job wrote its slot. False when it failed.
bool CryptoManager::CommitJob() {
    LastChangeTs = 0;
    const std::string& error = _job->GetError();
    // An overtaken job has no result: its slot was not written, and the ring stays where it is.
    if (error.empty() && !_job->GetResult().empty()) {
        _ring->Commit();
        _manager->Services().storeClock();
    }
    // Only the first failure in a row is logged.
    if (!error.empty() && !_isFailing) LogError(error);
    if (std::exchange(_isFailing, !error.empty()) != _isFailing) {
        ModalDialogsManager& dialogs = *_manager->ModalDialogsManager;
        _isFailing ? dialogs.Tell("ui_save_failed_title", "ui_save_failed_text")
                   : dialogs.Tell("ui_save_works_title", "ui_save_works_text");
    }
    return error.empty();
}

// Saves in up to two attempts, then uploads the text if it is important or guaranteed. The routine
// may be stopped at either wait by FinishJobInFlight, which then commits the job itself.
Routine CryptoManager::SaveData(bool important) {
    StartJob(true);
    co_await _job->WaitFor();
    if (_job->GetError().empty() && _job->GetResult().empty()) {
        // Overtaken. The second attempt always writes, or constant changes would keep every save from the
        // disk.
        important = important || _manager->PlayersManager->IsNeedImportantSave();
        for (const auto& [key, manager] : _saveManagers) {
            // The second attempt collects the data anew and so includes a change that needs a
            // guarantee; its upload has to be guaranteed as well.
            if (manager->IsNeedGuaranteed()) BeginGuaranteed();
        }
        StartJob(false);
        co_await _job->WaitFor();
    }
    if (!CommitJob()) {
        PlayersManager& players = *_manager->PlayersManager;
        // Marks the player as changed again, so that OnFrame repeats the save once the interval is
        // over.
        important ? players.ImportantChangePlayer() : players.OnChangePlayer();
    }

    const std::string& result = _job->GetResult();
    // An important save takes the place of a guaranteed upload that the server has not confirmed yet.
    if (!_manager->UrlServer().empty() && (important || (_guaranteedSave && !_isSaving)) && !result.empty()) {
        _saveParam = {{"data", result}};
        _isSaving = true;
        SendSave(_saveParam);
    }
    // Without a guarantee the upload is sent once; OnFrame and Callback repeat it only while
    // _guaranteedSave is set.
    if (!_guaranteedSave) {
        _isSaving = false;
        _saveParam.clear();
    }
    _job = nullptr;
}

bool CryptoManager::FinishJobInFlight() {
    // The rest of SaveData must not run, as it would use the job that is cleared here.
    _saveRoutine.Stop();
    if (!_job) return true;
    while (!_job->IsDone()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    // True also for an overtaken job that wrote nothing. SaveAndWait rules this out by starting
    // its own job with false.
    const bool isWritten = CommitJob();
    _job = nullptr;
    return isWritten;
}

// True means that the current state is on disk, which TransactionManager needs before it redeems
// orders. The running job is finished first, because its commit decides which slot comes next.
bool CryptoManager::SaveAndWait() {
    if (!_saveInited) return false;
    FinishJobInFlight();
    StartJob(false);
    return FinishJobInFlight();
}

void CryptoManager::SendSave(const Request::Parameters& saveParam) {
    RequestManager& requests = *_manager->RequestManager;
    // A newer save makes a queued one pointless.
    requests.ClearSaveRequest();
    requests.SendPostRequest(
        1, _manager->UrlServer(), "/set", saveParam,
        _requests.Bind([this, upload = ++_lastUpload](const std::string& reply) { Callback(upload, reply); }),
        [](const std::string& error) {
            if (!error.empty()) Log("CallbackError" + error);  // a request that succeeds reports ""
        },
        true);
}

void CryptoManager::Callback(int upload, const std::string& reply) {
    // Each send has its own number, so only the reply to the latest one can confirm a guaranteed
    // save.
    if (_guaranteedSave && upload != _lastUpload) return;
    const bool isAccepted = Reply(reply).IsOk();
    if (isAccepted) _manager->AuthenticationManager->Confirm();
    // A guaranteed save is sent until the server accepts it, without a limit of tries.
    if (_guaranteedSave && !isAccepted) return SendSave(_saveParam);
    _isSaving = _guaranteedSave = false;
    _saveParam.clear();
    OnSaveSuccess.Raise();
}

// Keeps the account for repeated requests. An empty uid only brings up the loading screen.
void CryptoManager::LoadProgress(std::string uid, std::string auth) {
    _loadUid = std::move(uid);
    _loadAuth = std::move(auth);
    _manager->LoadManager->Show();
    _isRestoring = !_loadUid.empty();
    _hasLeftScene = false;
    if (_isRestoring) SendRequest();
}

void CryptoManager::SendRequest() {
    _manager->LoadManager->SetStatus("loading_status_save");
    _manager->RequestManager->SendPostRequest(
        1, _manager->MainUrl() + _loadUid + "/" + _loadAuth, "/get", {},
        _requests.Bind([this](const std::string& text) { OnLoadProgress(text); }),
        _requests.Bind([this](const std::string& error) { OnError(error); }), true);
}

void CryptoManager::OnLoadProgress(const std::string& text) {
    const Reply reply(text);
    // Asks again until the server answers "ok"; the running game is not replaced before that.
    if (!reply.IsOk()) return SendRequest();
    _manager->ReloadProgress(GetData(_manager->References(), reply.Text("data")));
}

void CryptoManager::OnError(const std::string& error) {
    // Success is reported as an empty error. Only the first real error switches to the map,
    // however many requests fail after it.
    if (error.empty() || std::exchange(_hasLeftScene, true)) return;
    _manager->GameSceneManager->SwitchLevel("global_map", {});
}

// Text that cannot be decoded falls back to the newest save on the device, or to the empty save if
// there is none.
NodePtr CryptoManager::GetData(const References& references, std::string_view text) const {
    const NodePtr save = SaveRing::Decode(text);
    return save ? save : GetData(references);
}

}  // namespace game
