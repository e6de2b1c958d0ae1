#pragma once

#include "app/ManagerBase.h"
#include "app/network/BoundCallback.h"
#include "platform/base/Event.h"

#include <string>

namespace game {

/// Gives the player a server account: the profile's own uid and auth token, or a new pair from the sign-in
/// server, which is asked until it answers; after 16 failures a notice shows. The token is never logged.
class AuthenticationManager : public ManagerBase {
 public:
    void Init(GameManager& manager) override { _manager = &manager; }
    void Dispose() override;

    /// Ends in `OnGetAuthData`, at once when the profile has its pair.
    void GetAuthData();

    /// The server accepted a request of the account, which is kept from then on.
    void Confirm() { _isUntried = false; }
    /// The server refused the account. If this run registered it and the server has accepted nothing from it,
    /// another one is requested, and `OnGetAuthData` is raised again. False for any other account.
    bool ReplaceRefused();
    /// The server refused an older account. If the newest save holds it damaged, it is read from another one,
    /// once, and `OnGetAuthData` is raised again. False when there is nothing to repair.
    bool RepairRefused();

    const std::string& Uid() const { return _uid; }
    const std::string& Auth() const { return _auth; }
    void SetAuth(std::string uid, std::string auth);
    void CallError() { OnError.Raise(); }

    /// With uid and auth, after they are in the profile and in the root's URLs.
    Event<const std::string&, const std::string&> OnGetAuthData;
    /// An account request failed.
    Event<> OnError;

 private:
    void SendAccountRequest();
    void Retry();
    void AuthResponse(const std::string& text);
    void AuthError(const std::string& error);
    void CallGetAuthData();

    GameManager* _manager = nullptr;
    std::string _uid, _auth;
    bool _isUntried = false;  // registered by this run, and not confirmed yet
    bool _isRepaired = false;
    int _failures = 0;
    CallbackScope _requests;
};

}  // namespace game
