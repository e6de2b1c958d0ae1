#pragma once

#include "app/ManagerBase.h"
#include "app/network/BoundCallback.h"
#include "app/network/Request.h"
#include "app/save/SaveRing.h"
#include "platform/base/Event.h"

#include <atomic>
#include <optional>
#include <vector>

namespace game {

class ISaveManager;
class References;
class SaveJob;

/// The save manager. Every frame it polls the ISaveManagers; an important change is saved and uploaded at
/// once, a plain one at most every 3 seconds. One save is in flight at a time.
class CryptoManager final : public ManagerBase {
 public:
    /// Incremented by every model change, so that a save job notices when it is overtaken.
    static inline std::atomic<int> LastChangeTs = 0;

    void Init(GameManager& manager) override;
    /// Saving starts here, once the models exist.
    void SetSaveManagers();
    /// A save in flight is finished on disk but not uploaded; no other starts.
    void Dispose() override;
    void OnFrame() override;

    /// Passes the local saves to `build`, newest first, until it accepts one, and goes on from that. Only
    /// when nothing was ever saved, it passes a new game. False when none was accepted: all files stay as
    /// they are.
    bool LoadNewest(const std::function<bool(const NodePtr&)>& build);
    /// The newest readable local save, else a new game from the design data.
    NodePtr GetData(const References& references) const;
    /// The uid and auth token of a local save that shares only one of the two with this account: the same
    /// account, damaged in one of the saves. Empty when there is none.
    std::pair<std::string, std::string> FindSimilarAccount(const std::string& uid,
                                                           const std::string& auth) const;
    /// The JSON text of the head slot, or empty.
    std::string GetCurrentSave() const;
    static std::string GetDataFromFile(const std::filesystem::path& path);
    /// Starts a new, empty ring.
    void DeleteAll();
    /// Does nothing: a save in flight always finishes.
    void StopSave() {}
    /// Saves at once, requested or not, and waits for the disk; false when writing fails. For the end of the
    /// program and for purchases.
    bool SaveAndWait();

    /// The last write failed; it is retried until it succeeds.
    bool IsFailing() const { return _isFailing; }

    /// Downloads the save of another account, retrying until the server answers, and reloads the game with
    /// it. With an empty uid it only shows the loading screen.
    void LoadProgress(std::string uid, std::string auth);
    /// From LoadProgress until the reload. The loading screen stays up, and the old game stands still:
    /// whoever closes the game meanwhile keeps it.
    bool IsRestoring() const { return _isRestoring; }
    /// Decodes a downloaded save; one that does not decode gives the local save.
    NodePtr GetData(const References& references, std::string_view text) const;

    /// An upload has ended.
    Event<> OnSaveSuccess;

 private:
    void SaveProgress(bool needGuaranteed, bool needImportantSave);
    Routine SaveData(bool important);
    void BeginGuaranteed();
    void StartJob(bool mayBeOvertaken);
    bool CommitJob();
    /// False when it failed.
    bool FinishJobInFlight();
    void OnFault(std::string_view name, const std::string& message);

    void SendSave(const Request::Parameters& saveParam);
    void Callback(int upload, const std::string& reply);
    void SendRequest();
    void OnLoadProgress(const std::string& text);
    void OnError(const std::string& error);

    GameManager* _manager = nullptr;
    std::optional<SaveRing> _ring;
    std::vector<std::pair<std::string, ISaveManager*>> _saveManagers;
    bool _saveInited = false;
    double _tsLastSave = 0;
    double _newestSaveTs = 0;  // "last_save_ts" of the newest save: each one is later than those before
    RoutineHandle _saveRoutine;
    std::shared_ptr<SaveJob> _job;
    bool _isFailing = false;  // retries are neither logged nor shown again

    bool _isSaving = false;        // an upload is being prepared or awaited
    bool _guaranteedSave = false;  // uploads repeat until the server confirms the last one
    int _lastUpload = 0;
    Request::Parameters _saveParam;
    std::string _loadUid, _loadAuth;  // of the account being restored
    bool _isRestoring = false;
    bool _hasLeftScene = false;  // for the global map, after the restore's first network error
    CallbackScope _requests;
};

}  // namespace game
