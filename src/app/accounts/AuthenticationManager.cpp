/*
 * Obtains the uid and auth pair that the server URLs are built from. The pair comes from the
 * profile, from the sign-in server or, after a refusal, from another save, and each way ends in
 * CallGetAuthData, which stores and announces it. A flag marks a pair registered in this run until
 * it is confirmed, and only such a pair may be given up for a new one.
 */
#include "app/accounts/AuthenticationManager.h"

#include "app/GameManager.h"
#include "app/ModalDialogsManager.h"
#include "app/dialogs/start/NotifyAndQuitDialog.h"
#include "app/network/Reply.h"
#include "app/network/RequestManager.h"
#include "app/save/CryptoManager.h"
#include "platform/base/Log.h"
#include "world/player/Player.h"

namespace game {
namespace {

constexpr int FailuresUntilNotice = 16;

}  // namespace

void AuthenticationManager::Dispose() {
    OnGetAuthData.Clear();
    _isUntried = _isRepaired = false;
    _requests.Renew();
}

void AuthenticationManager::SetAuth(std::string uid, std::string auth) {
    _uid = std::move(uid);
    _auth = std::move(auth);
}

void AuthenticationManager::GetAuthData() {
    const Player& player = *_manager->Player();
    // Half a pair is useless, so a new account is requested if either part is missing.
    if (player.Uid().empty() || player.Auth().empty()) return SendAccountRequest();
    SetAuth(player.Uid(), player.Auth());
    CallGetAuthData();
}

void AuthenticationManager::SendAccountRequest() {
    _manager->RequestManager->SendPostRequest(
        1, _manager->BattleLoginUrl(), "", {},
        _requests.Bind([this](const std::string& text) { AuthResponse(text); }),
        _requests.Bind([this](const std::string& error) { AuthError(error); }), true);
}

/// The purchases' first cycle, which follows the account, closes the notice.
void AuthenticationManager::Retry() {
    // The count is not reset by a success, so the notice shows at failures 16, 32, 48 and so on.
    if (++_failures % FailuresUntilNotice == 0)
        _manager->ModalDialogsManager->ConnectionNotFoundDialog->Show();
    SendAccountRequest();
}

void AuthenticationManager::AuthResponse(const std::string& text) {
    const Reply reply(text);
    const std::string uid = reply.PathSegment("uid"), auth = reply.PathSegment("auth");
    if (uid.empty() || auth.empty()) return Retry();
    // Set before the event, since its handlers may already send requests whose outcome confirms or
    // refuses the account.
    _isUntried = true;
    SetAuth(uid, auth);
    CallGetAuthData();
}

bool AuthenticationManager::ReplaceRefused() {
    // The mark is cleared at once, so a second refusal of the same account doesn't request another
    // one.
    if (!std::exchange(_isUntried, false)) return false;
    LogWarning("the server refused its new account " + _uid);
    _manager->Player()->SetAuth("", "");  // or the next start would take it for an older one
    Retry();
    return true;
}

bool AuthenticationManager::RepairRefused() {
    if (_isRepaired) return false;
    const auto [uid, auth] = _manager->CryptoManager->FindSimilarAccount(_uid, _auth);
    if (uid.empty()) return false;
    // Set only when a pair was found, so a vain search doesn't use up the one repair.
    _isRepaired = true;
    LogWarning("the server refused the account of the newest save; that of another save is used");
    SetAuth(uid, auth);
    CallGetAuthData();
    return true;
}

void AuthenticationManager::AuthError(const std::string& error) {
    if (error.empty()) return;
    LogWarning("account request: " + error);
    CallError();
}

void AuthenticationManager::CallGetAuthData() {
    Player& player = *_manager->Player();
    player.SetAuth(_uid, _auth);
    // Saved before the event is raised, so a run that ends soon after still leaves the account for
    // the next start.
    player.Save();
    _manager->SetUrl();
    OnGetAuthData.Raise(_uid, _auth);
}

}  // namespace game
