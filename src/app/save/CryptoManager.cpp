#include "app/save/CryptoManager.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/network/RequestManager.h"
#include "app/save/LocationsManager.h"
#include "app/save/PlayersManager.h"
#include "app/save/SaveJob.h"
#include "design/References.h"
#include "platform/base/Log.h"
#include "platform/resources/Resources.h"
#include "platform/services/Device.h"

#include <thread>

namespace game {
namespace {

constexpr double PlainSaveInterval = 3;  // server seconds

bool IsOk(const std::string& reply) {
    try {
        return RawNodeExtension::GetString(ParseJson(reply).AsNode(), "result", "") == "ok";
    } catch (const JsonError&) {
        return false;
    }
}

}  // namespace

void CryptoManager::Init(GameManager& manager) {
    _manager = &manager;
    _ring.emplace(manager.Services().dataFolder,
                  [this](std::string_view name, const std::string& message) { OnFault(name, message); });
}

void CryptoManager::SetSaveManagers() {
    _saveManagers = {{"player", _manager->PlayersManager.Get()},
                     {"locations", _manager->LocationsManager.Get()}};
    _saveInited = true;
}

void CryptoManager::Dispose() {
    _saveInited = false;
    FinishJobInFlight();
}

/// A failed index write loses progress, so it is an error; the ring has recovered from the other faults.
void CryptoManager::OnFault(std::string_view name, const std::string& message) {
    _manager->Services().device->errorReports->Report(name, message);
    name == "save_current_file" ? LogError(message) : LogWarning(message);
}

NodePtr CryptoManager::GetData(const References& references) const {
    if (NodePtr save = _ring->ReadNewest()) return save;
    return references.GetNode("player")->Copy();  // models write into the nodes they are built from
}

std::string CryptoManager::GetCurrentSave() const {
    return SaveRing::DecodeText(GetDataFromFile(_ring->HeadSlot()));
}

std::string CryptoManager::GetDataFromFile(const std::filesystem::path& path) {
    return ReadFile(path).value_or("");
}

void CryptoManager::DeleteAll() {
    FinishJobInFlight();
    _ring->Reset();
}

void CryptoManager::OnFrame() {
    if (!_saveInited || !_saveRoutine.IsDone()) return;
    bool needSave = false, important = false, guaranteed = false;
    for (const auto& [key, manager] : _saveManagers) {
        needSave = needSave || manager->IsNeedSave();
        important = important || manager->IsNeedImportantSave();
        guaranteed = guaranteed || manager->IsNeedGuaranteed();
    }
    if (important || guaranteed || (needSave && _manager->TsNow().Now() > _tsLastSave + PlainSaveInterval))
        SaveProgress(guaranteed, important);
}

void CryptoManager::SaveProgress(bool needGuaranteed, bool needImportantSave) {
    _guaranteedSave = _guaranteedSave || needGuaranteed;
    _saveRoutine = StartRoutine(SaveData(needImportantSave));
}

void CryptoManager::StartJob(bool mayBeOvertaken) {
    _tsLastSave = _manager->TsNow().Now();
    const NodePtr document = JsonNode::Make();
    for (const auto& [key, manager] : _saveManagers) document->Set(key, manager->Save());
    _job = MakeJob<SaveJob>(document, _ring->NextSlot(), mayBeOvertaken ? &LastChangeTs : nullptr);
    _job->Start();
}

/// The ring moves on only when the finished job wrote its slot. False when it failed.
bool CryptoManager::CommitJob() {
    LastChangeTs = 0;
    const std::string& error = _job->GetError();
    if (error.empty() && !_job->GetResult().empty()) _ring->Commit();
    if (!error.empty() && !_isFailing) LogError(error);
    _isFailing = !error.empty();
    return error.empty();
}

Routine CryptoManager::SaveData(bool important) {
    StartJob(true);
    co_await _job->WaitFor();
    if (_job->GetError().empty() && _job->GetResult().empty()) {
        // Overtaken. The second attempt always writes, or constant changes would keep every save from the
        // disk.
        important = important || _manager->PlayersManager->IsNeedImportantSave();
        for (const auto& [key, manager] : _saveManagers) _guaranteedSave |= manager->IsNeedGuaranteed();
        StartJob(false);
        co_await _job->WaitFor();
    }
    if (!CommitJob()) {
        PlayersManager& players = *_manager->PlayersManager;
        important ? players.ImportantChangePlayer() : players.OnChangePlayer();
    }

    const std::string& result = _job->GetResult();
    if (!_manager->UrlServer().empty() && (important || _guaranteedSave) && !_isSaving && !result.empty()) {
        _saveParam = {{"data", result}};
        _isSaving = true;
        SendSave(_saveParam);
    }
    if (!_guaranteedSave) {
        _isSaving = false;
        _saveParam.clear();
    }
    _job = nullptr;
}

void CryptoManager::FinishJobInFlight() {
    _saveRoutine.Stop();
    if (!_job) return;
    while (!_job->IsDone()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    CommitJob();
    _job = nullptr;
}

void CryptoManager::SaveAndWait() {
    if (!_saveInited) return;
    FinishJobInFlight();
    StartJob(false);
    FinishJobInFlight();
}

void CryptoManager::SendSave(const Request::Parameters& saveParam) {
    RequestManager& requests = *_manager->RequestManager;
    requests.ClearSaveRequest();
    requests.SendPostRequest(
        1, _manager->UrlServer(), "/set", saveParam, [this](const std::string& reply) { Callback(reply); },
        [](const std::string& error) { Log("CallbackError" + error); }, true);
}

void CryptoManager::Callback(const std::string& reply) {
    if (_guaranteedSave && !IsOk(reply)) return SendSave(_saveParam);
    _isSaving = _guaranteedSave = false;
    _saveParam.clear();
    OnSaveSuccess.Raise();
}

}  // namespace game
