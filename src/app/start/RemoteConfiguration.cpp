#include "app/start/RemoteConfiguration.h"

#include "app/AdsManagerBase.h"
#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/ModalDialogsManager.h"
#include "app/dialogs/start/NotifyAndQuitDialog.h"
#include "app/dialogs/start/PatchNoteDialogContoller.h"
#include "app/dialogs/start/UpdateGameDialogController.h"
#include "app/network/RequestManager.h"
#include "app/start/LanguageCode.h"
#include "design/RawNodeExtension.h"
#include "platform/base/Log.h"
#include "platform/base/random/Random.h"
#include "platform/services/Device.h"
#include "platform/services/Localisation.h"
#include "platform/services/Preferences.h"

#include <algorithm>
#include <optional>

namespace game {
namespace {

constexpr int RequestsMax = 15;  // attempts before the last one

template <class List>
bool Contains(const List& list, const auto& item) {
    return std::ranges::find(list, item) != list.end();
}

const std::string& Pick(const std::vector<std::string>& list) {
    return list[static_cast<size_t>(Random::Shared().Int(0, static_cast<int>(list.size())))];
}

void OnError(const std::string& error) {
    if (!error.empty()) LogWarning("error" + error);
}

/// None for anything but a JSON object.
NodePtr ReadDocument(const std::string& text) {
    try {
        return ParseJson(text).AsNode();
    } catch (const JsonError&) {
        return nullptr;
    }
}

}  // namespace

/// The part of the document that is for this version of the client.
struct RemoteConfiguration::Document {
    explicit Document(const NodePtr& version)
        : platforms(RawNodeExtension::GetStringList(version, "platform")),
          maintenance(RawNodeExtension::GetStringList(version, "maintenance")),
          battleUrls(RawNodeExtension::GetStringList(version, "battle_url")),
          mainUrls(RawNodeExtension::GetStringList(version, "main_url")),
          pingUrls(RawNodeExtension::GetStringList(version, "ping_urls")),
          referenceUrls(RawNodeExtension::GetStringList(version, "reference_urls")),
          patchNoteUrls(RawNodeExtension::GetStringList(version, "patch_note_urls")),
          adsLanguages(RawNodeExtension::GetIntList(version, "ads_lang")),
          showsPatchNote(RawNodeExtension::GetBool(version, "show_patch_note", true)) {}

    /// None when the text is no such document at all.
    static std::optional<Document> Read(const std::string& text) {
        try {
            const NodePtr document = ReadDocument(text);
            if (!document) return {};
            const NodePtr versions = RawNodeExtension::TryGetNode(document, "versions");
            return Document(RawNodeExtension::TryGetNode(versions, std::to_string(GameManager::Version)));
        } catch (const JsonError& error) {
            LogWarning("the configuration is wrong: " + std::string(error.what()));
            return {};
        }
    }

    std::vector<std::string> platforms;  // on which the client may run
    std::vector<std::string> maintenance;
    std::vector<std::string> battleUrls;
    std::vector<std::string> mainUrls;
    std::vector<std::string> pingUrls;
    std::vector<std::string> referenceUrls;
    std::vector<std::string> patchNoteUrls;
    std::vector<int32_t> adsLanguages;  // empty: all
    bool showsPatchNote;
};

void RemoteConfiguration::SendStartUrl() {
    Log("step 2");
    if (_requestsCounter > RequestsMax) return _manager.ModalDialogsManager->ConnectionNotFoundDialog->Show();
    ++_requestsCounter;
    _manager.RequestManager->SendGetDownloadRequest(
        0, Pick(_manager.Services().startUrls), "", {},
        [this](const std::string& reply) { OnResponce(reply); }, OnError, true);
}

void RemoteConfiguration::OnResponce(const std::string& reply) {
    Log("step 3");
    const std::optional<Document> document = Document::Read(reply);
    if (!document) return SendStartUrl();
    _requestsCounter = 0;

    const ModalDialogsManager& dialogs = *_manager.ModalDialogsManager;
    if (!Contains(document->platforms, GameManager::Platform))
        return dialogs.UpdateGameDialogController->Show();
    if (Contains(document->maintenance, GameManager::Platform)) return dialogs.MaintenanceDialog->Show();
    if (document->battleUrls.empty() || document->mainUrls.empty() || document->pingUrls.empty())
        return LogWarning("the configuration names no server");
    _battleLoginUrl = Pick(document->battleUrls) + "1/";
    _mainUrl = Pick(document->mainUrls);
    _pingUrls = document->pingUrls;
    _referenceUrls = document->referenceUrls;
    if (_manager.AdsManager) {
        const int language = LanguageCode(_manager.Services().device->system->Language());
        _manager.AdsManager->SetEnable(document->adsLanguages.empty() ||
                                       Contains(document->adsLanguages, language));
    }
    Log("step 4");

    const bool isRead = _manager.Services().preferences->GetInt("patch_note") >= GameManager::Version;
    if (isRead || !document->showsPatchNote || document->patchNoteUrls.empty()) return Completed.Raise();
    RequestPatchNote(Pick(document->patchNoteUrls));
}

void RemoteConfiguration::RequestPatchNote(const std::string& url) {
    Log("patch note url: " + url);
    _manager.RequestManager->SendGetDownloadRequest(
        0, url, "", {}, [this](const std::string& reply) { OnPatchNoteResponce(reply); }, OnError, true);
}

void RemoteConfiguration::OnPatchNoteResponce(const std::string& reply) {
    Log("patch note result: " + reply);
    const NodePtr texts = ReadDocument(reply);
    if (!texts) return Completed.Raise();  // it is no reason to keep the player from his game
    const std::string& present = Localisation::Instance().Language();
    const std::string language = texts->Contains(present) ? present : "English";
    const std::string text = RawNodeExtension::GetString(texts, language, "");
    Log("patch note currentLanguage: " + language);
    Log("patch note text: " + text);

    PatchNoteDialogContoller& dialog = *_manager.ModalDialogsManager->PatchNoteDialogContoller;
    dialog.SetText(text);
    dialog.OnConfirm.Add<&RemoteConfiguration::OnPatchNoteConfirm>(this);
    dialog.Show();
}

void RemoteConfiguration::OnPatchNoteConfirm() {
    Preferences& preferences = *_manager.Services().preferences;
    preferences.SetInt("patch_note", GameManager::Version);
    preferences.Flush();
    Completed.Raise();
}

}  // namespace game
