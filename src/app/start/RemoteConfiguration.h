#pragma once

#include "design/Namespace.h"
#include "platform/base/Event.h"

#include <string>
#include <vector>

namespace game {

class GameManager;

/// What this client must know before it can play: the document that tells which versions may run, where the
/// servers are and what is new. The root owns it and starts it once the player has agreed to the terms.
class RemoteConfiguration : public Tracked {
 public:
    explicit RemoteConfiguration(GameManager& manager) : _manager(manager) {}

    void SendStartUrl();
    /// The servers are known, and the player has read what is new. When this client may not play, a dialog
    /// tells him, and this never comes.
    Event<> Completed;

    const std::string& MainUrl() const { return _mainUrl; }
    const std::string& BattleLoginUrl() const { return _battleLoginUrl; }
    const std::vector<std::string>& PingUrls() const { return _pingUrls; }
    const std::vector<std::string>& ReferenceUrls() const { return _referenceUrls; }

 private:
    struct Document;

    void OnResponce(const std::string& reply);
    void RequestPatchNote(const std::string& url);
    void OnPatchNoteResponce(const std::string& reply);
    void OnPatchNoteConfirm();

    GameManager& _manager;
    int _requestsCounter = 0;  // attempts since the last document
    std::string _mainUrl;
    std::string _battleLoginUrl;
    std::vector<std::string> _pingUrls;
    std::vector<std::string> _referenceUrls;
};

}  // namespace game
