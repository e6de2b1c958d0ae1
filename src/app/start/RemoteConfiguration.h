#pragma once

#include "design/Namespace.h"
#include "platform/base/Event.h"
#include "platform/scene/Routine.h"

#include <string>
#include <vector>

namespace game {

class GameManager;

/// Fetches the remote configuration (supported versions, server URLs) and shows the patch note. Owned by
/// StartupSequence.
class RemoteConfiguration : public Tracked {
 public:
    explicit RemoteConfiguration(GameManager& manager) : _manager(manager) {}

    void SendStartUrl();
    /// The server URLs are known and the patch note is confirmed. Never raised for a client that may not
    /// play; a dialog is shown instead.
    Event<> Completed;

    const std::string& MainUrl() const { return _mainUrl; }
    const std::string& BattleUrl() const { return _battleUrl; }
    const std::string& BattleLoginUrl() const { return _battleLoginUrl; }
    const std::vector<std::string>& PingUrls() const { return _pingUrls; }
    const std::vector<std::string>& ReferenceUrls() const { return _referenceUrls; }

 private:
    struct Document;

    Routine Retry();
    void OnResponce(const std::string& reply);
    void RequestPatchNote(const std::string& url);
    void OnPatchNoteResponce(const std::string& reply);
    void OnPatchNoteConfirm();

    GameManager& _manager;
    int _requestsCounter = 0;  // consecutive attempts
    std::string _mainUrl;
    std::string _battleUrl;
    std::string _battleLoginUrl;
    std::vector<std::string> _pingUrls;
    std::vector<std::string> _referenceUrls;
};

}  // namespace game
