/*
 * Asks a start URL for the configuration until a usable one arrives, then keeps the server
 * addresses, switches the ads on or off and raises Completed. SendStartUrl sends, OnResponce lets
 * Document parse the reply, and Retry waits and sends again if nothing usable came. An unsupported
 * client or one in maintenance gets a dialog, and the start ends there. Otherwise a patch note not
 * yet confirmed for this version is fetched first, and Completed waits until it is confirmed or
 * proves unreadable. _requestsCounter links the steps: it sets the length of the pause and tells
 * whether the notice has to be closed.
 */
#include "app/start/RemoteConfiguration.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/ModalDialogsManager.h"
#include "app/dialogs/start/NotifyAndQuitDialog.h"
#include "app/dialogs/start/PatchNoteDialogContoller.h"
#include "app/dialogs/start/UpdateGameDialogController.h"
#include "app/network/RequestManager.h"
#include "app/services/AdsManagerBase.h"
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

constexpr int RequestsMax = 15;       // retries after the first attempt
// Sixteen failed attempts make 16 * 0.5 = 8 seconds of pauses before the notice; from then on each
// failure costs 0.5 + 5 = 5.5 seconds.
constexpr double RetryPause = 0.5;    // seconds; together the pauses outlast a short network outage
constexpr double SlowRetryPause = 5;  // after that, behind the notice

template <class List>
bool Contains(const List& list, const auto& item) {
    return std::ranges::find(list, item) != list.end();
}

const std::string& Pick(const std::vector<std::string>& list) { return Random::Shared().Pick(list); }

// Logs and nothing more: a new attempt is started from OnResponce, where an empty reply counts as
// a failure.
void OnError(const std::string& error) {
    if (!error.empty()) LogWarning("error" + error);
}

/// A list that is absent or null is empty.
std::vector<std::string> ReadList(const NodePtr& node, std::string_view key) {
    const JsonValue* list = node->Find(key);
    return list && !list->IsNull() ? RawNodeExtension::GetStringList(node, key) : std::vector<std::string>();
}

}  // namespace

/// The configuration's entry for this client version.
struct RemoteConfiguration::Document {
    /// A client that may not play reads no further: the rest of the entry may be unfinished.
    explicit Document(const NodePtr& version) {
        // Both flags are set before the early return, as they have no initial value of their own.
        // An unsupported platform is never reported as in maintenance, so the update dialog takes
        // precedence.
        isSupported = Contains(ReadList(version, "platform"), GameManager::Platform);
        isInMaintenance = isSupported && Contains(ReadList(version, "maintenance"), GameManager::Platform);
        if (!isSupported || isInMaintenance) return;
        battleUrls = ReadList(version, "battle_url");
        mainUrls = ReadList(version, "main_url");
        pingUrls = ReadList(version, "ping_urls");
        referenceUrls = ReadList(version, "reference_urls");
        dataCrc = RawNodeExtension::GetLongList(version, "data_crc");
        crcPaths = ReadList(version, "crc_path");
        adsLanguages = RawNodeExtension::GetIntList(version, "ads_lang");
        // A missing switch counts as true. With false the list stays empty, which OnResponce takes
        // as "no patch note".
        if (RawNodeExtension::GetBool(version, "show_patch_note", true))
            patchNoteUrls = ReadList(version, "patch_note_urls");
    }

    /// None when the text is not a well-formed configuration, or names no server to a client that may play.
    static std::optional<Document> Read(const std::string& text) {
        if (text.empty()) return {};
        // Covers the constructor too, so a JsonError from any field rejects the whole entry and
        // leads to a retry, not to a half-filled Document.
        try {
            const NodePtr versions = RawNodeExtension::TryGetNode(ParseJson(text).AsNode(), "versions");
            Document document(RawNodeExtension::TryGetNode(versions, std::to_string(GameManager::Version)));
            // A client that may not play has empty server lists because the constructor stopped
            // early. It must pass here all the same, or it would retry forever and never see its
            // dialog.
            if (!document.MayPlay() || document.NamesServers()) return document;
            LogWarning("the configuration names no server");
            return {};
        } catch (const JsonError& error) {
            LogWarning("invalid configuration: " + std::string(error.what()));
            return {};
        }
    }

    bool MayPlay() const { return isSupported && !isInMaintenance; }
    // OnResponce picks from these lists without checking them again, so a list it starts to pick
    // from has to be tested here as well.
    bool NamesServers() const {
        return !battleUrls.empty() && !mainUrls.empty() && !pingUrls.empty() && !referenceUrls.empty();
    }

    bool isSupported;
    bool isInMaintenance;
    std::vector<std::string> battleUrls;
    std::vector<std::string> mainUrls;
    std::vector<std::string> pingUrls;
    std::vector<std::string> referenceUrls;
    std::vector<std::string> patchNoteUrls;  // empty: no patch note
    std::vector<int32_t> adsLanguages;       // empty: all
    // Part of the format; this client checks no checksums.
    std::vector<int64_t> dataCrc;
    std::vector<std::string> crcPaths;
};

// Also called by StartupSequence when no server time arrives, so a second pass through the whole
// chain must work.
void RemoteConfiguration::SendStartUrl() {
    Log("step 2");
    // Counted before sending, so the count already includes this attempt when its reply is judged.
    // The URL is drawn anew each time, which lets a retry reach another server.
    ++_requestsCounter;
    _manager.RequestManager->SendGetDownloadRequest(
        0, Pick(_manager.Services().startUrls), "", {},
        [this](const std::string& reply) { OnResponce(reply); }, OnError, true);
}

Routine RemoteConfiguration::Retry() {
    co_await Seconds{RetryPause};
    // First true at a count of 16, after the first attempt and fifteen retries. Without a network
    // the notice is left out, but the longer pause still applies.
    if (_requestsCounter > RequestsMax) {
        if (_manager.RequestManager->HasNetwork())
            _manager.ModalDialogsManager->ConnectionNotFoundDialog->Show();
        co_await Seconds{SlowRetryPause};
    }
    SendStartUrl();
}

void RemoteConfiguration::OnResponce(const std::string& reply) {
    Log("step 3");
    const std::optional<Document> document = Document::Read(reply);
    if (!document) {
        _manager.StartRoutine(Retry());
        return;
    }

    const ModalDialogsManager& dialogs = *_manager.ModalDialogsManager;
    // The notice of a server that does not tell the time stays, unless the start ends here.
    if (std::exchange(_requestsCounter, 0) > RequestsMax || !document->MayPlay())
        dialogs.ConnectionNotFoundDialog->Close();
    if (!document->isSupported) return dialogs.UpdateGameDialogController->Show();
    if (document->isInMaintenance) return dialogs.MaintenanceDialog->Show();
    _battleUrl = Pick(document->battleUrls);
    // Joined without a separator, so the configured URL brings its own slash: "host/" becomes
    // "host/1/".
    _battleLoginUrl = _battleUrl + "1/";
    _mainUrl = Pick(document->mainUrls);
    _pingUrls = document->pingUrls;
    _referenceUrls = document->referenceUrls;
    // The device's system language decides about ads, while the patch note follows the language of
    // the game. With a list of just 10, ads are on for "en" and off for the rest.
    const int language = LanguageCode(_manager.Services().device->system->Language());
    _manager.AdsManager->SetEnable(document->adsLanguages.empty() ||
                                   Contains(document->adsLanguages, language));
    Log("step 4");

    // The preference holds the version whose note was last confirmed. With 7 stored, versions 6
    // and 7 count as read and version 8 shows its note.
    const bool isRead = _manager.Services().preferences->GetInt("patch_note") >= GameManager::Version;
    if (isRead || document->patchNoteUrls.empty()) return Completed.Raise();
    RequestPatchNote(Pick(document->patchNoteUrls));
}

void RemoteConfiguration::RequestPatchNote(const std::string& url) {
    Log("patch note url: " + url);
    _manager.RequestManager->SendGetDownloadRequest(
        0, url, "", {}, [this](const std::string& reply) { OnPatchNoteResponce(reply); }, OnError, true);
}

// The reply maps language names to texts; a language without an entry falls back to "English".
void RemoteConfiguration::OnPatchNoteResponce(const std::string& reply) {
    Log("patch note result: " + reply);
    std::string language = Localisation::Instance().Language();
    std::string text;
    try {
        const NodePtr texts = ParseJson(reply).AsNode();
        if (!texts->Contains(language)) language = "English";
        text = RawNodeExtension::GetString(texts, language, "");
    } catch (const JsonError&) {
        // The preference is not written here, so the next start asks for the note again.
        return Completed.Raise();  // a broken patch note is no reason to keep the player out
    }
    Log("patch note currentLanguage: " + language);
    Log("patch note text: " + text);

    PatchNoteDialogContoller& dialog = *_manager.ModalDialogsManager->PatchNoteDialogContoller;
    dialog.SetText(text);
    dialog.OnConfirm.Add<&RemoteConfiguration::OnPatchNoteConfirm>(this);
    dialog.Show();
}

void RemoteConfiguration::OnPatchNoteConfirm() {
    Preferences& preferences = *_manager.Services().preferences;
    // Stored and flushed before the event, because raising it runs the next steps of the start; if
    // one of them fails, the note is still remembered as read.
    preferences.SetInt("patch_note", GameManager::Version);
    preferences.Flush();
    Completed.Raise();
}

}  // namespace game
